// A file of tables, read and changed with SQL.
//
//     database.Execute("UPDATE PLAYERS SET NAME = ? WHERE ID = ?", {name, id});
//
// Values from outside are always bound in place of a question mark and never become part of a statement.
#pragma once

#include <chrono>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <variant>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

namespace Tavrinomek::Common {

class DatabaseError : public std::runtime_error {
public:
    DatabaseError(int code, const std::string& message) : std::runtime_error(message), _code(code) {}

    bool IsLocked() const;          // another program is writing
    bool IsDamage() const;          // the file holds something else than tables
    bool IsStorageFailure() const;  // nothing can be written: the disk is full, or the file belongs to somebody else

private:
    int _code;
};

// What takes the place of a question mark in a statement. A text has to live as long as the call.
class SqlValue {
public:
    SqlValue() = default;  // no value, which equals nothing
    SqlValue(std::integral auto number) : _value(int64_t(number)) {}
    SqlValue(double number) : _value(number) {}
    SqlValue(const char* text) : _value(std::string_view(text)) {}
    SqlValue(const std::string& text) : _value(std::string_view(text)) {}
    SqlValue(const std::optional<std::string>& text) {
        if (text) _value = std::string_view(*text);
    }

    void Bind(sqlite3_stmt* statement, int place) const;

private:
    std::variant<std::monostate, int64_t, double, std::string_view> _value;
};

using SqlValues = std::vector<SqlValue>;

// One row of an answer, while it is being read. A column without a value reads as 0 or as an empty text.
class SqlRow {
public:
    explicit SqlRow(sqlite3_stmt* statement) : _statement(statement) {}

    bool IsNull(int column) const;
    int64_t GetInteger(int column) const;
    double GetReal(int column) const;
    std::string GetText(int column) const;
    SqlValues Values() const;  // of all columns, for another statement; good until the next row is read

private:
    sqlite3_stmt* _statement;
};

class SqlDatabase {
public:
    using Patience = std::chrono::milliseconds;
    static constexpr const char* InMemory = ":memory:";  // in place of a file

    SqlDatabase() = default;  // closed
    virtual ~SqlDatabase() = default;
    SqlDatabase(const SqlDatabase&) = delete;
    SqlDatabase& operator=(const SqlDatabase&) = delete;

    // Opens the file, or makes it; from then on only its owner can read it. Throws a DatabaseError when it holds
    // something else or can't be written.
    void Connect(const std::string& file);

    // Opens a damaged file, to read what is left of it.
    void ConnectToRemains(const std::string& file);

    // How long each use may wait while another program has the file locked.
    void SetPatience(Patience patience);

    void Execute(const std::string& statement, const SqlValues& values = {});
    void Select(const std::string& statement, const SqlValues& values, const std::function<void(const SqlRow&)>& onRow);

    // Everything that the function writes, or nothing of it. It doesn't wait for anything. What it throws goes on to
    // the caller.
    virtual void InTransaction(const std::function<void()>& write);

    // The same for a function that may only read, which is possible while another program writes. Where it has to write
    // after all, and can't, it fails at once.
    void InReadingTransaction(const std::function<void()>& read);

    // From now on every use throws a DatabaseError.
    void Close();

protected:
    std::shared_ptr<sqlite3> _connection;  // null when it is closed

private:
    void Open(const std::string& file, int flags);
    void Within(const char* begin, const std::function<void()>& action);
    sqlite3_stmt* Prepare(const std::string& statement);

    std::map<std::string, std::shared_ptr<sqlite3_stmt>> _statements;
    Patience _patience{1000};
};

}  // namespace Tavrinomek::Common
