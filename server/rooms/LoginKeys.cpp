#include "server/rooms/LoginKeys.h"

#include "base/Guard.h"
#include "server/Folder.h"

namespace Tavrinomek::Common {

namespace {

// Whoever wants to fill the disk with ids only pushes out those that haven't been used for longest.
constexpr int MostIds = 100'000;

std::filesystem::path FileIn(const std::filesystem::path& folder) {
    const bool canKeepThem = !folder.empty() && Guarded("rooms", [&] { CreateFolder(folder); });
    return canKeepThem ? folder / "Rooms.db" : ":memory:";
}

}  // namespace

LoginKeys::LoginKeys(const std::filesystem::path& folder) : _database(FileIn(folder)) {
    _database.Execute("PRAGMA synchronous = OFF");  // the rooms never wait for the disk
    _database.Execute("CREATE TABLE IF NOT EXISTS KEYS(LAST_USE INTEGER PRIMARY KEY, USER_ID TEXT UNIQUE, KEY TEXT)");
    _database.SetPatience({});  // nor for another program
}

bool LoginKeys::Accept(const std::string& userId, const DigestOfKey& key) {
    bool isAccepted = true;
    _database.Select("SELECT KEY FROM KEYS WHERE USER_ID = ?", {userId},
                     [&](const SqlRow& row) { isAccepted = row.GetText(0) == key; });
    if (!isAccepted) return false;
    try {
        _database.InTransaction([&] {
            _database.Execute("REPLACE INTO KEYS SELECT IFNULL(MAX(LAST_USE), 0) + 1, ?, ? FROM KEYS", {userId, key});
            _database.Execute("DELETE FROM KEYS WHERE LAST_USE <= (SELECT MAX(LAST_USE) FROM KEYS) - ?", {MostIds});
        });
    } catch (const DatabaseError& failure) {
        if (!failure.IsLocked()) throw;  // else it is noted when they leave
    }
    return true;
}

}  // namespace Tavrinomek::Common
