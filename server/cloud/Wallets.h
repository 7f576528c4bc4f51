// The money of the players. Every change is booked, so that a balance can always be explained.
#pragma once

#include "cloud/CloudForms.h"
#include "server/cloud/CloudRequest.h"

namespace Tavrinomek::Common {

class Wallets {
public:
    static constexpr const char* Chips = "chips";
    static constexpr const char* Tickets = "tickets";

    explicit Wallets(CloudDatabase& database) : _database(database) {}

    void Open(const UserRow& user, int64_t chips, int64_t tickets);

    WalletData Get(const Caller& caller) const;
    WalletData SpendMoney(const Caller& caller, const SpendMoneyForm& form);

    // Refuses a currency that the player never had, and to take more than there is.
    void Pay(const Caller& caller, const std::string& currencyId, int64_t amount, const std::string& reason);

    // Cuts off what goes beyond the most that a wallet holds, and gives what it has really added.
    int64_t Earn(const Caller& caller, const std::string& currencyId, int64_t amount, const std::string& reason);

private:
    int64_t AmountOf(const std::string& userId, const std::string& currencyId) const;
    void Book(const BookingRow& booking);
    bool AddToLastHour(const BookingRow& booking);  // to the one of the same reason; false where there is none
    void SumUpBefore(const BookingRow& booking);    // the old ones of the same reason

    CloudDatabase& _database;
};

}  // namespace Tavrinomek::Common
