#include "storage/database/SqlDatabase.h"

#include <fcntl.h>
#include <sqlite3.h>
#include <unistd.h>

namespace Tavrinomek::Common {

namespace {

// Only its owner may read the file, whoever has made the folder. What SQLite puts beside it then is as private.
void MakePrivate(const std::string& file) {
    constexpr int onlyOwner = 0600;
    const int made = open(file.c_str(), O_CREAT | O_EXCL | O_CLOEXEC, onlyOwner);
    if (made >= 0) close(made);
    for (const char* ending : {"", "-wal", "-shm"}) {
        using std::filesystem::perms;
        std::error_code ignored;  // it belongs to somebody else, or isn't there
        std::filesystem::permissions(file + ending, perms::group_all | perms::others_all,
                                     std::filesystem::perm_options::remove, ignored);
    }
}

}  // namespace

bool DatabaseError::IsLocked() const { return _code == SQLITE_BUSY; }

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

SqlValues SqlRow::Values() const {
    SqlValues values;
    for (int column = 0; column < sqlite3_data_count(_statement); ++column) {
        switch (sqlite3_column_type(_statement, column)) {
            case SQLITE_INTEGER: values.push_back(GetInteger(column)); break;
            case SQLITE_FLOAT: values.push_back(GetReal(column)); break;
            case SQLITE_NULL: values.emplace_back(); break;
            default: values.push_back(reinterpret_cast<const char*>(sqlite3_column_text(_statement, column)));
        }
    }
    return values;
}

void SqlDatabase::Open(const std::string& file, int flags) {
    Close();
    sqlite3* connection = nullptr;
    const int result = sqlite3_open_v2(file.c_str(), &connection, flags, nullptr);
    _connection.reset(connection, sqlite3_close_v2);
    if (result != SQLITE_OK) throw DatabaseError(result, sqlite3_errstr(result));
    SetPatience(_patience);
}

void SqlDatabase::ConnectToRemains(const std::string& file) { Open(file, SQLITE_OPEN_READWRITE); }

void SqlDatabase::Connect(const std::string& file) {
    if (file != InMemory) MakePrivate(file);
    Open(file, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE);
    if (sqlite3_db_readonly(_connection.get(), "main") == 1)
        throw DatabaseError(SQLITE_READONLY, "nothing can be written to the file");
    Execute("PRAGMA foreign_keys = OFF");
    // Survives a killed program and a lost current, and waits for the disk only when the file is tidied up.
    Select("PRAGMA journal_mode = WAL", {}, [](const SqlRow&) {});
    Execute("PRAGMA synchronous = NORMAL");
    Select("PRAGMA quick_check(1)", {}, [](const SqlRow& row) {
        if (row.GetText(0) != "ok") throw DatabaseError(SQLITE_CORRUPT, row.GetText(0));
    });
}

void SqlDatabase::SetPatience(Patience patience) {
    _patience = std::max(patience, Patience::zero());
    if (_connection) sqlite3_busy_timeout(_connection.get(), int(_patience.count()));
}

void SqlDatabase::Close() {
    _statements.clear();
    _connection.reset();
}

void SqlDatabase::Execute(const std::string& statement, const SqlValues& values) {
    Select(statement, values, [](const SqlRow&) {});
}

void SqlDatabase::Select(const std::string& statement, const SqlValues& values,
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

sqlite3_stmt* SqlDatabase::Prepare(const std::string& statement) {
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

void SqlDatabase::InTransaction(const std::function<void()>& write) { Within("BEGIN IMMEDIATE", write); }

void SqlDatabase::InReadingTransaction(const std::function<void()>& read) { Within("BEGIN", read); }

void SqlDatabase::Within(const char* begin, const std::function<void()>& action) {
    Execute(begin);
    try {
        action();
        Execute("COMMIT");
    } catch (...) {
        // A full disk has undone everything already.
        const bool isOpen = !sqlite3_get_autocommit(_connection.get());
        if (isOpen) sqlite3_exec(_connection.get(), "ROLLBACK", nullptr, nullptr, nullptr);
        throw;
    }
}

}  // namespace Tavrinomek::Common
