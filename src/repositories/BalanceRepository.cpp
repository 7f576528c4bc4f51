#include "repositories/BalanceRepository.h"

#include "cloud/ClientData.h"
#include "cloud/DominoesCloudServices.h"
#include "cloud/HttpException.h"
#include "core/Collections.h"
#include "core/Log.h"
#include "core/async/Async.h"
#include "repositories/InboxRepository.h"
#include "repositories/UnansweredPayments.h"
#include "storage/database/CommonDatabase.h"
#include "storage/mappers/CloudWords.h"
#include "storage/mappers/EntityMappers.h"

namespace Tavrinomek::Common {

namespace {

constexpr TimeSpan LongestPayment = TimeSpan::Of(0, 0, 0, 12);  // the player waits for it
constexpr TimeSpan LongestLook = TimeSpan::Of(0, 0, 0, 3);      // at the purse after it

bool AreMessagesKnown() { return KeptAnswers::About(CloudTopic::Inbox).IsUpToDate(); }

// The cloud may have taken the payment.
bool IsAnswerLost(const Task<GetWalletResponse>& payment) {
    if (!payment.IsCompleted()) return true;
    try {
        payment.Result();
    } catch (const HttpException& failure) {
        return failure.IsAnswerLost();
    } catch (...) {
    }
    return false;
}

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

// Whether the cloud has told it.
Task<bool> BalanceRepository::Refresh() {
    try {
        const bool isTold = co_await Renew(
            CloudTopic::Balance, "", [this] { return AskForWallet(); },
            [this](const WalletData& data) { SavePlayerCurrencies(data); });
        if (isTold) _cache.Balance.NotifyDataSetChanged();
        co_return isTold;
    } catch (const std::exception& failure) {
        Log::Warning(failure);
        co_return false;
    }
}

Task<PlayerBalance> BalanceRepository::GetPlayerBalance(LoadingMode loadingMode) {
    co_return co_await ReadCached(
        loadingMode, CloudTopic::Balance, "", [this] { return AskForWallet(); },
        [this](const WalletData& data) { SavePlayerCurrencies(data); }, [this] { return GetPlayerBalance(); });
}

// A wallet can be read only by somebody who knows the messages, too. Without them it may be too high, which is still
// better than none. Its answer may be the first of a new day: then there are new ones, and both are asked for once
// more.
Task<GetWalletResponse> BalanceRepository::AskForWallet() {
    co_await UnansweredPayments::Instance().Send(_cloud);
    const bool wereKnown = AreMessagesKnown();
    const auto messages =
        wereKnown ? CompletedTask() : std::make_shared<InboxRepository>(_cloud, _cache)->AskForMessages();
    const auto wallet = _cloud.Wallets->Get();
    co_await messages.Settled();
    const auto response = co_await wallet;
    if (wereKnown && !AreMessagesKnown()) co_return co_await AskForWallet();
    const bool isReadable = messages.IsCompletedSuccessfully() || GetPlayerBalance().Currencies.empty();
    co_return isReadable ? response : GetWalletResponse();
}

PlayerBalance BalanceRepository::GetPlayerBalance() { return ReadBalance(_cache); }

Task<PlayerBalance> BalanceRepository::SpendPlayerBalance(CurrencyId currency, int64_t amount, Wish wish) {
    auto& kept = KeptAnswers::About(CloudTopic::Balance);
    const SpendMoneyForm form{{}, ToCloudWord(currency).value_or(""), amount};
    AddToPurse(form.currencyId, -amount, wish.MadeAt);
    const auto sentAt = KeptAnswers::Now();
    const auto payment = _cloud.Wallets->SpendMoney(form, wish.Id);
    co_await Timeout(payment, LongestPayment);
    const bool isNewerKnown = kept.IsToldSince(sentAt) || kept.IsChangedSince(sentAt);
    kept.Change();
    if (IsAnswerLost(payment)) {
        UnansweredPayments::Instance().Add(form, wish.Id);
        SettleLater().Forget();
        co_return GetPlayerBalance();
    }
    const bool isPaid = payment.IsCompletedSuccessfully() && payment.Result().IsSuccess();
    if (!isPaid) AddToPurse(form.currencyId, amount, sentAt);
    const bool tellsAll = isPaid && !isNewerKnown && AreMessagesKnown();
    const auto refresh = tellsAll ? TaskFromResult(false) : Refresh();
    co_await Timeout(refresh, LongestLook);
    if (!payment.Result().IsSuccess()) throw std::runtime_error("the cloud refuses the payment");
    const bool isReadable = AreMessagesKnown() || GetPlayerBalance().Currencies.empty();
    if (!GetResult(refresh, false) && isReadable) SaveAndTell(*payment.Result().result);
    co_return GetPlayerBalance();
}

Task<> BalanceRepository::SettleLater() {
    constexpr double pause = 5;
    while (!UnansweredPayments::Instance().IsEmpty()) {
        co_await Delay(pause);
        co_await Refresh();
    }
}

void BalanceRepository::SavePlayerCurrencies(const WalletData& data) const {
    for (const auto& money : *data.wallet) {
        const int64_t given = money.amount - InboxRepository::CountUnreadPrizes(money.currencyId);
        _cache.Currency.InsertOrIgnore({money.currencyId});
        _cache.Balance.Insert({ClientData::PlayerId(), money.currencyId, std::max<int64_t>(given, 0)});
    }
}

void BalanceRepository::SaveAndTell(const WalletData& data) const {
    KeptAnswers::About(CloudTopic::Balance).OnTold();
    if (SaveInTransaction([&] { SavePlayerCurrencies(data); })) _cache.Balance.NotifyDataSetChanged();
}

}  // namespace Tavrinomek::Common
