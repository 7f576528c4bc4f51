// The prizes of a mini game that are paid in chips, from the smallest to the greatest.
#pragma once

#include "core/Collections.h"
#include "game/records/MiniGame.h"

namespace Tavrinomek::Common {

inline std::vector<MiniGamePrize> ChipsPrizes(const MiniGame& game) {
    auto prizes = Filter(game.Prizes, [](const MiniGamePrize& prize) { return prize.Currency == CurrencyId::Chips; });
    std::ranges::stable_sort(prizes, {}, &MiniGamePrize::Amount);
    return prizes;
}

}  // namespace Tavrinomek::Common
