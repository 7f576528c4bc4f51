#include "repositories/BalanceRepository.h"

#include "base/Singletons.h"
#include "cloud/ClientData.h"
#include "cloud/DominoesCloudServices.h"
#include "cloud/HttpException.h"
#include "core/Collections.h"
#include "core/Log.h"
#include "core/async/Async.h"
#include "repositories/InboxRepository.h"
#include "storage/database/CommonDatabase.h"
#include "storage/mappers/CloudWords.h"
#include "storage/mappers/EntityMappers.h"

namespace Tavrinomek::Common {

namespace {

constexpr TimeSpan LongestLook = TimeSpan::Of(0, 0, 0, 3);  // at the purse after a refusal; the player waits for it

// What a payment may change.
constexpr CloudTopic ChangedByPayments[] = {CloudTopic::Balance, CloudTopic::Inventory, CloudTopic::MiniGames};

// What is being paid for, by the payment's id. Other payments in the cache are of an earlier run, or got no answer.
struct PaymentsInHand {
    std::map<std::string, std::string> WhatById;
};

std::map<std::string, std::string>& InHand() { return Singletons::Get<PaymentsInHand>().WhatById; }

// The cloud may have taken the payment.
bool IsAnswerLost(const std::exception_ptr& failure) {
    try {
        if (failure) std::rethrow_exception(failure);
    } catch (const HttpException& http) {
        return http.IsAnswerLost();
    } catch (...) {
    }
    return false;
}

// The purse may know of it from an earlier try, whose answer got lost.
bool MayBeKnown(const Wish& wish) { return KeptAnswers::About(CloudTopic::Balance).IsToldSince(wish.MadeAt); }

PlayerBalance ReadBalance(CommonDatabase& cache) {
    PlayerBalance balance;
    balance.OwnerId = ClientData::PlayerId();
    auto rows = cache.Balance.SelectOf(balance.OwnerId);
    for (const auto& payment : cache.Payments.Select())
        for (auto& row : rows)
            if (row.PlayerId == payment.PlayerId && row.CurrencyId == payment.CurrencyId)
                row.Amount = std::max<int64_t>(row.Amount - payment.Amount, 0);
    balance.Currencies = MapTo(rows, CurrencyAmountMapper::Map);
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
// better than none. The answers may be the first of a new day, which brings new messages: then both are asked for anew.
Task<GetWalletResponse> BalanceRepository::AskForWallet() {
    co_await SendOwed();
    const auto askedAt = KeptAnswers::Now();
    const auto& inbox = KeptAnswers::About(CloudTopic::Inbox);
    const auto messages =
        inbox.IsUpToDate() ? CompletedTask() : std::make_shared<InboxRepository>(_cloud, _cache)->AskForMessages();
    const auto wallet = _cloud.Wallets->Get();
    co_await messages.Settled();
    const auto response = co_await wallet;
    if (inbox.IsChangedSince(askedAt)) co_return co_await AskForWallet();
    const bool isReadable = messages.IsCompletedSuccessfully() || GetPlayerBalance().Currencies.empty();
    co_return isReadable ? response : GetWalletResponse();
}

PlayerBalance BalanceRepository::GetPlayerBalance() { return ReadBalance(_cache); }

Task<PlayerBalance> BalanceRepository::SpendPlayerBalance(CurrencyId currency, int64_t amount, Wish wish) {
    const std::string currencyId = ToCloudWord(currency).value_or("");
    const auto payment = Pay(wish, {.CurrencyId = currencyId, .Amount = amount, .IsOwed = true},
                             _cloud.Wallets->SpendMoney({{}, currencyId, amount}, wish.Id),
                             [](const GetWalletResponse&) { return MoneyData(); });
    co_await payment.Settled();
    if (IsAnswerLost(payment.Failure())) co_return GetPlayerBalance();
    const bool isPaid = payment.IsCompletedSuccessfully() && payment.Result().IsSuccess();
    const auto look = Refresh();  // the same player may have spent something on another device
    if (isPaid) co_return GetPlayerBalance();
    co_await Timeout(look, LongestLook);
    payment.Result();
    throw std::runtime_error("the cloud refuses the payment");
}

void BalanceRepository::PayAhead(const Wish& wish, PaymentEntry payment) {
    payment.Id = wish.Id;
    payment.PlayerId = ClientData::PlayerId();
    InHand()[payment.Id] = payment.What;
    if (payment.Amount == 0) return;
    if (SaveInTransaction([&] { _cache.Payments.Insert(payment); })) _cache.Balance.NotifyDataSetChanged();
}

bool BalanceRepository::IsBeingPaid(const std::string& what) {
    return std::ranges::any_of(InHand(), [&](const auto& payment) { return payment.second == what; });
}

void BalanceRepository::Begin(const Wish& wish, PaymentEntry payment, Task<> request) {
    for (const auto topic : ChangedByPayments) KeptAnswers::About(topic).ChangeWith(request);
    if (MayBeKnown(wish)) payment.Amount = 0;  // it isn't paid twice
    PayAhead(wish, std::move(payment));
}

// Without `keep` the cloud hasn't done what it was asked for, as far as anybody knows.
void BalanceRepository::End(const Wish& wish, const PaymentEntry& payment, const std::exception_ptr& failure,
                            const std::function<MoneyData()>& keep) {
    InHand().erase(wish.Id);
    for (const auto topic : ChangedByPayments) KeptAnswers::About(topic).Change();
    const bool isStillOwed = payment.IsOwed && IsAnswerLost(failure);
    if (isStillOwed) return SettleLater().Forget();

    const bool isNews = keep && !MayBeKnown(wish);
    const auto add = [this](const std::string& currencyId, int64_t amount) {
        _cache.UpdateAddPlayerBalance(ClientData::PlayerId(), currencyId, amount);
    };
    const auto save = [&] {
        _cache.Payments.DeleteOf(wish.Id);
        const MoneyData won = keep ? keep() : MoneyData();
        if (!isNews) return;
        add(payment.CurrencyId, -payment.Amount);
        add(won.currencyId, won.amount);
    };
    if (SaveInTransaction(save)) _cache.Balance.NotifyDataSetChanged();
    if (!isNews) RefreshPlayerBalance();
}

std::vector<PaymentEntry> BalanceRepository::FindOwed() const {
    return Filter(_cache.Payments.Select(), [](const PaymentEntry& payment) {
        return payment.IsOwed && payment.PlayerId == ClientData::PlayerId() && !InHand().contains(payment.Id);
    });
}

// Fails when the cloud still can't be reached. Until it has taken them nobody can read what it says of the wallet, and
// after that its wallet knows of them.
Task<> BalanceRepository::SendOwed() {
    for (const auto& payment : FindOwed()) {
        const auto request =
            payment.PrizeId.empty()
                ? WithoutResult(_cloud.Wallets->SpendMoney({{}, payment.CurrencyId, payment.Amount}, payment.Id))
                : WithoutResult(_cloud.MiniGames->Play({{}, payment.What, payment.PrizeId}, payment.Id));
        co_await request.Settled();
        if (IsAnswerLost(request.Failure())) request.Result();
        if (request.IsFaulted()) Log::Warning(request.Failure());  // the purse was empty after all
        _cache.UpdatePaymentIsTaken(payment.Id);
    }
}

Task<> BalanceRepository::SettleLater() {
    constexpr double pause = 5;
    while (!FindOwed().empty()) {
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
    for (const auto& payment : _cache.Payments.Select()) {
        const bool isKnown = !payment.IsOwed && !InHand().contains(payment.Id);
        if (isKnown && payment.PlayerId == ClientData::PlayerId()) _cache.Payments.DeleteOf(payment.Id);
    }
}

}  // namespace Tavrinomek::Common
