#include "presentation/models/InboxMessageViewModel.h"

#include "core/text/Localization.h"
#include "core/text/StringIds.h"

namespace Tavrinomek::Common {

namespace {

std::optional<LeagueViewModel> MapLeague(const std::optional<BaseLeagueInfo>& league) {
    return league ? std::optional(LeagueViewModelMapper::Map(*league)) : std::nullopt;
}

}  // namespace

InboxMessageViewVariant InboxMessageViewVariantMapper::Map(InboxMessageVariant variant) {
    const bool isKnown = variant >= InboxMessageVariant::Notification && variant <= InboxMessageVariant::League;
    return isKnown ? InboxMessageViewVariant(variant) : InboxMessageViewVariant::Notification;
}

std::string LeagueResultMapper::Map(int previousLeagueIndex, int currentLeagueIndex) {
    if (currentLeagueIndex > previousLeagueIndex) return ToText(StringId::Game_League_ZoneResult_Promotion);
    if (currentLeagueIndex < previousLeagueIndex) return ToText(StringId::Game_League_ZoneResult_Demotion);
    return ToText(StringId::Game_League_ZoneResult_Safe);
}

InboxMessageViewModel InboxMessageViewModelMapper::Map(const InboxMessage& message) {
    return {.MessageId = message.Id,
            .MessageVariant = InboxMessageViewVariantMapper::Map(message.MessageVariant),
            .Title = message.Title,
            .Message = message.Message,
            .Rewards = ImageViewModelMapper::Map(message),
            .Currencies = message.Currencies,
            .PrevLeague = MapLeague(message.PrevLeagueInfo),
            .ActiveLeague = MapLeague(message.ActiveLeagueInfo),
            .LeagueResut = LeagueResultMapper::Map(message.PrevLeagueIndex(), message.ActiveLeagueIndex())};
}

}  // namespace Tavrinomek::Common
