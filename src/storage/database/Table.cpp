#include "storage/database/Table.h"

namespace Tavrinomek::Common {

namespace {

std::string NameOf(const std::string& column) { return column.substr(0, column.find(' ')); }

// What stands there in rows that are older than the column.
const char* DefaultOf(const std::string& column) { return column.find(" TEXT") == std::string::npos ? "0" : "''"; }

// "USER_ID" for the field UserId.
std::string ColumnOf(const std::string& field) {
    std::string column;
    for (const char letter : field) {
        if (std::isupper(letter) && !column.empty()) column += '_';
        column += char(std::toupper(letter));
    }
    return column;
}

}  // namespace

DataAccessObject::DataAccessObject(SqlDatabase& database, std::string name, const std::vector<std::string>& columns,
                                   const std::vector<std::string>& constraints, const std::vector<std::string>& fields)
    : _database(database), _name(std::move(name)), _columnDefinitions(columns) {
    if (columns.size() != fields.size()) throw std::logic_error("a table needs a column for each field: " + _name);
    std::vector<std::string> names;
    std::vector<std::string> qualified;
    for (const auto& column : columns) {
        names.push_back(NameOf(column));
        qualified.push_back(_name + "." + names.back());
    }
    // A column may have another name than its field, but not that of another field.
    for (size_t place = 0; place < fields.size(); ++place) {
        const auto found = std::ranges::find(names, ColumnOf(fields[place]));
        if (found != names.end() && found != names.begin() + ptrdiff_t(place))
            throw std::logic_error("the columns stand in another order than the fields: " + _name + "." + *found);
    }
    _key = names.front();
    std::vector<std::string> parts = columns;
    parts.insert(parts.end(), constraints.begin(), constraints.end());
    _definition = fmt::format("{}({})", _name, fmt::join(parts, ", "));
    _columns = fmt::format("{}", fmt::join(qualified, ", "));
    _places = fmt::format(" INTO {}({}) VALUES({})", _name, fmt::join(names, ","),
                          fmt::join(std::vector<char>(names.size(), '?'), ","));
}

void DataAccessObject::Recreate() {
    _database.Execute("DROP TABLE IF EXISTS " + _name);
    _database.Execute("CREATE TABLE " + _definition);
}

void DataAccessObject::CreateWhereMissing() {
    _database.Execute("CREATE TABLE IF NOT EXISTS " + _definition);
    const auto present = FindColumns(_database);
    for (const auto& column : _columnDefinitions)
        if (!present.contains(NameOf(column)))
            _database.Execute(fmt::format("ALTER TABLE {} ADD COLUMN {} DEFAULT {}", _name, column, DefaultOf(column)));
}

std::set<std::string> DataAccessObject::FindColumns(SqlDatabase& database) const {
    std::set<std::string> names;
    database.Select("SELECT NAME FROM PRAGMA_TABLE_INFO(?)", {_name},
                    [&](const SqlRow& row) { names.insert(row.GetText(0)); });
    return names;
}

void DataAccessObject::Delete() { _database.Execute("DELETE FROM " + _name); }

void DataAccessObject::DeleteOf(const SqlValue& owner) {
    _database.Execute("DELETE FROM " + _name + " WHERE " + _key + " = ?", {owner});
}

// Row by row in the order in which they lie there, since an index may be what is damaged. Behind a row that can't be
// read the next ones are tried one by one, and after a while in ever longer steps.
void DataAccessObject::CopyFrom(SqlDatabase& damaged) {
    constexpr int patience = 1000;
    constexpr int64_t longestStep = int64_t(1) << 40;
    const auto present = FindColumns(damaged);
    std::string columns;
    for (const auto& column : _columnDefinitions)
        columns += (present.contains(NameOf(column)) ? NameOf(column) : DefaultOf(column)) + ",";
    const std::string rows =
        fmt::format("SELECT {}ROWID FROM {} NOT INDEXED WHERE ROWID >= ? ORDER BY ROWID", columns, _name);
    int64_t next = 0;
    int misses = 0;
    for (int64_t step = 1; step < longestStep;) {
        try {
            damaged.Select(rows, {next}, [&](const SqlRow& row) {
                SqlValues values = row.Values();
                values.pop_back();
                Write("INSERT OR IGNORE", values);
                next = row.GetInteger(int(values.size())) + 1;
                step = 1;
                misses = 0;
            });
            return;
        } catch (const DatabaseError& failure) {
            if (!failure.IsDamage()) throw;
            next += step;
            if (++misses > patience) step *= 2;
        }
    }
}

void DataAccessObject::Write(const char* command, const SqlValues& row) { _database.Execute(command + _places, row); }

}  // namespace Tavrinomek::Common
