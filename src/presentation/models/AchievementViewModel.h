// An achievement as a badge.
#pragma once

#include <string>

#include "game/records/CatalogItem.h"

namespace Tavrinomek::Common {

struct AchievementViewModel {
    std::string Id;
    std::string Name;
    std::string Description;
    std::string ImagePath;
    int Amount = 0;  // how many times the player holds it
};

struct AchievementViewModelMapper {
    static AchievementViewModel Map(const PlayerInventoryItem& item);
};

}  // namespace Tavrinomek::Common
