// A message of the inbox with its prizes and, after a season, the way from one league to another.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game/records/InboxMessage.h"
#include "presentation/models/ImageViewModel.h"
#include "presentation/models/LeagueViewModel.h"

namespace Tavrinomek::Common {

enum class InboxMessageViewVariant { Notification = 0, Tournament = 1, Mission = 2, League = 3 };

struct InboxMessageViewModel {
    std::string MessageId;
    InboxMessageViewVariant MessageVariant = InboxMessageViewVariant::Notification;
    std::string Title;
    std::string Message;
    std::vector<ImageViewModel> Rewards;
    std::vector<CurrencyAmount> Currencies;  // the last ones of the rewards
    std::optional<LeagueViewModel> PrevLeague;
    std::optional<LeagueViewModel> ActiveLeague;
    std::string LeagueResut;

    bool HasRewards() const { return !Rewards.empty(); }
};

struct InboxMessageViewVariantMapper {
    static InboxMessageViewVariant Map(InboxMessageVariant variant);
};
// "You were promoted", "You were relegated" or "You are safe".
struct LeagueResultMapper {
    static std::string Map(int previousLeagueIndex, int currentLeagueIndex);
};
struct InboxMessageViewModelMapper {
    static InboxMessageViewModel Map(const InboxMessage& message);
};

}  // namespace Tavrinomek::Common
