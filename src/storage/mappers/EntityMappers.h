// Rows of the cache, turned into what the game works with. Whoever is asked for names themselves by their own id, so
// that they are told apart from others.
#pragma once

#include "cloud/CloudResponses.h"
#include "game/records/GameStatistics.h"
#include "game/records/InboxMessage.h"
#include "game/records/League.h"
#include "game/records/MiniGame.h"
#include "storage/database/Entries.h"

namespace Tavrinomek::Common {

// A player's name, which others may have chosen so that it can't be seen or upsets the text around it.
std::string ToShownName(const std::string& name);

struct PlayerProfileMapper {
    static PlayerProfile Map(const PlayerEntry& player, const std::string& ownId,
                             const std::optional<LeagueEntry>& league);
};

struct GameStatisticsMapper {
    static GameStatistics Map(const StatisticsEntry& entry);
};

struct CurrencyAmountMapper {
    static CurrencyAmount Map(const PlayerBalanceEntry& entry);
};

struct CatalogItemMapper {
    static CatalogItem Map(const CatalogItemEntry& entry);
    static CatalogItem Map(const CatalogItemData& item);  // with the items that it contains
};

struct PlayerInventoryItemMapper {
    static PlayerInventoryItem Map(const PlayerCatalogInventoryEntry& entry);
};

struct ShopItemMapper {
    // The offers, in the order in which their first contents come.
    static std::vector<ShopItem> Map(const std::vector<ShopItemEntry>& contents);
};

struct AwardMapper {
    // Takes together what the same places win. A range that lies within an earlier one belongs to that.
    static std::vector<Award> Map(std::vector<AwardEntry> entries);
};

struct BaseLeagueInfoMapper {
    static BaseLeagueInfo Map(const std::string& id, int32_t index);
};

struct LeagueInfoMapper {
    static LeagueInfo Map(const LeagueEntry& league, std::vector<AwardEntry> awards);
};

struct LeaguePlayerMapper {
    static LeaguePlayer Map(const LeaguePlayerEntry& entry, const std::string& ownId);
};

struct TournamentPlayerMapper {
    static TournamentPlayer Map(const LeaderboardPlayerEntry& entry, const std::string& ownId);
    static TournamentPlayer Map(const TournamentPlayerEntry& entry, const std::string& ownId);
};

struct PlayerTournamentInfoMapper {
    static PlayerTournamentInfo Map(const TournamentEntry& tournament, std::vector<AwardEntry> awards,
                                    const std::optional<TournamentPlayerEntry>& player, const std::string& ownId);
};

struct MiniGameMapper {
    static MiniGame Map(const BaseMiniGameEntry& game, const std::vector<MiniGamesPrizeEntry>& prizes,
                        const std::vector<MiniGamesPriceEntry>& prices);
};

struct MiniGamePlayResultMapper {
    static MiniGamePlayResult Map(const PlayMiniGameResponse& response);
};

struct InboxMessageMapper {
    static InboxMessage Map(const MessageData& message);
};

}  // namespace Tavrinomek::Common
