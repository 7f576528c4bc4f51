// The roulette before an online game, which multiplies the score of a win.
#pragma once

#include <vector>

#include "game/Nullable.h"

namespace Tavrinomek::Common {

// One sector of the wheel.
struct SpinScoreMultiplierRoulettePrize : Nullable {
    int Id = 0;
    float Multiplier = 0;
    bool IsBigWin = false;  // how it is shown

    static SpinScoreMultiplierRoulettePrize None();
};

enum class SpinType { None = 0, Free = 1, Paid = 2, Ad = 3 };

struct SpinMultiplierRouletteResult : Nullable {
    bool IsSuccess = false;
    SpinScoreMultiplierRoulettePrize Prize = SpinScoreMultiplierRoulettePrize::None();
    std::vector<SpinScoreMultiplierRoulettePrize> NextSpinPrizes;
    SpinType NextSpinType = SpinType::None;

    static SpinMultiplierRouletteResult None() { return MakeNone<SpinMultiplierRouletteResult>(); }
};

}  // namespace Tavrinomek::Common
