#include "storage/database/Database.h"

#include <sqlite3.h>

#include "core/Log.h"

namespace Tavrinomek::Common {

namespace {

constexpr int MillisecondsToWaitForOthers = 1000;
constexpr const char* InMemory = ":memory:";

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

bool DatabaseError::IsDamage() const { return _code == SQLITE_CORRUPT || _code == SQLITE_NOTADB; }

bool DatabaseError::IsStorageFailure() const {
    return _code == SQLITE_FULL || _code == SQLITE_READONLY || _code == SQLITE_IOERR || _code == SQLITE_CANTOPEN ||
           _code == SQLITE_PERM;
}

void SqlValue::Bind(sqlite3_stmt* statement, int place) const {
    if (const auto* number = std::get_if<int64_t>(&_value))
        sqlite3_bind_int64(statement, place, *number);
    else if (const auto* real = std::get_if<double>(&_value))
        sqlite3_bind_double(statement, place, *real);
    else if (const auto* text = std::get_if<std::string_view>(&_value))
        sqlite3_bind_text64(statement, place, text->data(), text->size(), SQLITE_STATIC, SQLITE_UTF8);
}

bool SqlRow::IsNull(int column) const { return sqlite3_column_type(_statement, column) == SQLITE_NULL; }
int64_t SqlRow::GetInteger(int column) const { return sqlite3_column_int64(_statement, column); }
double SqlRow::GetReal(int column) const { return sqlite3_column_double(_statement, column); }

std::string SqlRow::GetText(int column) const {
    const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(_statement, column));
    return text ? std::string(text, sqlite3_column_bytes(_statement, column)) : std::string();
}

Database::Database(std::filesystem::path file) : _file(std::move(file)) { Open(); }

Database::~Database() { Close(); }

void Database::Close() {
    _statements.clear();
    _connection.reset();
}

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

void Database::Connect(const std::string& file) {
    _connection = OpenConnection(file, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE);
    sqlite3_busy_timeout(_connection.get(), MillisecondsToWaitForOthers);
    if (sqlite3_db_readonly(_connection.get(), "main") == 1)
        throw DatabaseError(SQLITE_READONLY, "nothing can be written to the file");
    Execute("PRAGMA foreign_keys = OFF");
    // Survives a killed game and a lost current, and waits for the disk only when the file is tidied up.
    Select("PRAGMA journal_mode = WAL", {}, [](const SqlRow&) {});
    Execute("PRAGMA synchronous = NORMAL");
    Select("PRAGMA quick_check(1)", {}, [](const SqlRow& row) {
        if (row.GetText(0) != "ok") throw DatabaseError(SQLITE_CORRUPT, row.GetText(0));
    });
}

void Database::ContinueInMemory(const std::exception& reason) {
    Log::PublicWarning(std::string("database: nothing can be kept from now on: ") + reason.what());
    const auto memory = OpenConnection(InMemory, SQLITE_OPEN_READWRITE);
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

void Database::Execute(const std::string& statement, const SqlValues& values) {
    Select(statement, values, [](const SqlRow&) {});
}

void Database::Select(const std::string& statement, const SqlValues& values,
                      const std::function<void(const SqlRow&)>& onRow) {
    const auto reset = [](sqlite3_stmt* used) {
        sqlite3_reset(used);
        sqlite3_clear_bindings(used);
    };
    const std::unique_ptr<sqlite3_stmt, decltype(reset)> prepared(Prepare(statement), reset);
    for (size_t i = 0; i < values.size(); ++i) values[i].Bind(prepared.get(), int(i) + 1);
    int result;
    while ((result = sqlite3_step(prepared.get())) == SQLITE_ROW) onRow(SqlRow(prepared.get()));
    if (result != SQLITE_DONE) throw DatabaseError(result, sqlite3_errmsg(_connection.get()));
}

sqlite3_stmt* Database::Prepare(const std::string& statement) {
    if (!_connection) throw DatabaseError(SQLITE_MISUSE, "the database is closed");
    auto& prepared = _statements[statement];
    if (!prepared) {
        sqlite3_stmt* made = nullptr;
        const int result = sqlite3_prepare_v3(_connection.get(), statement.data(), int(statement.size()),
                                              SQLITE_PREPARE_PERSISTENT, &made, nullptr);
        if (result != SQLITE_OK) throw DatabaseError(result, sqlite3_errmsg(_connection.get()));
        prepared.reset(made, sqlite3_finalize);
    }
    return prepared.get();
}

void Database::InTransaction(const std::function<void()>& write) {
    try {
        Transact(write);
    } catch (const DatabaseError& failure) {
        if (!failure.IsStorageFailure() || _isInMemory) throw;
        ContinueInMemory(failure);
        Transact(write);
    }
}

void Database::Transact(const std::function<void()>& write) {
    Execute("BEGIN");
    try {
        write();
        Execute("COMMIT");
    } catch (...) {
        // A full disk has undone everything already.
        const bool isOpen = !sqlite3_get_autocommit(_connection.get());
        if (isOpen) sqlite3_exec(_connection.get(), "ROLLBACK", nullptr, nullptr, nullptr);
        throw;
    }
}

}  // namespace Tavrinomek::Common
