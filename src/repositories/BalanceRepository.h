// What the player has in his wallet.
#pragma once

#include "base/Task.h"
#include "base/flow/Source.h"
#include "game/records/Options.h"
#include "game/records/PlayerBalance.h"

namespace Tavrinomek::Common {

class IBalanceRepository {
public:
    virtual ~IBalanceRepository() = default;

    // Asks the server in the background; OnPlayerBalanceChanged tells what came of it.
    virtual void RefreshPlayerBalance() = 0;

    virtual Task<PlayerBalance> GetPlayerBalance(LoadingMode loadingMode) = 0;
    virtual PlayerBalance GetPlayerBalance() = 0;  // as this device knows it

    // The balance afterwards; fails when the server refuses.
    virtual Task<PlayerBalance> SpendPlayerBalance(CurrencyId currency, int64_t amount) = 0;

    // Comes with a refresh, a purchase and a mini game, not with a plain read.
    virtual const ISource<PlayerBalance>& OnPlayerBalanceChanged() const = 0;
};

}  // namespace Tavrinomek::Common
