#include "presentation/mappers/ImagePathMappers.h"

#include "base/Words.h"

namespace Tavrinomek::Common {

namespace {

constexpr Word<DivisionType> DivisionPictures[] = {{DivisionType::Gold, "league_gold"},
                                                   {DivisionType::Emerald, "league_emerald"},
                                                   {DivisionType::Amethyst, "league_amethyst"},
                                                   {DivisionType::Ruby, "league_ruby"},
                                                   {DivisionType::Sapphire, "league_sapphire"}};

std::string FindPicture(const std::string& rootFolder, const std::string& path) {
    return ResourcesPathMapper::IsWebImage(path) ? path : ResourcesPathMapper::GetResourcesPath(rootFolder, path);
}

}  // namespace

std::string AvatarImagePathMapper::Map(const std::string& path) { return FindPicture("Avatars", path); }

std::string CountryImagePathMapper::Map(const std::string& path) { return FindPicture("Countries", path); }

std::string CatalogItemImagePathMapper::Map(const std::string& path, bool sprite) {
    return FindPicture(sprite ? "Sprites" : "Awards", path);
}

std::string CurrencyImagePathMapper::Map(CurrencyId currency, bool many) {
    switch (currency) {
        case CurrencyId::Tickets: return many ? "Sprites/TicketsMany" : "Sprites/Ticket";
        case CurrencyId::Chips: return many ? "Sprites/ChipsMany" : "Sprites/Chip";
        default: return "Sprites/unknow";
    }
}

std::string DivisionImagePathMapper::Map(DivisionType divisionType) {
    return "Leagues/" + FindWord(DivisionPictures, divisionType, "league_unknown");
}

std::string ScoreIconPathMapper::Map(ScoreType scoreType) {
    return scoreType == ScoreType::LeagueScore ? "Sprites/Cup" : "Sprites/unknown";
}

}  // namespace Tavrinomek::Common
