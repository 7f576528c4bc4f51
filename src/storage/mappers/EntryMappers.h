// What the cloud tells, turned into rows of the cache.
#pragma once

#include "cloud/CloudRecords.h"
#include "storage/database/Entries.h"

namespace Tavrinomek::Common {

struct PlayerEntryMapper {
    static PlayerEntry Map(const PlayerData& player);
    static PlayerEntry Map(const LeaderboardPlayerData& player);
    static PlayerEntry Map(const LeaguePlayerResultData& player, const std::string& leagueId);
    static PlayerEntry Map(const LeagueScoreData& score);
    static PlayerEntry Map(const GroupedLeaderboardPlayerData& player);
};

struct StatisticsEntryMapper {
    static StatisticsEntry Map(const GameStatisticsData& statistics, const std::string& playerId);
};

struct BaseLeaderboardPlayerEntryMapper {
    static BaseLeaderboardPlayerEntry Map(const LeaderboardPlayerData& player);
};

struct BaseLeaguePlayerEntryMapper {
    static BaseLeaguePlayerEntry Map(const LeaguePlayerResultData& player, const LeagueResultData& league);
};

struct BaseTournamentPlayerEntryMapper {
    // The place of the player who asked for the tournament.
    static BaseTournamentPlayerEntry Map(const GroupedLeaderboardData& tournament, const std::string& playerId);
    static BaseTournamentPlayerEntry Map(const GroupedLeaderboardPlayerData& player, const std::string& tournamentId);
};

struct LeagueEntryMapper {
    static LeagueEntry Map(const PlayerLeagueData& league);
    static LeagueEntry Map(const LeagueScoreData& score);
};

struct TournamentEntryMapper {
    static TournamentEntry Map(const GroupedLeaderboardData& tournament);
};

struct BaseAwardEntryMapper {
    // One row for each thing that the places win, in the league or the tournament of that id.
    static std::vector<BaseAwardEntry> Map(const AwardData& award, const std::string& ownerId);
};

struct CatalogItemEntryMapper {
    // The item, followed by those that it contains.
    static std::vector<CatalogItemEntry> Map(const CatalogItemData& item);
};

struct PlayerInventoryEntryMapper {
    // An item that is named several times is one row with all of its pieces.
    static std::vector<PlayerInventoryEntry> Map(const std::vector<UserInventoryItemData>& items,
                                                 const std::string& playerId);
};

struct ShopEntryMapper {
    static ShopEntry Map(const ShopItemData& item);
};

struct BaseShopItemEntryMapper {
    static std::vector<BaseShopItemEntry> Map(const ShopItemData& item);
};

struct MiniGamePriceEntryMapper {
    static MiniGamesPriceEntry Map(const PriceData& price, const std::string& miniGameId);
};

struct MiniGamePrizeEntryMapper {
    static MiniGamesPrizeEntry Map(const MiniGamePrizeData& prize, const std::string& miniGameId);
};

}  // namespace Tavrinomek::Common
