#include "repositories/UnansweredPayments.h"

#include "base/Singletons.h"
#include "cloud/ClientData.h"
#include "cloud/DominoesCloudServices.h"
#include "cloud/HttpException.h"
#include "core/Log.h"

namespace Tavrinomek::Common {

UnansweredPayments& UnansweredPayments::Instance() { return Singletons::Get<UnansweredPayments>(); }

void UnansweredPayments::Add(SpendMoneyForm form, std::string id) {
    form.userId = ClientData::UserId();
    _payments.push_back({std::move(form), std::move(id)});
}

Task<> UnansweredPayments::Send(DominoesCloudServices& cloud) {
    while (!_payments.empty()) {
        const auto [form, id] = _payments.front();
        try {
            const bool isOwn = form.userId == ClientData::UserId();  // else somebody new plays on this device
            if (isOwn) co_await cloud.Wallets->SpendMoney(form, id);
        } catch (const HttpException& failure) {
            if (failure.IsAnswerLost()) throw;
            Log::Warning(failure);  // the purse was empty after all
        }
        std::erase_if(_payments, [&](const Payment& payment) { return payment.Id == id; });
    }
}

}  // namespace Tavrinomek::Common
