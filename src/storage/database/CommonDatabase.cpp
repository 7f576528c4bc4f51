#include "storage/database/CommonDatabase.h"

#include "base/Guard.h"
#include "base/Singletons.h"
#include "platform/device/DataFolder.h"

namespace Tavrinomek::Common {

namespace {

// Says what a column refers to. Nothing watches over it: rows are kept although what they refer to isn't known yet.
std::string Refers(const std::string& column, const std::string& table) {
    return fmt::format("FOREIGN KEY ({}) REFERENCES {}(ID) ON DELETE CASCADE ON UPDATE CASCADE", column, table);
}

std::vector<std::string> AwardColumns(const std::string& owner) {
    return {owner + " TEXT NOT NULL",    "START_PLACE INTEGER",    "END_PLACE INTEGER", "CATALOG_ID TEXT NOT NULL",
            "CURRENCY_ID TEXT NOT NULL", "SCORE_ID TEXT NOT NULL", "AMOUNT INTEGER"};
}

std::vector<std::string> AwardConstraints(const std::string& owner, const std::string& owners) {
    return {"UNIQUE (" + owner + ", START_PLACE, CATALOG_ID, CURRENCY_ID, SCORE_ID)", Refers(owner, owners),
            Refers("CATALOG_ID", "CATALOG"), Refers("CURRENCY_ID", "CURRENCY"), Refers("SCORE_ID", "SCORE")};
}

}  // namespace

CommonDatabase& CommonDatabase::Instance() { return Singletons::Get<CommonDatabase>(); }

CommonDatabase::CommonDatabase() : CommonDatabase(DataFolder::Path() / "CommonDatabase.db") {}

CommonDatabase::CommonDatabase(const std::filesystem::path& file)
    : Players(_database, "PLAYERS",
              {"ID TEXT PRIMARY KEY", "USER_ID TEXT NOT NULL", "NAME TEXT NOT NULL", "AVATAR TEXT NOT NULL",
               "COUNTRY TEXT NOT NULL", "LEAGUE_ID TEXT NOT NULL", "CREATED_AT INTEGER", "UPDATED_AT INTEGER"}),
      Statistics(_database, "PLAYERS_STATISTICS",
                 {"PLAYER_ID TEXT NOT NULL", "TYPE TEXT NOT NULL", "GAMES_PLAYED INTEGER", "GAMES_WON INTEGER",
                  "GAMES_LOST INTEGER", "ROUNDS_PLAYED INTEGER", "ROUNDS_WON INTEGER", "ROUNDS_LOST INTEGER",
                  "TOTAL_SCORE INTEGER", "MAX_SCORE INTEGER", "TIME_IN_GAME INTEGER"},
                 {"UNIQUE (PLAYER_ID, TYPE)", Refers("PLAYER_ID", "PLAYERS")}),
      Currency(_database, "CURRENCY", {"ID TEXT PRIMARY KEY NOT NULL"}),
      Balance(_database, "PLAYERS_BALANCE", {"PLAYER_ID TEXT NOT NULL", "CURRENCY_ID TEXT NOT NULL", "AMOUNT INTEGER"},
              {"UNIQUE (PLAYER_ID, CURRENCY_ID)", Refers("PLAYER_ID", "PLAYERS"), Refers("CURRENCY_ID", "CURRENCY")}),
      Payments(_database, "PAYMENTS",
               {"ID TEXT PRIMARY KEY NOT NULL", "PLAYER_ID TEXT NOT NULL", "CURRENCY_ID TEXT NOT NULL",
                "AMOUNT INTEGER", "WHAT TEXT NOT NULL", "PRIZE_ID TEXT NOT NULL", "IS_OWED INTEGER", "TRIES INTEGER"}),
      LeaderboardPlayers(_database, "LEADERBOARD_PLAYERS",
                         {"PLAYER_ID TEXT UNIQUE NOT NULL", "SCORE INTEGER", "POSITION INTEGER"},
                         {Refers("PLAYER_ID", "PLAYERS")}),
      Leagues(_database, "LEAGUES",
              {"ID TEXT PRIMARY KEY NOT NULL", "NAME TEXT NOT NULL", "LEAGUE_INDEX INTEGER", "UP_ZONE REAL",
               "DOWN_ZONE REAL", "SEASON_START INTEGER", "SEASON_END INTEGER", "PERIOD INTEGER",
               "GROUP_QUANTITY INTEGER", "PLAYER_PARTICIPATING INTEGER"}),
      LeaguePlayers(_database, "LEAGUES_PLAYERS",
                    {"PLAYER_ID TEXT UNIQUE NOT NULL", "LEAGUE_ID TEXT NOT NULL", "GROUP_NAME TEXT NOT NULL",
                     "SCORE INTEGER", "POSITION INTEGER", "ZONE TEXT NOT NULL"},
                    {Refers("LEAGUE_ID", "LEAGUES"), Refers("PLAYER_ID", "PLAYERS")}),
      LeagueAwards(_database, "LEAGUES_AWARDS", AwardColumns("LEAGUE_ID"), AwardConstraints("LEAGUE_ID", "LEAGUES")),
      Score(_database, "SCORE", {"ID TEXT PRIMARY KEY NOT NULL"}),
      PlayersInventory(
          _database, "USER_INVENTORY", {"PLAYER_ID TEXT NOT NULL", "CATALOG_ID TEXT NOT NULL", "AMOUNT INTEGER"},
          {"UNIQUE (CATALOG_ID, PLAYER_ID)", Refers("CATALOG_ID", "CATALOG"), Refers("PLAYER_ID", "PLAYERS")}),
      Tournaments(_database, "TOURNAMENTS",
                  {"ID TEXT PRIMARY KEY NOT NULL", "NAME TEXT NOT NULL", "TYPE TEXT NOT NULL", "GROUP_QUANTITY INTEGER",
                   "PERIOD INTEGER", "START_DATE INTEGER", "END_DATE INTEGER", "PLAYER_PARTICIPATING INTEGER",
                   "TARGET TEXT NOT NULL"}),
      TournamentPlayers(_database, "TOURNAMENTS_PLAYERS",
                        {"TOURNAMENT_ID TEXT NOT NULL", "PLAYER_ID TEXT NOT NULL", "GROUP_NAME TEXT NOT NULL",
                         "SCORE INTEGER", "POSITION INTEGER"},
                        {"UNIQUE (TOURNAMENT_ID, PLAYER_ID)", Refers("TOURNAMENT_ID", "TOURNAMENTS"),
                         Refers("PLAYER_ID", "PLAYERS")}),
      TournamentAwards(_database, "TOURNAMENTS_AWARDS", AwardColumns("TOURNAMENT_ID"),
                       AwardConstraints("TOURNAMENT_ID", "TOURNAMENTS")),
      CatalogItems(
          _database, "CATALOG",
          {"ID TEXT PRIMARY KEY NOT NULL", "ITEM_TYPE TEXT NOT NULL", "ITEM_CLASS TEXT NOT NULL", "SRC TEXT NOT NULL",
           "NAME TEXT NOT NULL", "DESCRIPTION TEXT NOT NULL", "PARENT_ITEM_ID TEXT NOT NULL", "POWER INTEGER"},
          {Refers("PARENT_ITEM_ID", "CATALOG")}),
      Shop(_database, "SHOP",
           {"ID TEXT PRIMARY KEY NOT NULL", "PRICE_CURRENCY_ID TEXT NOT NULL", "PRICE_CURRENCY_AMOUNT INTEGER",
            "PRICE_PURCHASE_ID TEXT NOT NULL", "GROUP_NAME TEXT NOT NULL", "NAME TEXT", "DESCRIPTION TEXT NOT NULL",
            "SALE INTEGER", "OFFER_START_TIME INTEGER", "OFFER_END_TIME INTEGER", "SRC TEXT NOT NULL",
            "ONETIME_OFFER INTEGER"},
           {Refers("PRICE_CURRENCY_ID", "CURRENCY")}),
      ShopItems(
          _database, "SHOP_ITEMS",
          {"SHOP_ID TEXT NOT NULL", "CATALOG_ID TEXT NOT NULL", "CURRENCY_ID TEXT NOT NULL", "CURRENCY_AMOUNT INTEGER"},
          {"UNIQUE (SHOP_ID, CATALOG_ID, CURRENCY_ID)", Refers("SHOP_ID", "SHOP"), Refers("CATALOG_ID", "CATALOG"),
           Refers("CURRENCY_ID", "CURRENCY")}),
      MiniGames(_database, "MINI_GAMES",
                {"ID TEXT PRIMARY KEY NOT NULL", "AVAILABLE_TIME INTEGER", "IS_SOONER_AFTER_GAME INTEGER"}),
      MiniGamesPrices(_database, "MINI_GAMES_PRICES",
                      {"MINI_GAME_ID TEXT NOT NULL", "PRICE_CURRENCY_ID TEXT NOT NULL", "PRICE_CURRENCY_AMOUNT INTEGER",
                       "PURCHASE_ID TEXT NOT NULL", "STORE TEXT"},
                      {"UNIQUE (MINI_GAME_ID, PRICE_CURRENCY_ID)", Refers("MINI_GAME_ID", "MINI_GAMES"),
                       Refers("PRICE_CURRENCY_ID", "CURRENCY")}),
      MiniGamesPrizes(
          _database, "MINI_GAMES_PRIZES",
          {"MINI_GAME_ID TEXT NOT NULL", "ID TEXT NOT NULL", "CURRENCY_ID TEXT NOT NULL", "CURRENCY_AMOUNT INTEGER"},
          {"UNIQUE (ID, MINI_GAME_ID, CURRENCY_ID, CURRENCY_AMOUNT)", Refers("MINI_GAME_ID", "MINI_GAMES"),
           Refers("CURRENCY_ID", "CURRENCY")}),
      _database(file) {
    BringUpToDate();
}

std::vector<DataAccessObject*> CommonDatabase::AllTables() {
    return {&Players,           &Statistics,       &Currency,     &Balance, &Payments,         &LeaderboardPlayers,
            &Leagues,           &LeaguePlayers,    &LeagueAwards, &Score,   &PlayersInventory, &Tournaments,
            &TournamentPlayers, &TournamentAwards, &CatalogItems, &Shop,    &ShopItems,        &MiniGames,
            &MiniGamesPrices,   &MiniGamesPrizes};
}

void CommonDatabase::BringUpToDate() {
    const auto update = [this] {
        _database.Execute("CREATE TABLE IF NOT EXISTS META(VERSION INTEGER PRIMARY KEY)");
        const bool isUsable = StoredVersion() == Version;
        for (auto* table : AllTables()) isUsable ? table->CreateWhereMissing() : table->Recreate();
        if (isUsable) return;
        _database.Execute("DELETE FROM META");
        _database.Execute("INSERT INTO META(VERSION) VALUES(?)", {Version});
    };
    Guarded("database: the tables can't be made", [&] { _database.InTransaction(update); });
}

int64_t CommonDatabase::StoredVersion() {
    int64_t version = -1;
    _database.Select("SELECT VERSION FROM META", {}, [&](const SqlRow& row) { version = row.GetInteger(0); });
    return version;
}

void CommonDatabase::InsertPlayer(PlayerEntry player, const std::string& ownId) {
    if (player.Id == ownId) return Players.InsertOrIgnore(player);
    if (const auto known = Players.Find(player.Id)) {
        if (player.CreatedAt == 0) player.CreatedAt = known->CreatedAt;
        if (player.LeagueId.empty()) player.LeagueId = known->LeagueId;
    }
    Players.Insert(player);
}

void CommonDatabase::UpdatePlayerInfo(const std::string& playerId, const std::string& userName,
                                      const std::string& avatar) {
    _database.Execute(
        "UPDATE PLAYERS SET NAME = IFNULL(NULLIF(?, ''), NAME), AVATAR = IFNULL(NULLIF(?, ''), AVATAR), "
        "UPDATED_AT = UPDATED_AT + 1 WHERE ID = ?",
        {userName, avatar, playerId});
}

void CommonDatabase::UpdatePlayerCountry(const std::string& playerId, const std::string& country) {
    _database.Execute("UPDATE PLAYERS SET COUNTRY = ? WHERE ID = ?", {country, playerId});
}

void CommonDatabase::UpdateLeague(const std::string& playerId, const std::string& leagueId) {
    _database.Execute("UPDATE PLAYERS SET LEAGUE_ID = ? WHERE ID = ?", {leagueId, playerId});
}

void CommonDatabase::UpdateAddPlayerBalance(const std::string& playerId, const std::string& currencyId,
                                            int64_t amount) {
    _database.Execute("UPDATE PLAYERS_BALANCE SET AMOUNT = AMOUNT + ? WHERE PLAYER_ID = ? AND CURRENCY_ID = ?",
                      {amount, playerId, currencyId});
}

void CommonDatabase::ClearLeaderboard(const std::string& ownId) {
    _database.Execute(
        "DELETE FROM PLAYERS WHERE ID != ? AND ID IN (SELECT PLAYER_ID FROM LEADERBOARD_PLAYERS) AND ID NOT IN "
        "(SELECT PLAYER_ID FROM LEAGUES_PLAYERS UNION SELECT PLAYER_ID FROM TOURNAMENTS_PLAYERS)",
        {ownId});
    LeaderboardPlayers.Delete();
}

void CommonDatabase::ClearLeaguePlayers(const std::string& ownId) {
    _database.Execute(
        "DELETE FROM PLAYERS WHERE ID != ? AND ID IN (SELECT PLAYER_ID FROM LEAGUES_PLAYERS) AND ID NOT IN "
        "(SELECT PLAYER_ID FROM LEADERBOARD_PLAYERS UNION SELECT PLAYER_ID FROM TOURNAMENTS_PLAYERS)",
        {ownId});
    _database.Execute("DELETE FROM LEAGUES_PLAYERS WHERE PLAYER_ID != ?", {ownId});
}

void CommonDatabase::ClearTournamentPlayers(const std::string& tournamentId, const std::string& ownId) {
    _database.Execute(
        "DELETE FROM PLAYERS WHERE ID != ? AND ID IN (SELECT PLAYER_ID FROM TOURNAMENTS_PLAYERS WHERE TOURNAMENT_ID = "
        "?) AND ID NOT IN (SELECT PLAYER_ID FROM LEADERBOARD_PLAYERS UNION SELECT PLAYER_ID FROM LEAGUES_PLAYERS UNION "
        "SELECT PLAYER_ID FROM TOURNAMENTS_PLAYERS WHERE TOURNAMENT_ID != ?)",
        {ownId, tournamentId, tournamentId});
    _database.Execute("DELETE FROM TOURNAMENTS_PLAYERS WHERE TOURNAMENT_ID = ? AND PLAYER_ID != ?",
                      {tournamentId, ownId});
}

void CommonDatabase::ForgetPastTournaments(const std::string& ownId) {
    const std::string ofPastOnes = "WHERE TOURNAMENT_ID NOT IN (SELECT ID FROM TOURNAMENTS)";
    std::vector<std::string> past;
    _database.Select("SELECT DISTINCT TOURNAMENT_ID FROM TOURNAMENTS_PLAYERS " + ofPastOnes, {},
                     [&](const SqlRow& row) { past.push_back(row.GetText(0)); });
    for (const auto& tournamentId : past) ClearTournamentPlayers(tournamentId, ownId);
    _database.Execute("DELETE FROM TOURNAMENTS_PLAYERS " + ofPastOnes);
    _database.Execute("DELETE FROM TOURNAMENTS_AWARDS " + ofPastOnes);
}

std::vector<LeaderboardPlayerEntry> CommonDatabase::SelectLeaderboardPlayers() {
    return SelectJoined<LeaderboardPlayerEntry>(
        _database, {&LeaderboardPlayers, &Players},
        "FROM LEADERBOARD_PLAYERS INNER JOIN PLAYERS ON PLAYER_ID = PLAYERS.ID ORDER BY POSITION");
}

std::optional<LeagueEntry> CommonDatabase::SelectLeague(const std::string& playerId) {
    const auto player = Players.Find(playerId);
    return player ? Leagues.Find(player->LeagueId) : std::nullopt;
}

std::vector<LeaguePlayerEntry> CommonDatabase::SelectLeaguePlayers(const std::string& playerId) {
    return SelectJoined<LeaguePlayerEntry>(
        _database, {&LeaguePlayers, &Players},
        "FROM LEAGUES_PLAYERS INNER JOIN PLAYERS ON PLAYER_ID = PLAYERS.ID WHERE LEAGUES_PLAYERS.LEAGUE_ID = (SELECT "
        "LEAGUE_ID FROM PLAYERS WHERE ID = ?) ORDER BY POSITION",
        {playerId});
}

void CommonDatabase::DeleteLeaguePlayer(const std::string& leagueId, const std::string& playerId) {
    _database.Execute("DELETE FROM LEAGUES_PLAYERS WHERE LEAGUE_ID = ? AND PLAYER_ID = ?", {leagueId, playerId});
}

std::optional<TournamentEntry> CommonDatabase::SelectTournamentByClass(
    const std::optional<std::string>& tournamentClass) {
    return First(SelectJoined<TournamentEntry>(_database, {&Tournaments}, "FROM TOURNAMENTS WHERE TYPE = ? LIMIT 1",
                                               {tournamentClass}));
}

std::vector<TournamentPlayerEntry> CommonDatabase::SelectTournamentPlayers(const std::string& tournamentId) {
    return SelectJoined<TournamentPlayerEntry>(
        _database, {&TournamentPlayers, &Players},
        "FROM TOURNAMENTS_PLAYERS INNER JOIN PLAYERS ON PLAYER_ID = PLAYERS.ID WHERE TOURNAMENT_ID = ? ORDER BY "
        "POSITION",
        {tournamentId});
}

std::optional<TournamentPlayerEntry> CommonDatabase::SelectTournamentPlayer(const std::string& tournamentId,
                                                                            const std::string& playerId) {
    return First(SelectJoined<TournamentPlayerEntry>(
        _database, {&TournamentPlayers, &Players},
        "FROM TOURNAMENTS_PLAYERS INNER JOIN PLAYERS ON PLAYER_ID = PLAYERS.ID WHERE TOURNAMENT_ID = ? AND PLAYER_ID = "
        "?",
        {tournamentId, playerId}));
}

void CommonDatabase::DeleteTournamentPlayer(const std::string& tournamentId, const std::string& playerId) {
    _database.Execute("DELETE FROM TOURNAMENTS_PLAYERS WHERE TOURNAMENT_ID = ? AND PLAYER_ID = ?",
                      {tournamentId, playerId});
}

std::vector<AwardEntry> CommonDatabase::SelectLeagueAwards(const std::string& leagueId) {
    return SelectJoined<AwardEntry>(
        _database, {&LeagueAwards, &CatalogItems},
        "FROM LEAGUES_AWARDS LEFT JOIN CATALOG ON CATALOG_ID = CATALOG.ID WHERE LEAGUE_ID = ? ORDER BY AMOUNT",
        {leagueId});
}

std::vector<AwardEntry> CommonDatabase::SelectTournamentAwards(const std::string& tournamentId) {
    return SelectJoined<AwardEntry>(
        _database, {&TournamentAwards, &CatalogItems},
        "FROM TOURNAMENTS_AWARDS LEFT JOIN CATALOG ON CATALOG_ID = CATALOG.ID WHERE TOURNAMENT_ID = ? ORDER BY AMOUNT",
        {tournamentId});
}

std::vector<PlayerCatalogInventoryEntry> CommonDatabase::SelectPlayerInventory(const std::string& playerId) {
    return SelectJoined<PlayerCatalogInventoryEntry>(
        _database, {&PlayersInventory, &CatalogItems},
        "FROM USER_INVENTORY INNER JOIN CATALOG ON CATALOG_ID = CATALOG.ID WHERE PLAYER_ID = ? ORDER BY POWER DESC",
        {playerId});
}

std::vector<ShopItemEntry> CommonDatabase::SelectShopItems(const std::optional<std::string>& group) {
    return SelectJoined<ShopItemEntry>(
        _database, {&ShopItems, &Shop, &CatalogItems},
        "FROM SHOP_ITEMS INNER JOIN SHOP ON SHOP_ID = SHOP.ID LEFT JOIN CATALOG ON CATALOG_ID = CATALOG.ID WHERE "
        "GROUP_NAME = ? ORDER BY CURRENCY_AMOUNT",
        {group});
}

void CommonDatabase::DeleteShops(const std::optional<std::string>& group) {
    if (!group || group->empty()) {
        ShopItems.Delete();
        Shop.Delete();
        return;
    }
    _database.Execute("DELETE FROM SHOP_ITEMS WHERE SHOP_ID IN (SELECT ID FROM SHOP WHERE GROUP_NAME = ?)", {group});
    _database.Execute("DELETE FROM SHOP WHERE GROUP_NAME = ?", {group});
}

}  // namespace Tavrinomek::Common
