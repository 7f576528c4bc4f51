#include "game/records/ScoreMultiplierRoulette.h"

namespace Tavrinomek::Common {

SpinScoreMultiplierRoulettePrize SpinScoreMultiplierRoulettePrize::None() {
    auto none = MakeNone<SpinScoreMultiplierRoulettePrize>();
    none.Id = -1;
    none.Multiplier = -1;
    return none;
}

}  // namespace Tavrinomek::Common
