// A message in the player's inbox: news, or a result with its rewards.
#pragma once

#include "game/records/BaseLeagueInfo.h"
#include "game/records/ShopItem.h"
#include "game/records/Tournament.h"

namespace Tavrinomek::Common {

enum class InboxMessageVariant { Notification = 0, Tournament = 1, Mission = 2, League = 3 };

struct InboxMessage {
    std::string Id;
    std::string Title;
    std::string Message;
    int Place = 0;  // reached in the competition that it reports on
    InboxMessageVariant MessageVariant = InboxMessageVariant::Notification;
    std::vector<ScoreAmount> Score;
    std::vector<CatalogItem> Inventory;
    std::vector<CurrencyAmount> Currencies;
    std::optional<BaseTournamentInfo> TournamentInfo;
    std::optional<BaseLeagueInfo> PrevLeagueInfo;
    std::optional<BaseLeagueInfo> ActiveLeagueInfo;

    bool HasCurrencies() const { return !Currencies.empty(); }
    bool HasInvnentory() const { return !Inventory.empty(); }
    bool HasScore() const { return !Score.empty(); }
    bool HasTournamentInfo() const { return TournamentInfo.has_value(); }
    bool HasActiveLeagueInfo() const { return ActiveLeagueInfo.has_value(); }
    bool HasPrevLeagueInfo() const { return PrevLeagueInfo.has_value(); }

    int ActiveLeagueIndex() const { return ActiveLeagueInfo ? ActiveLeagueInfo->Index : 0; }
    int PrevLeagueIndex() const { return PrevLeagueInfo ? PrevLeagueInfo->Index : ActiveLeagueIndex(); }
};

}  // namespace Tavrinomek::Common
