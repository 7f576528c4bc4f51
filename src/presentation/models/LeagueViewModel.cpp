#include "presentation/models/LeagueViewModel.h"

#include "core/text/Localization.h"
#include "presentation/mappers/ImagePathMappers.h"
#include "storage/mappers/CloudWords.h"

namespace Tavrinomek::Common {

std::string LeagueDivisionNameMapper::Map(DivisionType division) { return ToText(NameOf(division)); }

LeagueViewModel LeagueViewModelMapper::Map(const BaseLeagueInfo& league) {
    LeagueViewModel shown;
    shown.Id = league.Id;
    shown.DivisionIconPath = DivisionImagePathMapper::Map(league.Division);
    shown.LeagueName = LeagueDivisionNameMapper::Map(league.Division);
    shown.Tier = league.Tier;
    return shown;
}

LeagueViewModel LeagueViewModelMapper::Map(const LeagueInfo& league) {
    LeagueViewModel shown = Map(static_cast<const BaseLeagueInfo&>(league));
    shown.IsPlayerParticipating = league.PlayerParticipating;
    shown.EndDate = league.SeasonEnd;
    return shown;
}

}  // namespace Tavrinomek::Common
