#include "presentation/mappers/ImagePathMappers.h"

#include "base/Words.h"

namespace Tavrinomek::Common {

namespace {

constexpr Word<DivisionType> DivisionPictures[] = {{DivisionType::Gold, "Art/GemGold"},
                                                   {DivisionType::Emerald, "Art/GemEmerald"},
                                                   {DivisionType::Amethyst, "Art/GemAmethyst"},
                                                   {DivisionType::Ruby, "Art/GemRuby"},
                                                   {DivisionType::Sapphire, "Art/GemSapphire"}};

std::string FindPicture(const std::string& rootFolder, const std::string& path) {
    const bool isWhole = path.empty() || ResourcesPathMapper::IsWebImage(path);
    return isWhole ? path : ResourcesPathMapper::GetResourcesPath(rootFolder, path);
}

}  // namespace

std::string AvatarImagePathMapper::Map(const std::string& path) { return FindPicture("Avatars", path); }

std::string CountryImagePathMapper::Map(const std::string& path) { return FindPicture("Countries", path); }

std::string CatalogItemImagePathMapper::Map(const std::string& path) { return FindPicture("Awards", path); }

std::string CurrencyImagePathMapper::Map(CurrencyId currency) {
    switch (currency) {
        case CurrencyId::Tickets: return "Art/Ticket";
        case CurrencyId::Chips: return "Art/Chip";
        default: return "Art/Token";
    }
}

std::string DivisionImagePathMapper::Map(DivisionType divisionType) {
    return FindWord(DivisionPictures, divisionType, "Art/GemLocked");
}

std::string ScoreIconPathMapper::Map(ScoreType scoreType) {
    return scoreType == ScoreType::LeagueScore ? "Art/Cup" : "Art/StarBrass";
}

}  // namespace Tavrinomek::Common
