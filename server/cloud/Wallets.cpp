#include "server/cloud/Wallets.h"

#include "core/Collections.h"
#include "server/Limits.h"

namespace Tavrinomek::Common {

namespace {

constexpr const char* SpentInTheGame = "spent in the game";

}  // namespace

void Wallets::Open(const UserRow& user, int64_t chips, int64_t tickets) {
    for (const auto& [currency, amount] : {std::pair(Chips, chips), std::pair(Tickets, tickets)}) {
        _database.Balances.Insert({user.UserId, currency, 0});
        Book({user.UserId, currency, amount, "welcome", user.CreatedAt});
    }
}

WalletData Wallets::Get(const Caller& caller) const {
    return {MapTo(_database.Balances.SelectOf(caller.User.UserId),
                  [](const BalanceRow& balance) { return MoneyData{balance.CurrencyId, balance.Amount}; })};
}

WalletData Wallets::SpendMoney(const Caller& caller, const SpendMoneyForm& form) {
    if (!form.amount) throw Refusal();
    if (_database.Note(caller.Request())) Pay(caller, form.currencyId, *form.amount, SpentInTheGame);
    return Get(caller);
}

void Wallets::Pay(const Caller& caller, const std::string& currencyId, int64_t amount, const std::string& reason) {
    const bool isAffordable = amount >= 0 && amount <= AmountOf(caller.User.UserId, currencyId);
    if (!isAffordable) throw Refusal();
    Book({caller.User.UserId, currencyId, -amount, reason, caller.Now});
}

int64_t Wallets::Earn(const Caller& caller, const std::string& currencyId, int64_t amount, const std::string& reason) {
    _database.Balances.InsertOrIgnore({caller.User.UserId, currencyId, 0});
    const int64_t earned = std::min(amount, AccountLimits::OfACurrency - AmountOf(caller.User.UserId, currencyId));
    Book({caller.User.UserId, currencyId, earned, reason, caller.Now});
    return earned;
}

int64_t Wallets::AmountOf(const std::string& userId, const std::string& currencyId) const {
    std::optional<int64_t> amount;
    _database.Select("SELECT AMOUNT FROM BALANCES WHERE USER_ID = ? AND CURRENCY_ID = ?", {userId, currencyId},
                     [&](const SqlRow& row) { amount = row.GetInteger(0); });
    if (!amount) throw Refusal();
    return *amount;
}

void Wallets::Book(const BookingRow& booking) {
    if (booking.Amount == 0) return;
    SumUpBefore(booking);
    // Of this there may be thousands; of a prize it matters when exactly it was won.
    const bool isAdded = booking.Reason == SpentInTheGame && AddToLastHour(booking);
    if (!isAdded) _database.Bookings.Insert(booking);
    _database.Execute("UPDATE BALANCES SET AMOUNT = AMOUNT + ? WHERE USER_ID = ? AND CURRENCY_ID = ?",
                      {booking.Amount, booking.UserId, booking.CurrencyId});
}

bool Wallets::AddToLastHour(const BookingRow& booking) {
    constexpr int64_t hour = 3600;
    bool isAdded = false;
    _database.Select(
        "UPDATE BOOKINGS SET AMOUNT = AMOUNT + ? WHERE ROWID = (SELECT ROWID FROM BOOKINGS WHERE USER_ID = ? AND "
        "REASON = ? AND BOOKED_AT BETWEEN ? AND ? AND CURRENCY_ID = ? LIMIT 1) RETURNING 1",
        {booking.Amount, booking.UserId, booking.Reason, booking.BookedAt - hour + 1, booking.BookedAt,
         booking.CurrencyId},
        [&](const SqlRow&) { isAdded = true; });
    return isAdded;
}

void Wallets::SumUpBefore(const BookingRow& booking) {
    const std::string earlier = "FROM BOOKINGS WHERE USER_ID = ? AND REASON = ? AND BOOKED_AT < ? AND CURRENCY_ID = ?";
    const SqlValues values{booking.UserId, booking.Reason, booking.BookedAt - AccountLimits::SecondsOfBookings,
                           booking.CurrencyId};
    BookingRow sum = booking;
    int64_t count = 0;
    _database.Select("SELECT COUNT(*), SUM(AMOUNT), MIN(BOOKED_AT) " + earlier, values, [&](const SqlRow& row) {
        count = row.GetInteger(0);
        sum.Amount = row.GetInteger(1);
        sum.BookedAt = row.GetInteger(2);
    });
    if (count < 2) return;
    _database.Execute("DELETE " + earlier, values);
    _database.Bookings.Insert(sum);
}

}  // namespace Tavrinomek::Common
