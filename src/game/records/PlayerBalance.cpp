#include "game/records/PlayerBalance.h"

namespace Tavrinomek::Common {

int64_t PlayerBalance::GetCurrencyAmount(CurrencyId currency) const {
    for (const auto& amount : Currencies)
        if (amount.Id == currency) return amount.Amount;
    return 0;
}

}  // namespace Tavrinomek::Common
