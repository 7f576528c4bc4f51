// The wheel that multiplies the score of the next game: its sectors, clockwise.
#pragma once

#include <vector>

#include "core/Collections.h"
#include "core/text/Localization.h"
#include "game/records/ScoreMultiplierRoulette.h"

namespace Tavrinomek::Common {

struct RoulettePrizeViewModel {
    int Id = 0;
    float Multiplier = 0;
    bool IsBigWin = false;
    bool IsActive = false;  // won by the last spin

    std::string Text() const { return ToReadableFactor(Multiplier); }
};

struct RoulettePrizeViewModelMapper {
    static RoulettePrizeViewModel Map(const SpinScoreMultiplierRoulettePrize& prize, int activePrizeId) {
        return {prize.Id, prize.Multiplier, prize.IsBigWin, prize.Id == activePrizeId};
    }
    static std::vector<RoulettePrizeViewModel> Map(const std::vector<SpinScoreMultiplierRoulettePrize>& prizes,
                                                   int activePrizeId) {
        return MapTo(prizes, [&](const SpinScoreMultiplierRoulettePrize& prize) { return Map(prize, activePrizeId); });
    }
};

}  // namespace Tavrinomek::Common
