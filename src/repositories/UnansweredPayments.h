// Payments whose answers got lost. The cloud may not have heard of them, but the player already has what they are for;
// so they are sent until it has taken them. They last as long as the game runs.
#pragma once

#include <vector>

#include "base/Task.h"
#include "cloud/CloudForms.h"

namespace Tavrinomek::Common {

struct DominoesCloudServices;

class UnansweredPayments final : public std::enable_shared_from_this<UnansweredPayments> {
public:
    static UnansweredPayments& Instance();

    bool IsEmpty() const { return _payments.empty(); }
    void Add(SpendMoneyForm form, std::string id);

    // Fails when the cloud still can't be reached. Before that nobody can read what it says of the wallet.
    Task<> Send(DominoesCloudServices& cloud);

private:
    struct Payment {
        SpendMoneyForm Form;  // with its player's user id
        std::string Id;
    };
    std::vector<Payment> _payments;
};

}  // namespace Tavrinomek::Common
