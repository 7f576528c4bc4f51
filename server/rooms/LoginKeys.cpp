#include "server/rooms/LoginKeys.h"

#include "base/Guard.h"
#include "core/Log.h"
#include "server/Folder.h"
#include "server/Limits.h"

namespace Tavrinomek::Common {

namespace {

constexpr const char* InMemory = ":memory:";

std::string FileIn(const std::filesystem::path& folder) {
    const bool canKeepThem = !folder.empty() && Guarded("rooms", [&] { CreateFolder(folder); });
    return canKeepThem ? (folder / "Rooms.db").string() : InMemory;
}

double SecondsOfClock() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

}  // namespace

LoginKeys::LoginKeys(const std::filesystem::path& folder) : _file(FileIn(folder)), _newIds(AddressLimits::NewIds) {
    Open();
}

// Begins anew where the file is damaged, and in memory where nothing can be written.
void LoginKeys::Open() {
    for (const std::string& file : {_file, _file, std::string(InMemory)}) {
        try {
            return Connect(file);
        } catch (const DatabaseError& failure) {
            Log::PublicWarning(std::string("rooms: the keys of the players can't be read: ") + failure.what());
            if (failure.IsDamage()) MoveDatabase(file, NameAside(file));
        }
    }
}

void LoginKeys::Connect(const std::string& file) {
    _database.Connect(file);
    _database.Execute("PRAGMA synchronous = OFF");  // the rooms never wait for the disk
    _database.Execute("CREATE TABLE IF NOT EXISTS KEYS(LAST_USE INTEGER PRIMARY KEY, USER_ID TEXT UNIQUE, KEY TEXT)");
    _database.SetPatience({});  // nor for another program
}

bool LoginKeys::Accept(const std::string& userId, const DigestOfKey& key, const std::string& address) {
    try {
        const auto known = FindKey(userId);
        if (known && *known != key) return false;
        if (known || _newIds.Spend(address, SecondsOfClock())) Remember(userId, key);
    } catch (const DatabaseError& failure) {
        if (failure.IsDamage()) Open();
        if (!failure.IsLocked()) Log::PublicWarning(failure);  // else it is noted when they leave
    }
    return true;
}

std::optional<LoginKeys::DigestOfKey> LoginKeys::FindKey(const std::string& userId) {
    std::optional<DigestOfKey> key;
    _database.Select("SELECT KEY FROM KEYS WHERE USER_ID = ?", {userId},
                     [&](const SqlRow& row) { key = row.GetText(0); });
    return key;
}

// Those are forgotten that haven't been used for longest.
void LoginKeys::Remember(const std::string& userId, const DigestOfKey& key) {
    _database.InTransaction([&] {
        _database.Execute("REPLACE INTO KEYS SELECT IFNULL(MAX(LAST_USE), 0) + 1, ?, ? FROM KEYS", {userId, key});
        _database.Execute("DELETE FROM KEYS WHERE LAST_USE <= (SELECT MAX(LAST_USE) FROM KEYS) - ?",
                          {LoginLimits::RememberedIds});
    });
}

}  // namespace Tavrinomek::Common
