#include "server/cloud/CloudDatabase.h"

#include "core/Log.h"
#include "server/Folder.h"

namespace Tavrinomek::Common {

namespace {

namespace fs = std::filesystem;

void PutAside(const fs::path& file) {
    const std::string aside = fmt::format("{}.damaged-{}", file.string(), std::time(nullptr));
    for (const char* ending : {"", "-wal", "-shm"}) {
        std::error_code ignored;
        fs::rename(file.string() + ending, aside + ending, ignored);
    }
}

}  // namespace

CloudDatabase::CloudDatabase(const fs::path& folder, int64_t now)
    : Users(*this, "USERS",
            {"USER_ID TEXT PRIMARY KEY", "PLAYER_ID TEXT UNIQUE", "DEVICE TEXT UNIQUE", "NAME TEXT", "AVATAR TEXT",
             "COUNTRY TEXT", "CREATED_AT INTEGER", "UPDATED_AT INTEGER", "LEAGUE INTEGER"}),
      Tokens(*this, "TOKENS", {"TOKEN TEXT PRIMARY KEY", "USER_ID TEXT", "ENDS_AT INTEGER"}),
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
      Waiting(*this, "WAITING", {"USER_ID TEXT", "MINI_GAME_ID TEXT", "AVAILABLE_AT INTEGER"},
              {"PRIMARY KEY (USER_ID, MINI_GAME_ID)"}),
      Standings(*this, "STANDINGS",
                {"USER_ID TEXT", "COMPETITION TEXT", "PERIOD INTEGER", "GROUP_NUMBER INTEGER", "SCORE INTEGER",
                 "JOINED_AT INTEGER", "ENDS_AT INTEGER", "IS_SETTLED INTEGER"},
                {"PRIMARY KEY (USER_ID, COMPETITION, PERIOD)"}),
      Messages(*this, "MESSAGES", {"USER_ID TEXT", "ID TEXT", "RECEIVED_AT INTEGER", "MESSAGE TEXT"},
               {"PRIMARY KEY (USER_ID, ID)"}) {
    CreateFolder(folder);
    const fs::path file = folder / "Cloud.db";
    try {
        Connect(file.string());
    } catch (const DatabaseError& failure) {
        if (!failure.IsDamage()) throw;
        Log::PublicWarning("cloud: starting anew, the database is damaged and put aside");
        Close();
        PutAside(file);
        Connect(file.string());
    }
    InTransaction([&] { CreateTables(now); });
}

void CloudDatabase::CreateTables(int64_t now) {
    for (DataAccessObject* table :
         std::initializer_list<DataAccessObject*>{&Users, &Tokens, &Balances, &Bookings, &Requests, &Inventory,
                                                  &Statistics, &Waiting, &Standings, &Messages})
        table->CreateWhereMissing();
    for (const char* index : {"TOKENS_OF_USER ON TOKENS(USER_ID)", "BOOKINGS_OF_USER ON BOOKINGS(USER_ID)",
                              "BEST_PLAYERS ON STATISTICS(TYPE, TOTAL_SCORE DESC, USER_ID)",
                              "GROUPS_OF_PLAYERS ON STANDINGS(COMPETITION, PERIOD, GROUP_NUMBER)",
                              "ENDS_TO_SETTLE ON STANDINGS(USER_ID, ENDS_AT) WHERE IS_SETTLED = 0"})
        Execute(std::string("CREATE INDEX IF NOT EXISTS ") + index);

    Execute("CREATE TABLE IF NOT EXISTS OPENING(OPENED_AT INTEGER)");
    Execute("INSERT INTO OPENING SELECT ? WHERE NOT EXISTS (SELECT * FROM OPENING)", {now});
    Select("SELECT OPENED_AT FROM OPENING", {}, [this](const SqlRow& row) { _openedAt = row.GetInteger(0); });
}

bool CloudDatabase::Note(const RequestRow& request) {
    constexpr int64_t month = 30 * 86400;
    Execute("DELETE FROM REQUESTS WHERE USER_ID = ? AND RECEIVED_AT < ?", {request.UserId, request.ReceivedAt - month});
    bool isNew = true;
    Select("SELECT 1 FROM REQUESTS WHERE USER_ID = ? AND ID = ?", {request.UserId, request.Id},
           [&](const SqlRow&) { isNew = false; });
    if (isNew) Requests.Insert(request);
    return isNew;
}

void CloudDatabase::DeleteUser(const std::string& userId) {
    for (DataAccessObject* table : std::initializer_list<DataAccessObject*>{
             &Users, &Balances, &Bookings, &Requests, &Inventory, &Statistics, &Waiting, &Standings, &Messages})
        table->DeleteOf(userId);
    Execute("DELETE FROM TOKENS WHERE USER_ID = ?", {userId});
}

}  // namespace Tavrinomek::Common
