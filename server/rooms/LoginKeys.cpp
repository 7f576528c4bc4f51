#include "server/rooms/LoginKeys.h"

#include "base/Guard.h"
#include "core/Log.h"
#include "server/Folder.h"
#include "server/Limits.h"

namespace Tavrinomek::Common {

namespace {

std::string FileIn(const std::filesystem::path& folder) {
    const bool canKeepThem = !folder.empty() && Guarded("rooms", [&] { CreateFolder(folder); });
    return canKeepThem ? (folder / "Rooms.db").string() : SqlDatabase::InMemory;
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
    for (const std::string& file : {_file, _file, std::string(SqlDatabase::InMemory)}) {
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
    _keys.CreateWhereMissing();
    _database.Select("SELECT COUNT(*) FROM KEYS", {}, [this](const SqlRow& row) { _count = row.GetInteger(0); });
    _database.SetPatience({});  // nor for another program
}

bool LoginKeys::Accept(const std::string& userId, const DigestOfKey& key, const std::string& address) {
    try {
        const auto known = FindKey(userId);
        if (known && *known != key) return false;
        if (!known && !_newIds.Spend(address, SecondsOfClock())) return true;
        Remember(userId, key);
        if (!known && ++_count > LoginLimits::RememberedIds) ForgetOldest();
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

void LoginKeys::Remember(const std::string& userId, const DigestOfKey& key) {
    _database.InTransaction([&] {
        int64_t lastUse = 0;
        _database.Select("SELECT MAX(LAST_USE) FROM KEYS", {}, [&](const SqlRow& row) { lastUse = row.GetInteger(0); });
        _keys.Insert({lastUse + 1, userId, key});
    });
}

void LoginKeys::ForgetOldest() {
    _database.Execute("DELETE FROM KEYS WHERE LAST_USE = (SELECT MIN(LAST_USE) FROM KEYS)");
    --_count;
}

}  // namespace Tavrinomek::Common
