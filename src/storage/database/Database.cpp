#include "storage/database/Database.h"

#include <sqlite3.h>

#include "core/Log.h"

namespace Tavrinomek::Common {

namespace {

std::shared_ptr<sqlite3> OpenConnection(const std::string& file, int flags) {
    sqlite3* connection = nullptr;
    const int result = sqlite3_open_v2(file.c_str(), &connection, flags, nullptr);
    std::shared_ptr<sqlite3> owned(connection, sqlite3_close_v2);
    if (result != SQLITE_OK) throw DatabaseError(result, sqlite3_errstr(result));
    return owned;
}

// The file as it lies there, for when neither it nor anything beside it may be changed.
std::shared_ptr<sqlite3> OpenUnchangeable(const std::filesystem::path& file) {
    std::string address = "file:";
    for (const unsigned char letter : file.string())
        address +=
            std::isalnum(letter) || letter == '/' ? std::string(1, char(letter)) : fmt::format("%{:02x}", letter);
    return OpenConnection(address + "?immutable=1", SQLITE_OPEN_READONLY | SQLITE_OPEN_URI);
}

void Copy(sqlite3* from, sqlite3* to) {
    sqlite3_backup* copying = sqlite3_backup_init(to, "main", from, "main");
    if (!copying) throw DatabaseError(sqlite3_errcode(to), sqlite3_errmsg(to));
    sqlite3_backup_step(copying, -1);
    const int result = sqlite3_backup_finish(copying);
    if (result != SQLITE_OK) throw DatabaseError(result, sqlite3_errstr(result));
}

void RemoveWithCompanions(const std::filesystem::path& file) {
    std::error_code ignored;
    for (const char* ending : {"", "-wal", "-shm"}) std::filesystem::remove(file.string() + ending, ignored);
}

}  // namespace

Database::Database(std::filesystem::path file) : _file(std::move(file)) { Open(); }

void Database::Open() {
    try {
        try {
            Connect(_file.string());
        } catch (const DatabaseError& failure) {
            if (!failure.IsDamage()) throw;
            Log::PublicWarning("database: starting anew, the file is damaged");
            Close();
            RemoveWithCompanions(_file);
            Connect(_file.string());
        }
    } catch (const DatabaseError& failure) {
        Close();
        ContinueInMemory(failure);
    }
}

void Database::ContinueInMemory(const std::exception& reason) {
    Log::PublicWarning(std::string("database: nothing can be kept from now on: ") + reason.what());
    const auto memory = OpenConnection(SqlDatabase::InMemory, SQLITE_OPEN_READWRITE);
    try {
        const auto source = _connection ? _connection : OpenUnchangeable(_file);
        Copy(source.get(), memory.get());
    } catch (const DatabaseError& failure) {
        Log::PublicWarning(std::string("database: starting anew, the file can't be read: ") + failure.what());
    }
    Close();
    _connection = memory;
    _isInMemory = true;
}

void Database::InTransaction(const std::function<void()>& write) {
    try {
        SqlDatabase::InTransaction(write);
    } catch (const DatabaseError& failure) {
        if (!failure.IsStorageFailure() || _isInMemory) throw;
        ContinueInMemory(failure);
        SqlDatabase::InTransaction(write);
    }
}

}  // namespace Tavrinomek::Common
