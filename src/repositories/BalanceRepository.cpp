#include "repositories/BalanceRepository.h"

#include "cloud/ClientData.h"
#include "cloud/DominoesCloudServices.h"
#include "core/Collections.h"
#include "core/Log.h"
#include "storage/database/CommonDatabase.h"
#include "storage/mappers/CloudWords.h"
#include "storage/mappers/EntityMappers.h"

namespace Tavrinomek::Common {

namespace {

PlayerBalance ReadBalance(CommonDatabase& cache) {
    PlayerBalance balance;
    balance.OwnerId = ClientData::PlayerId();
    balance.Currencies = MapTo(cache.Balance.SelectOf(balance.OwnerId), CurrencyAmountMapper::Map);
    return balance;
}

}  // namespace

BalanceRepository::BalanceRepository()
    : BalanceRepository(DominoesCloudServices::Instance(), CommonDatabase::Instance()) {}

BalanceRepository::BalanceRepository(DominoesCloudServices& cloud, CommonDatabase& cache)
    : CachedRepository(cloud, cache),
      _onPlayerBalanceChanged(cache.Balance.OnDataChanged().Map([&cache] { return ReadBalance(cache); })) {}

void BalanceRepository::RefreshPlayerBalance() { Refresh().Forget(); }

Task<> BalanceRepository::Refresh() {
    try {
        const bool isTold = co_await Renew(
            CloudTopic::Balance, "", [this] { return _cloud.Wallets->Get(); },
            [this](const WalletData& data) { SavePlayerCurrencies(data); });
        if (isTold) _cache.Balance.NotifyDataSetChanged();
    } catch (const std::exception& failure) {
        Log::Warning(failure);
    }
}

Task<PlayerBalance> BalanceRepository::GetPlayerBalance(LoadingMode loadingMode) {
    co_return co_await ReadCached(
        loadingMode, CloudTopic::Balance, "", [this] { return _cloud.Wallets->Get(); },
        [this](const WalletData& data) { SavePlayerCurrencies(data); }, [this] { return GetPlayerBalance(); });
}

PlayerBalance BalanceRepository::GetPlayerBalance() { return ReadBalance(_cache); }

Task<PlayerBalance> BalanceRepository::SpendPlayerBalance(CurrencyId currency, int64_t amount, Wish wish) {
    auto& kept = KeptAnswers::About(CloudTopic::Balance);
    const auto payment = _cloud.Wallets->SpendMoney({{}, ToCloudWord(currency).value_or(""), amount}, wish.Id);
    co_await payment.Settled();
    kept.Change();
    const bool isNewerKnown = kept.IsToldSince(wish.MadeAt);
    if (isNewerKnown || !payment.IsCompletedSuccessfully()) RefreshPlayerBalance();  // perhaps only the answer got lost
    const auto& response = payment.Result();
    if (!response.IsSuccess()) throw std::runtime_error("the cloud refuses the payment");
    if (!isNewerKnown) SaveAndTell(*response.result);
    co_return GetPlayerBalance();
}

void BalanceRepository::SavePlayerCurrencies(const WalletData& data) const {
    for (const auto& money : *data.wallet) {
        _cache.Currency.InsertOrIgnore({money.currencyId});
        _cache.Balance.Insert({ClientData::PlayerId(), money.currencyId, money.amount});
    }
}

void BalanceRepository::SaveAndTell(const WalletData& data) const {
    if (SaveInTransaction([&] { SavePlayerCurrencies(data); })) _cache.Balance.NotifyDataSetChanged();
}

}  // namespace Tavrinomek::Common
