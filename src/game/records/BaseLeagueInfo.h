// Which league somebody plays in.
#pragma once

#include <string>

#include "game/Nullable.h"

namespace Tavrinomek::Common {

enum class DivisionType { Undefined = 0, Gold = 1, Emerald = 2, Amethyst = 3, Ruby = 4, Sapphire = 5 };

struct BaseLeagueInfo : Nullable {
    std::string Id;
    int Index = 0;  // counts through the tiers and divisions
    int Tier = 0;
    DivisionType Division = DivisionType::Undefined;

    static BaseLeagueInfo None() { return MakeNone<BaseLeagueInfo>(); }
};

}  // namespace Tavrinomek::Common
