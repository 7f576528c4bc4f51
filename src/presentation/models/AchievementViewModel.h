// A badge that a player has earned, and how often.
#pragma once

#include <string>

namespace Tavrinomek::Common {

struct AchievementViewModel {
    std::string Id;
    std::string Name;
    std::string Description;
    std::string ImagePath;
    int Amount = 0;
};

}  // namespace Tavrinomek::Common
