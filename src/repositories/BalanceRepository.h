// The player's purse, the same on every screen: what the cloud has told of the wallet, with two differences. What
// unread messages bring comes when the player reads them. And what the player pays has left with the request already,
// so that nobody can spend it twice; the answer books it, and a refusal brings it back.
#pragma once

#include <functional>

#include "base/Task.h"
#include "base/flow/Source.h"
#include "cloud/CloudRecords.h"
#include "cloud/Wish.h"
#include "game/records/Options.h"
#include "game/records/PlayerBalance.h"
#include "repositories/CachedRepository.h"
#include "storage/database/Entries.h"

namespace Tavrinomek::Common {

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
    // is paid all the same: the payment is sent until the cloud has taken it. Should the player close the program
    // while this runs, they have got nothing, and what they may have paid counts the next time.
    virtual Task<PlayerBalance> SpendPlayerBalance(CurrencyId currency, int64_t amount, Wish wish) = 0;

    // Comes with a refresh, with a payment and with its answer, not with a plain read.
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

    // Pays for what the request asks for. When the cloud has done it, `keep` saves what else the answer tells, and says
    // what was won. A payment that is owed and gets no answer is sent until it gets one, also after the next start.
    template <class Answer, class Keep>
    Task<Answer> Pay(Wish wish, PaymentEntry payment, Task<Answer> request, Keep keep) {
        Begin(wish, payment, WithoutResult(request));
        co_await request.Settled();
        std::function<MoneyData()> keepAnswer;
        if (request.IsCompletedSuccessfully() && request.Result().IsSuccess())
            keepAnswer = [&] { return keep(request.Result()); };
        End(wish, payment, request.Failure(), keepAnswer);
        co_return co_await request;
    }

    // Pays for what will be asked for later with the same wish.
    void PayAhead(const Wish& wish, PaymentEntry payment);

    // Whether the player is paying for this offer or this mini game right now.
    static bool IsBeingPaid(const std::string& what);

private:
    void Begin(const Wish& wish, PaymentEntry payment, Task<> request);
    Task<> FindOutWhoPays(std::string paymentId);
    void End(const Wish& wish, const PaymentEntry& payment, const std::exception_ptr& failure,
             const std::function<MoneyData()>& keep);
    void Keep(const Wish& wish, PaymentEntry payment) const;
    void Release(const std::string& paymentId) const;

    std::vector<PaymentEntry> FindIdle() const;  // of this player; nobody waits for their answers
    std::vector<PaymentEntry> FindOwed() const;
    Task<bool> SendOwed();
    Task<> SendOwedLater();

    Task<FirebaseFunctionResult<WalletData>> AskForWallet();
    Task<bool> Refresh();
    void SavePlayerCurrencies(const WalletData& data) const;

    const Flow<PlayerBalance> _onPlayerBalanceChanged;
};

}  // namespace Tavrinomek::Common
