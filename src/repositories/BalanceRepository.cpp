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

constexpr int32_t MostTries = 100;  // to pay what is owed; the cloud doesn't remember for ever what it has taken
constexpr TimeSpan LongestLook = TimeSpan::Of(0, 0, 0, 3);  // at the purse after a refusal; the player waits for it

// What a payment may change.
constexpr CloudTopic ChangedByPayments[] = {CloudTopic::Balance, CloudTopic::Inventory, CloudTopic::MiniGames};

// What is being paid for, by the payment's id. Other payments in the cache are of an earlier run, or got no answer.
struct PaymentsInHand {
    std::map<std::string, std::string> WhatById;
    bool AreOwedOnesSentLater = false;
};

std::map<std::string, std::string>& InHand() { return Singletons::Get<PaymentsInHand>().WhatById; }

// The cloud may have taken the payment. An answer that nobody can read is none.
bool IsAnswerLost(const std::exception_ptr& failure) {
    try {
        if (failure) std::rethrow_exception(failure);
    } catch (const HttpException& http) {
        return http.IsAnswerLost();
    } catch (...) {
        return true;
    }
    return false;
}

// The player got nothing for it, and yet the cloud may have taken it: the game was closed before the answer, or a
// network in between has answered. So it is the same wish when they spend something again.
bool IsSpentForNothing(const PaymentEntry& payment) { return !payment.IsOwed && payment.What.empty(); }

// The purse may know of it from an earlier try, whose answer got lost.
bool MayBeKnown(const Wish& wish) { return KeptAnswers::About(CloudTopic::Balance).IsToldSince(wish.MadeAt); }

void Change(CommonDatabase& cache, const std::string& paymentId, const std::function<void(PaymentEntry&)>& change) {
    auto payment = cache.Payments.Find(paymentId);
    if (!payment) return;
    change(*payment);
    cache.Payments.Insert(*payment);
}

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
// better than none. The answers may be the first of a new day, which brings new messages, or the cloud may know the
// player by another id, who owes other payments: then both are asked for anew.
Task<GetWalletResponse> BalanceRepository::AskForWallet() {
    if (!co_await SendOwed()) co_return GetWalletResponse();
    const auto askedAt = KeptAnswers::Now();
    const std::string playerId = ClientData::PlayerId();
    const auto& inbox = KeptAnswers::About(CloudTopic::Inbox);
    const auto messages =
        inbox.IsUpToDate() ? CompletedTask() : std::make_shared<InboxRepository>(_cloud, _cache)->AskForMessages();
    const auto wallet = _cloud.Wallets->Get();
    co_await messages.Settled();
    const auto response = co_await wallet;
    const bool isSamePlayer = ClientData::PlayerId() == playerId;
    if (!isSamePlayer || inbox.IsChangedSince(askedAt)) co_return co_await AskForWallet();
    const bool isReadable = messages.IsCompletedSuccessfully() || GetPlayerBalance().Currencies.empty();
    co_return isReadable ? response : GetWalletResponse();
}

PlayerBalance BalanceRepository::GetPlayerBalance() { return ReadBalance(_cache); }

Task<PlayerBalance> BalanceRepository::SpendPlayerBalance(CurrencyId currency, int64_t amount, Wish wish) {
    const std::string currencyId = ToCloudWord(currency).value_or("");
    const bool isPlayerKnown = _cloud.Client->Authorize().IsCompletedSuccessfully();
    for (const auto& earlier : FindIdle())
        if (isPlayerKnown && IsSpentForNothing(earlier) && earlier.CurrencyId == currencyId) wish = {earlier.Id, 0};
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
    InHand()[wish.Id] = payment.What;
    if (payment.Amount == 0) return;
    if (SaveInTransaction([&] { Keep(wish, std::move(payment)); })) _cache.Balance.NotifyDataSetChanged();
}

void BalanceRepository::Keep(const Wish& wish, PaymentEntry payment) const {
    payment.Id = wish.Id;
    payment.PlayerId = ClientData::PlayerId();
    _cache.Payments.Insert(payment);
}

bool BalanceRepository::IsBeingPaid(const std::string& what) {
    return std::ranges::any_of(InHand(), [&](const auto& payment) { return payment.second == what; });
}

void BalanceRepository::Begin(const Wish& wish, PaymentEntry payment, Task<> request) {
    for (const auto topic : ChangedByPayments) KeptAnswers::About(topic).ChangeWith(request);
    if (MayBeKnown(wish)) payment.Amount = 0;             // it isn't paid twice
    if (payment.PrizeId.empty()) payment.IsOwed = false;  // nothing is owed before the player gets something
    PayAhead(wish, std::move(payment));
    FindOutWhoPays(wish.Id).Forget();
}

