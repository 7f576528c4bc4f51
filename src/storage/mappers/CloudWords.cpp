#include "storage/mappers/CloudWords.h"

#include "base/EnumName.h"
#include "core/text/StringIds.h"
#include "core/text/Texts.h"
#include "game/DominoesVariants.h"

namespace Tavrinomek::Common {

namespace {

constexpr int TiersOfDivision = 3;

}  // namespace

template <>
CurrencyId FromCloudWord<CurrencyId>(std::string_view word) {
    if (word.empty()) return CurrencyId::None;
    const auto currency = FindValue(CloudWords<CurrencyId>, ToLower(word));
    return currency == CurrencyId::None ? CurrencyId::Undefined : currency;
}

std::string LeagueTournamentOf(GameId game) {
    if (game == GameId::None)
        throw std::invalid_argument("TournamentClassesMapper.Map: " + EnumName(game) + " is not supported!");
    return FindWord(CloudWords<TournamentClass>, VariantOf(game).Tournament);
}

int LeagueTierOf(int leagueIndex) { return TiersOfDivision - leagueIndex % TiersOfDivision; }

DivisionType DivisionOf(int leagueIndex) {
    const int division = leagueIndex / TiersOfDivision + int(DivisionType::Gold);
    const bool isKnown = division >= int(DivisionType::Gold) && division <= int(DivisionType::Sapphire);
    return isKnown ? DivisionType(division) : DivisionType::Undefined;
}

StringId NameOf(DivisionType division) {
    switch (division) {
        case DivisionType::Gold: return StringId::Game_League_DivisionName_Gold;
        case DivisionType::Emerald: return StringId::Game_League_DivisionName_Emerald;
        case DivisionType::Amethyst: return StringId::Game_League_DivisionName_Amethyst;
        case DivisionType::Ruby: return StringId::Game_League_DivisionName_Ruby;
        case DivisionType::Sapphire: return StringId::Game_League_DivisionName_Sapphire;
        default: return StringId::Game_League_DivisionName_Unknown;
    }
}

}  // namespace Tavrinomek::Common
