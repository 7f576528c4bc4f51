// What the player has in their wallet.
#pragma once

#include "base/Task.h"
#include "base/flow/Source.h"
#include "cloud/Wish.h"
#include "game/records/Options.h"
#include "game/records/PlayerBalance.h"
#include "repositories/CachedRepository.h"

namespace Tavrinomek::Common {

struct WalletData;

class IBalanceRepository {
public:
    virtual ~IBalanceRepository() = default;

    // Asks the server in the background; OnPlayerBalanceChanged tells what came of it.
    virtual void RefreshPlayerBalance() = 0;

    virtual Task<PlayerBalance> GetPlayerBalance(LoadingMode loadingMode) = 0;
    virtual PlayerBalance GetPlayerBalance() = 0;  // as this device knows it

    // The balance afterwards; fails when the server refuses. The same wish is paid for once.
    virtual Task<PlayerBalance> SpendPlayerBalance(CurrencyId currency, int64_t amount, Wish wish) = 0;

    // Comes with a refresh, a purchase and a mini game, not with a plain read.
    virtual const ISource<PlayerBalance>& OnPlayerBalanceChanged() const = 0;
};

class BalanceRepository : public IBalanceRepository,
                          public CachedRepository,
                          public std::enable_shared_from_this<BalanceRepository> {
public:
    BalanceRepository();
    BalanceRepository(DominoesCloudServices& cloud, CommonDatabase& cache);

    void RefreshPlayerBalance() override;
    Task<PlayerBalance> GetPlayerBalance(LoadingMode loadingMode) override;
    PlayerBalance GetPlayerBalance() override;
    Task<PlayerBalance> SpendPlayerBalance(CurrencyId currency, int64_t amount, Wish wish) override;
    const ISource<PlayerBalance>& OnPlayerBalanceChanged() const override { return _onPlayerBalanceChanged; }

private:
    Task<> Refresh();
    void SavePlayerCurrencies(const WalletData& data) const;
    void SaveAndTell(const WalletData& data) const;

    const Flow<PlayerBalance> _onPlayerBalanceChanged;
};

}  // namespace Tavrinomek::Common
