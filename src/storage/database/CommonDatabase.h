// The cache: everything that the cloud has told about players, rankings, the shop and the mini games. Thanks to it each
// page shows at once what was there last time, also without a network.
#pragma once

#include "storage/database/Database.h"
#include "storage/database/Entries.h"
#include "storage/database/Table.h"

namespace Tavrinomek::Common {

class CommonDatabase {
public:
    // A cache of another version is emptied. Tables and columns that are new need no other one.
    static constexpr int Version = 13;

    static CommonDatabase& Instance();

    CommonDatabase();  // among the player's files
    explicit CommonDatabase(const std::filesystem::path& file);

    // See Database.
    void InTransaction(const std::function<void()>& write) { _database.InTransaction(write); }
    void Close() { _database.Close(); }

    Table<PlayerEntry> Players;
    Table<StatisticsEntry> Statistics;  // of a player
    Table<WordEntry> Currency;
    Table<PlayerBalanceEntry> Balance;  // of a player
    Table<PaymentEntry> Payments;       // that the cloud hasn't answered yet
    Table<BaseLeaderboardPlayerEntry> LeaderboardPlayers;
    Table<LeagueEntry> Leagues;
    Table<BaseLeaguePlayerEntry> LeaguePlayers;
    Table<BaseAwardEntry> LeagueAwards;  // of a league
    Table<WordEntry> Score;
    Table<PlayerInventoryEntry> PlayersInventory;  // of a player
    Table<TournamentEntry> Tournaments;
    Table<BaseTournamentPlayerEntry> TournamentPlayers;  // of a tournament
    Table<BaseAwardEntry> TournamentAwards;              // of a tournament
    Table<CatalogItemEntry> CatalogItems;
    Table<ShopEntry> Shop;
    Table<BaseShopItemEntry> ShopItems;  // of an offer
    Table<BaseMiniGameEntry> MiniGames;
    Table<MiniGamesPriceEntry> MiniGamesPrices;  // of a mini game
    Table<MiniGamesPrizeEntry> MiniGamesPrizes;  // of a mini game

    // Somebody whom a ranking names. What it tells replaces what was known, but not of the player of this device.
    void InsertPlayer(PlayerEntry player, const std::string& ownId);
    // As in the cloud, what is empty stays as it was.
    void UpdatePlayerInfo(const std::string& playerId, const std::string& userName, const std::string& avatar);
    void UpdatePlayerCountry(const std::string& playerId, const std::string& country);
    void UpdateLeague(const std::string& playerId, const std::string& leagueId);
    // Adds to what a player has of a currency. One that isn't known yet stays unknown.
    void UpdateAddPlayerBalance(const std::string& playerId, const std::string& currencyId, int64_t amount);

    // Make room for a new ranking. The players whom only the old one has named are forgotten. The player of this device
    // keeps their profile, and in leagues and tournaments also their place.
    void ClearLeaderboard(const std::string& ownId);
    void ClearLeaguePlayers(const std::string& ownId);
    void ClearTournamentPlayers(const std::string& tournamentId, const std::string& ownId);

    void ForgetPastTournaments(const std::string& ownId);  // prizes and players of those that aren't listed any more

    // Rankings, from the first place on. The league is that of the given player.
    std::vector<LeaderboardPlayerEntry> SelectLeaderboardPlayers();
    std::optional<LeagueEntry> SelectLeague(const std::string& playerId);
    std::vector<LeaguePlayerEntry> SelectLeaguePlayers(const std::string& playerId);
    void DeleteLeaguePlayer(const std::string& leagueId, const std::string& playerId);
    std::optional<TournamentEntry> SelectTournamentByClass(const std::optional<std::string>& tournamentClass);
    std::vector<TournamentPlayerEntry> SelectTournamentPlayers(const std::string& tournamentId);
    std::optional<TournamentPlayerEntry> SelectTournamentPlayer(const std::string& tournamentId,
                                                                const std::string& playerId);
    void DeleteTournamentPlayer(const std::string& tournamentId, const std::string& playerId);

    // Awards, the smallest amount first.
    std::vector<AwardEntry> SelectLeagueAwards(const std::string& leagueId);
    std::vector<AwardEntry> SelectTournamentAwards(const std::string& tournamentId);

    // The most powerful items first.
    std::vector<PlayerCatalogInventoryEntry> SelectPlayerInventory(const std::string& playerId);

    // What the offers of a group contain, the smallest amount first. No group has no offers, but is all of them when
    // they are deleted.
    std::vector<ShopItemEntry> SelectShopItems(const std::optional<std::string>& group);
    void DeleteShops(const std::optional<std::string>& group);

private:
    std::vector<DataAccessObject*> AllTables();
    int64_t StoredVersion();
    void BringUpToDate();

    Database _database;
};

}  // namespace Tavrinomek::Common
