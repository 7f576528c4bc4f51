// A table whose rows are read into records and written from them. The columns are named once, in the order of the
// record's fields:
//
//     Table<PriceEntry> prices(database, "PRICES", {"ID TEXT PRIMARY KEY", "AMOUNT INTEGER"});
//     prices.Insert({.Id = "chips", .Amount = 5});
//     const auto price = prices.Find("chips");
//
// Rows are looked up by their first column: their own id, or that of what they belong to.
#pragma once

#include <set>

#include "base/Json.h"
#include "base/flow/DataSource.h"
#include "storage/database/SqlDatabase.h"

namespace Tavrinomek::Common {

// What a table can do without knowing its records.
class DataAccessObject {
public:
    DataAccessObject(SqlDatabase& database, std::string name, const std::vector<std::string>& columns,
                     const std::vector<std::string>& constraints, const std::vector<std::string>& fields);

    // An empty table in place of the one that there may be.
    void Recreate();

    // What is there stays. Where an earlier build has made the table, it gets the columns that have come since, and the
    // rows have 0 or an empty text in them. Such a column can't be a key.
    void CreateWhereMissing();
    void Delete();  // every row
    void DeleteOf(const SqlValue& owner);

    // Adds the rows of the same table in a damaged database, as far as they can be read. An earlier build may have made
    // it.
    void CopyFrom(SqlDatabase& damaged);

    // For whoever shows what the table holds. It is told by those who change it, once their changes are kept.
    const ISource<>& OnDataChanged() const { return _onDataChanged; }
    void NotifyDataSetChanged() { _onDataChanged.Accept(); }

    const std::string& Columns() const { return _columns; }  // "PRICES.ID, PRICES.AMOUNT"

protected:
    void Write(const char* command, const SqlValues& row);

    SqlDatabase& _database;
    const std::string _name;
    std::string _key;  // the first column

private:
    std::set<std::string> FindColumns(SqlDatabase& database) const;

    const std::vector<std::string> _columnDefinitions;
    std::string _definition;
    std::string _columns;
    std::string _places;  // " INTO PRICES(ID,AMOUNT) VALUES(?,?)"
    EventsSource<> _onDataChanged;
};

namespace Detail {

template <class T>
struct IsOptional : std::false_type {};
template <class T>
struct IsOptional<std::optional<T>> : std::true_type {};

template <class T>
constexpr int CountColumns() {
    int count = 0;
    if constexpr (IsOptional<T>::value)
        count = CountColumns<typename T::value_type>();
    else if constexpr (Described<T>)
        boost::mp11::mp_for_each<MembersOf<T>>([&]<class Member>(Member) {
            count += CountColumns<std::remove_reference_t<decltype(std::declval<T&>().*Member::pointer)>>();
        });
    else
        count = 1;
    return count;
}

// With those of the records in it.
template <class Record>
std::vector<std::string> FieldNames() {
    std::vector<std::string> names;
    boost::mp11::mp_for_each<MembersOf<Record>>([&](auto member) {
        using Field = std::remove_cvref_t<decltype(std::declval<Record&>().*member.pointer)>;
        if constexpr (Described<Field>)
            std::ranges::move(FieldNames<Field>(), std::back_inserter(names));
        else
            names.emplace_back(member.name);
    });
    return names;
}

// Reads a field, or a whole record with the records in it, from this column on.
template <class T>
void ReadColumns(const SqlRow& row, int& column, T& value) {
    if constexpr (IsOptional<T>::value) {
        const bool isMissing = row.IsNull(column);
        if (isMissing)
            column += CountColumns<typename T::value_type>();
        else
            ReadColumns(row, column, value.emplace());
    } else if constexpr (Described<T>) {
        boost::mp11::mp_for_each<MembersOf<T>>([&](auto member) { ReadColumns(row, column, value.*member.pointer); });
    } else if constexpr (std::is_same_v<T, std::string>) {
        value = row.GetText(column++);
    } else if constexpr (std::is_same_v<T, bool>) {
        value = row.GetInteger(column++) == 1;
    } else if constexpr (std::is_floating_point_v<T>) {
        value = T(row.GetReal(column++));
    } else {
        value = T(row.GetInteger(column++));
    }
}

template <class Record>
void AddValues(const Record& record, SqlValues& values) {
    boost::mp11::mp_for_each<MembersOf<Record>>([&](auto member) {
        const auto& field = record.*member.pointer;
        if constexpr (Described<std::remove_cvref_t<decltype(field)>>)
            AddValues(field, values);
        else
            values.emplace_back(field);
    });
}

}  // namespace Detail

// Rows put together from several tables: a record whose parts stand in the order of the tables. A part that may be
// missing is an optional.
template <class Record>
std::vector<Record> SelectJoined(SqlDatabase& database, std::initializer_list<const DataAccessObject*> tables,
                                 const std::string& fromWhere, const SqlValues& values = {}) {
    std::string columns;
    for (const auto* table : tables) columns += (columns.empty() ? "" : ", ") + table->Columns();
    std::vector<Record> records;
    database.Select("SELECT " + columns + " " + fromWhere, values, [&](const SqlRow& row) {
        int column = 0;
        Detail::ReadColumns(row, column, records.emplace_back());
    });
    return records;
}

template <class Record>
std::optional<Record> First(std::vector<Record> records) {
    return records.empty() ? std::nullopt : std::optional(std::move(records.front()));
}

template <class Record>
class Table : public DataAccessObject {
public:
    // Constraints are what SQL says behind the columns.
    Table(SqlDatabase& database, std::string name, const std::vector<std::string>& columns,
          const std::vector<std::string>& constraints = {})
        : DataAccessObject(database, std::move(name), columns, constraints, Detail::FieldNames<Record>()) {}

    // In place of the rows that have the same key.
    void Insert(const Record& record) { Put("REPLACE", record); }
    void Insert(const std::vector<Record>& records) {
        for (const auto& record : records) Insert(record);
    }

    // Unless there is a row with the same key.
    void InsertOrIgnore(const Record& record) { Put("INSERT OR IGNORE", record); }

    std::vector<Record> Select() const { return SelectJoined<Record>(_database, {this}, "FROM " + _name); }
    std::vector<Record> SelectOf(const SqlValue& owner) const {
        return SelectJoined<Record>(_database, {this}, "FROM " + _name + " WHERE " + _key + " = ?", {owner});
    }
    std::optional<Record> Find(const SqlValue& id) const { return First(SelectOf(id)); }

private:
    void Put(const char* command, const Record& record) {
        SqlValues values;
        Detail::AddValues(record, values);
        Write(command, values);
    }
};

}  // namespace Tavrinomek::Common
