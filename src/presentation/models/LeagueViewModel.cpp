#include "presentation/models/LeagueViewModel.h"

#include "core/text/Localization.h"
#include "presentation/mappers/ImagePathMappers.h"

namespace Tavrinomek::Common {

std::string LeagueDivisionNameMapper::Map(DivisionType division) {
    switch (division) {
        case DivisionType::Gold: return ToText(StringId::Game_League_DivisionName_Gold);
        case DivisionType::Emerald: return ToText(StringId::Game_League_DivisionName_Emerald);
        case DivisionType::Amethyst: return ToText(StringId::Game_League_DivisionName_Amethyst);
        case DivisionType::Ruby: return ToText(StringId::Game_League_DivisionName_Ruby);
        case DivisionType::Sapphire: return ToText(StringId::Game_League_DivisionName_Sapphire);
        default: return ToText(StringId::Game_League_DivisionName_Unknown);
    }
}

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