// At the first start with another server the player is known there only when they have signed in.
Task<> BalanceRepository::FindOutWhoPays(std::string paymentId) {
    co_await _cloud.Client->Authorize().Settled();
    Change(_cache, paymentId, [](PaymentEntry& payment) { payment.PlayerId = ClientData::PlayerId(); });
}

// Without `keep` the cloud hasn't done what it was asked for, as far as anybody knows.
void BalanceRepository::End(const Wish& wish, const PaymentEntry& payment, const std::exception_ptr& failure,
                            const std::function<MoneyData()>& keep) {
    InHand().erase(wish.Id);
    for (const auto topic : ChangedByPayments) KeptAnswers::About(topic).Change();
    const bool isNews = keep && !MayBeKnown(wish);
    const bool isHad = !payment.PrizeId.empty() || IsAnswerLost(failure);
    const auto add = [this](const std::string& currencyId, int64_t amount) {
        _cache.UpdateAddPlayerBalance(ClientData::PlayerId(), currencyId, amount);
    };
    const auto save = [&] {
        if (!keep) return payment.IsOwed && isHad ? Keep(wish, payment) : Release(wish.Id);
        _cache.Payments.DeleteOf(wish.Id);
        const MoneyData won = keep();
        if (!isNews) return;
        add(payment.CurrencyId, -payment.Amount);
        add(won.currencyId, won.amount);
    };
    if (SaveInTransaction(save)) _cache.Balance.NotifyDataSetChanged();
    if (!isNews) RefreshPlayerBalance();
}

void BalanceRepository::Release(const std::string& paymentId) const {
    const auto payment = _cache.Payments.Find(paymentId);
    if (payment && IsSpentForNothing(*payment))
        Change(_cache, paymentId, [](PaymentEntry& spent) { spent.Amount = 0; });
    else
        _cache.Payments.DeleteOf(paymentId);
}

std::vector<PaymentEntry> BalanceRepository::FindIdle() const {
    return Filter(_cache.Payments.Select(), [](const PaymentEntry& payment) {
        return payment.PlayerId == ClientData::PlayerId() && !InHand().contains(payment.Id);
    });
}

std::vector<PaymentEntry> BalanceRepository::FindOwed() const { return Filter(FindIdle(), &PaymentEntry::IsOwed); }

// Whether the cloud has answered all of them, or never will; until then nobody can tell what its wallet knows of. A
// network in between may answer everything by itself, so that counts only if the cloud is heard before and afterwards.
Task<bool> BalanceRepository::SendOwed() {
    if (!FindOwed().empty()) SendOwedLater().Forget();
    co_await _cloud.Client->Authorize();  // before that nobody knows who plays here
    if (FindOwed().empty()) co_return true;
    if (!(co_await _cloud.Wallets->Get()).IsSuccess()) co_return false;
    for (const auto& payment : FindOwed()) {
        const auto request =
            payment.PrizeId.empty()
                ? WithoutResult(_cloud.Wallets->SpendMoney({{}, payment.CurrencyId, payment.Amount}, payment.Id))
                : WithoutResult(_cloud.MiniGames->Play({{}, payment.What, payment.PrizeId}, payment.Id));
        co_await request.Settled();
        if (request.IsFaulted()) Log::Warning(request.Failure());
        const bool isLost = IsAnswerLost(request.Failure()) && payment.Tries < MostTries;
        if (!isLost) continue;
        Change(_cache, payment.Id, [](PaymentEntry& lost) { ++lost.Tries; });  // which puts it behind the others
        co_return false;
    }
    co_return true;
}

// In case that nobody else asks for the purse.
Task<> BalanceRepository::SendOwedLater() {
    constexpr double pause = 5;
    auto& payments = Singletons::Get<PaymentsInHand>();
    if (std::exchange(payments.AreOwedOnesSentLater, true)) co_return;
    for (co_await Delay(pause); !FindOwed().empty(); co_await Delay(pause)) co_await Refresh();
    payments.AreOwedOnesSentLater = false;
}

void BalanceRepository::SavePlayerCurrencies(const WalletData& data) const {
    for (const auto& money : *data.wallet) {
        const int64_t given = money.amount - InboxRepository::CountUnreadPrizes(money.currencyId);
        _cache.Currency.InsertOrIgnore({money.currencyId});
        _cache.Balance.Insert({ClientData::PlayerId(), money.currencyId, std::max<int64_t>(given, 0)});
    }
    for (const auto& payment : FindIdle()) Release(payment.Id);
}

}  // namespace Tavrinomek::Common
