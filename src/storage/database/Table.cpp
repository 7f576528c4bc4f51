#include "storage/database/Table.h"

namespace Tavrinomek::Common {

DataAccessObject::DataAccessObject(SqlDatabase& database, std::string name, const std::vector<std::string>& columns,
                                   const std::vector<std::string>& constraints, size_t fieldCount)
    : _database(database), _name(std::move(name)) {
    if (columns.size() != fieldCount) throw std::logic_error("a table needs a column for each field: " + _name);
    std::vector<std::string> names;
    std::vector<std::string> qualified;
    for (const auto& column : columns) {
        names.push_back(column.substr(0, column.find(' ')));
        qualified.push_back(_name + "." + names.back());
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

void DataAccessObject::CreateWhereMissing() { _database.Execute("CREATE TABLE IF NOT EXISTS " + _definition); }

void DataAccessObject::Delete() { _database.Execute("DELETE FROM " + _name); }

void DataAccessObject::DeleteOf(const SqlValue& owner) {
    _database.Execute("DELETE FROM " + _name + " WHERE " + _key + " = ?", {owner});
}

void DataAccessObject::Write(const char* command, const SqlValues& row) { _database.Execute(command + _places, row); }

}  // namespace Tavrinomek::Common
