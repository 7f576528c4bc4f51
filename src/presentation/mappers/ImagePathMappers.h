// Where the picture of something is found: in the resources of the game, or at a web address, which stays as it is.
#pragma once

#include <string>

#include "game/records/BaseLeagueInfo.h"
#include "game/records/PlayerBalance.h"
#include "game/records/ShopItem.h"

namespace Tavrinomek::Common {

struct ResourcesPathMapper {
    static bool IsWebImage(const std::string& path) { return path.starts_with("http"); }
    static std::string GetResourcesPath(const std::string& rootFolder, const std::string& path) {
        return rootFolder + "/" + path;
    }
};

struct AvatarImagePathMapper {
    static std::string Map(const std::string& path);
};
struct CountryImagePathMapper {
    static std::string Map(const std::string& path);
};
struct CatalogItemImagePathMapper {
    static std::string Map(const std::string& path);
};
struct CurrencyImagePathMapper {
    static std::string Map(CurrencyId currency);
};
struct DivisionImagePathMapper {
    static std::string Map(DivisionType divisionType);
};
struct ScoreIconPathMapper {
    static std::string Map(ScoreType scoreType);
};

}  // namespace Tavrinomek::Common
