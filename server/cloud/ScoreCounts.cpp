#include "server/cloud/ScoreCounts.h"

namespace Tavrinomek::Common {

namespace {

// A range spans 1, 64, 4096... points, and BITS says by how much a score is shifted to find its number.
constexpr const char* Tables[] = {
    "PRAGMA temp_store = MEMORY", "CREATE TEMP TABLE WIDTHS(BITS INTEGER PRIMARY KEY)",
    "INSERT INTO WIDTHS VALUES(0), (6), (12), (18), (24), (30)",
    "CREATE TEMP TABLE RANGES(BITS INTEGER, NUMBER INTEGER, PLAYERS INTEGER, PRIMARY KEY(BITS, NUMBER)) WITHOUT ROWID",
    "INSERT INTO RANGES SELECT BITS, SCORE >> BITS, SUM(PLAYERS) FROM WIDTHS, "
    "(SELECT TOTAL_SCORE AS SCORE, COUNT(*) AS PLAYERS FROM STATISTICS WHERE TYPE = 'overall' GROUP BY TOTAL_SCORE) "
    "GROUP BY 1, 2"};

const std::string CountNewScore =
    "INSERT INTO RANGES SELECT BITS, NEW.TOTAL_SCORE >> BITS, 1 FROM WIDTHS WHERE NEW.TYPE = 'overall' "
    "ON CONFLICT DO UPDATE SET PLAYERS = PLAYERS + 1; ";
const std::string ForgetOldScore =
    "UPDATE RANGES SET PLAYERS = PLAYERS - 1 WHERE OLD.TYPE = 'overall' AND "
    "(BITS, NUMBER) IN (SELECT BITS, OLD.TOTAL_SCORE >> BITS FROM WIDTHS); ";

}  // namespace

ScoreCounts::ScoreCounts(SqlDatabase& database) : _database(database) {
    for (const char* statement : Tables) _database.Execute(statement);
    for (const auto& [change, action] : {std::pair("INSERT", CountNewScore), std::pair("DELETE", ForgetOldScore),
                                         std::pair("UPDATE", ForgetOldScore + CountNewScore)})
        _database.Execute(
            fmt::format("CREATE TEMP TRIGGER SCORE_{0} AFTER {0} ON STATISTICS BEGIN {1}END", change, action));
    _database.Execute("PRAGMA recursive_triggers = ON");  // else a row that is replaced isn't counted as deleted
}

// Of each width those that lie above the score, but within the same wider range.
int64_t ScoreCounts::CountAbove(int32_t score) const {
    int64_t count = 0;
    _database.Select(
        "SELECT SUM(PLAYERS) FROM WIDTHS CROSS JOIN RANGES USING (BITS) "
        "WHERE NUMBER BETWEEN (?1 >> BITS) + 1 AND (?1 >> BITS) | 63",
        {score}, [&](const SqlRow& row) { count = row.GetInteger(0); });
    return count;
}

}  // namespace Tavrinomek::Common
