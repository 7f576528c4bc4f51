// The player's purse, the same on every screen. What unread messages bring is in the cloud's wallet already, but the
// player sees it arrive when they read them.
#pragma once

#include "base/Task.h"
#include "base/flow/Source.h"
#include "cloud/Wish.h"
#include "game/records/Options.h"
#include "game/records/PlayerBalance.h"
#include "repositories/CachedRepository.h"

namespace Tavrinomek::Common {

struct WalletData;
template <class Result>
struct FirebaseFunctionResult;

class IBalanceRepository {
public:
    virtual ~IBalanceRepository() = default;

    // Asks the server in the background; OnPlayerBalanceChanged tells what came of it.
    virtual void RefreshPlayerBalance() = 0;

    virtual Task<PlayerBalance> GetPlayerBalance(LoadingMode loadingMode) = 0;
    virtual PlayerBalance GetPlayerBalance() = 0;  // as this device knows it

    // The balance afterwards; fails when the server refuses. The same wish is paid for once. When no answer comes, it
    // is paid all the same: the payment is sent until the cloud has taken it.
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
    Task<FirebaseFunctionResult<WalletData>> AskForWallet();
    Task<bool> Refresh();
    Task<> SettleLater();
    void SavePlayerCurrencies(const WalletData& data) const;
    void SaveAndTell(const WalletData& data) const;

    const Flow<PlayerBalance> _onPlayerBalanceChanged;
};

}  // namespace Tavrinomek::Common
