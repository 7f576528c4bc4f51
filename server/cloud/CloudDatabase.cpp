#include "server/cloud/CloudDatabase.h"

#include "core/Log.h"
#include "server/Folder.h"
#include "server/Limits.h"
#include "server/cloud/Calendar.h"

namespace Tavrinomek::Common {

namespace {

namespace fs = std::filesystem;

constexpr int64_t FirstVersion = 1'735'689'600;  // 1 January 2025: a clock that shows less hasn't been set yet

// Where it is the new file that fails, nothing may be given up.
template <class Action>
void IfReadable(Action copy) {
    try {
        copy();
    } catch (const DatabaseError& failure) {
        if (failure.IsStorageFailure()) throw;
        Log::PublicWarning(std::string("cloud: not copied: ") + failure.what());
    }
}

}  // namespace

CloudDatabase::CloudDatabase(const fs::path& folder, int64_t now, Patience patience)
    : Users(*this, "USERS",
            {"USER_ID TEXT PRIMARY KEY", "PLAYER_ID TEXT UNIQUE", "DEVICE TEXT UNIQUE", "NAME TEXT", "AVATAR TEXT",
             "COUNTRY TEXT", "CREATED_AT INTEGER", "UPDATED_AT INTEGER", "LEAGUE INTEGER"}),
      Tokens(*this, "TOKENS", {"TOKEN TEXT PRIMARY KEY", "USER_ID TEXT", "ENDS_AT INTEGER"}),
      UnusedAccounts(*this, "UNUSED_ACCOUNTS", {"USER_ID TEXT PRIMARY KEY", "ADDRESS TEXT"}),
      Balances(*this, "BALANCES", {"USER_ID TEXT", "CURRENCY_ID TEXT", "AMOUNT INTEGER"},
               {"PRIMARY KEY (USER_ID, CURRENCY_ID)"}),
      Bookings(*this, "BOOKINGS",
               {"USER_ID TEXT", "CURRENCY_ID TEXT", "AMOUNT INTEGER", "REASON TEXT", "BOOKED_AT INTEGER"}),
      Requests(*this, "REQUESTS", {"USER_ID TEXT", "ID TEXT", "RECEIVED_AT INTEGER"}, {"PRIMARY KEY (USER_ID, ID)"}),
      Inventory(*this, "INVENTORY", {"USER_ID TEXT", "ITEM_ID TEXT", "AMOUNT INTEGER"},
                {"PRIMARY KEY (USER_ID, ITEM_ID)"}),
      Statistics(*this, "STATISTICS",
                 {"USER_ID TEXT", "TYPE TEXT", "GAMES_PLAYED INTEGER", "GAMES_WON INTEGER", "GAMES_LOST INTEGER",
                  "ROUNDS_PLAYED INTEGER", "ROUNDS_WON INTEGER", "ROUNDS_LOST INTEGER", "TOTAL_SCORE INTEGER",
                  "MAX_SCORE INTEGER", "TIME_IN_GAME INTEGER"},
                 {"PRIMARY KEY (USER_ID, TYPE)"}),
      Matches(*this, "MATCHES", {"USER_ID TEXT", "MATCH_ID TEXT", "COURSE TEXT", "IS_WON INTEGER", "BOOKED_AT INTEGER"},
              {"PRIMARY KEY (USER_ID, MATCH_ID)"}),
      Waiting(*this, "WAITING", {"USER_ID TEXT", "MINI_GAME_ID TEXT", "AVAILABLE_AT INTEGER", "HAS_PLAYED INTEGER"},
              {"PRIMARY KEY (USER_ID, MINI_GAME_ID)"}),
      Standings(*this, "STANDINGS",
                {"USER_ID TEXT", "COMPETITION TEXT", "PERIOD INTEGER", "GROUP_NUMBER INTEGER", "SCORE INTEGER",
                 "JOINED_AT INTEGER", "ENDS_AT INTEGER", "IS_SETTLED INTEGER"},
                {"PRIMARY KEY (USER_ID, COMPETITION, PERIOD)"}),
      Messages(*this, "MESSAGES", {"USER_ID TEXT", "ID TEXT", "RECEIVED_AT INTEGER", "MESSAGE TEXT"},
               {"PRIMARY KEY (USER_ID, ID)"}),
      _file(folder / "Cloud.db") {
    CreateFolder(folder);
    SetPatience(patience);
    try {
        Connect(_file.string());
    } catch (const DatabaseError& failure) {
        if (!failure.IsDamage()) throw;
        Repair();
    }
    InTransaction([&] {
        CreateTables();
        FindOpening(now);
        FindWholeGames(now);
    });
}

std::vector<DataAccessObject*> CloudDatabase::Tables() {
    return {&Users,     &Tokens,     &UnusedAccounts, &Balances, &Bookings,  &Requests,
            &Inventory, &Statistics, &Matches,        &Waiting,  &Standings, &Messages};
}

void CloudDatabase::CreateTables() {
    for (DataAccessObject* table : Tables()) table->CreateWhereMissing();
    for (const char* index :
         {"TOKENS_OF_USER ON TOKENS(USER_ID)", "UNUSED_OF_ADDRESS ON UNUSED_ACCOUNTS(ADDRESS)",
          "BOOKINGS_BY_REASON ON BOOKINGS(USER_ID, REASON, BOOKED_AT)", "PLAYERS_OF_MATCH ON MATCHES(MATCH_ID)",
          "BEST_PLAYERS ON STATISTICS(TYPE, TOTAL_SCORE DESC, USER_ID)",
          "GROUPS_OF_PLAYERS ON STANDINGS(COMPETITION, PERIOD, GROUP_NUMBER)",
          "ENDS_TO_SETTLE ON STANDINGS(USER_ID, ENDS_AT) WHERE IS_SETTLED = 0"})
        Execute(std::string("CREATE INDEX IF NOT EXISTS ") + index);
    for (const char* earlier : {"BOOKINGS_OF_USER", "BOOKINGS_BY_TIME"})
        Execute(std::string("DROP INDEX IF EXISTS ") + earlier);
    Execute("DROP TABLE IF EXISTS NEWCOMERS");  // of whom earlier builds didn't know whether they had anything
    Execute("CREATE TABLE IF NOT EXISTS OPENING(OPENED_AT INTEGER)");
    Execute("CREATE TABLE IF NOT EXISTS WHOLE_GAMES(SINCE INTEGER)");
}

void CloudDatabase::FindOpening(int64_t now) {
    Select("SELECT OPENED_AT FROM OPENING", {}, [this](const SqlRow& row) { _openedAt = row.GetInteger(0); });
    if (_openedAt != 0 && CanHaveOpened(now)) return;
    _openedAt = now;
    Execute("DELETE FROM OPENING");
    Execute("INSERT INTO OPENING VALUES(?)", {now});
}

// Where a server is updated, the season that runs goes on as it began.
void CloudDatabase::FindWholeGames(int64_t now) {
    const int64_t nextSeason = FindPeriod("league", now).End;
    std::optional<int64_t> since;
    Select("SELECT SINCE FROM WHOLE_GAMES", {}, [&](const SqlRow& row) { since = row.GetInteger(0); });
    const bool isKnown = since && *since <= nextSeason;  // else the clock was wrong then
    const bool isNew = _openedAt == now;
    _wholeGamesSince = isKnown ? *since : isNew ? 0 : nextSeason;
    if (isKnown) return;
    Execute("DELETE FROM WHOLE_GAMES");
    Execute("INSERT INTO WHOLE_GAMES VALUES(?)", {_wholeGamesSince});
}

bool CloudDatabase::CanHaveOpened(int64_t now) const {
    const bool isClockSet = now >= FirstVersion;
    return _openedAt <= now && (_openedAt >= FirstVersion || !isClockSet);
}

void CloudDatabase::Repair() {
    const std::string copy = _file.string() + ".new";
    const fs::path aside = NameAside(_file);
    Log::PublicWarning("cloud: the database is damaged; it is kept as " + aside.string() +
                       ", and what can be read is copied");
    for (const char* ending : {"", "-wal", "-shm"}) fs::remove(copy + ending);
    Connect(copy);
    SqlDatabase remains;  // by a connection of its own, since damage fails every transaction that it is seen in
    IfReadable([&] { remains.ConnectToRemains(_file.string()); });
    InTransaction([&] {
        CreateTables();
        for (DataAccessObject* table : Tables()) IfReadable([&] { table->CopyFrom(remains); });
        for (const char* date : {"OPENING", "WHOLE_GAMES"}) {
            const auto copyDate = [&](const SqlRow& row) {
                Execute(fmt::format("INSERT INTO {} VALUES(?)", date), row.Values());
            };
            IfReadable([&] { remains.Select(fmt::format("SELECT * FROM {}", date), {}, copyDate); });
        }
    });
    remains.Close();
    Close();
    MoveDatabase(_file, aside);
    MoveDatabase(copy, _file);
    Connect(_file.string());
}

bool CloudDatabase::Note(const RequestRow& request) {
    if (request.Id.empty()) return true;
    bool isNew = true;
    Select("SELECT 1 FROM REQUESTS WHERE USER_ID = ? AND ID = ?", {request.UserId, request.Id},
           [&](const SqlRow&) { isNew = false; });
    if (!isNew) return false;
    Requests.Insert(request);
    KeepNewestOf(request.UserId, "REQUESTS", PlayerLimits::Requests);
    return true;
}

void CloudDatabase::KeepNewestOf(const std::string& userId, const std::string& table, int count) {
    Execute("DELETE FROM " + table + " WHERE USER_ID = ? AND ROWID <= (SELECT ROWID FROM " + table +
                " WHERE USER_ID = ? ORDER BY ROWID DESC LIMIT 1 OFFSET ?)",
            {userId, userId, count});
}

void CloudDatabase::DeleteUser(const std::string& userId) {
    for (DataAccessObject* table : Tables())
        if (table != &Tokens) table->DeleteOf(userId);
    Execute("DELETE FROM TOKENS WHERE USER_ID = ?", {userId});
}

}  // namespace Tavrinomek::Common
