#include "game/records/MiniGame.h"

#include "core/time/CloudClock.h"

namespace Tavrinomek::Common {

bool MiniGame::IsAvailableToPlay() const { return CloudClock::Now() > AvailableAt; }

std::optional<MiniGamePrize> MiniGame::GetMaxPrize(CurrencyId currency) const {
    const MiniGamePrize* best = nullptr;
    for (const auto& prize : Prizes)
        if (prize.Currency == currency && (!best || prize.Amount > best->Amount)) best = &prize;
    if (!best) return std::nullopt;
    return *best;
}

}  // namespace Tavrinomek::Common
