#include "domain/profile/InboxModel.h"

#include "repositories/BalanceRepository.h"
#include "repositories/InboxRepository.h"

namespace Tavrinomek::Common {

InboxModel::InboxModel() : InboxModel(std::make_shared<InboxRepository>(), std::make_shared<BalanceRepository>()) {}

Task<std::vector<InboxMessage>> InboxModel::GetInboxMessages(LoadingMode loadingMode) {
    return _inbox->GetInboxMessages(loadingMode);
}

Task<> InboxModel::ReadMessage(std::string messageId) {
    co_await _inbox->ReadMessage(std::move(messageId));
    _balance->RefreshPlayerBalance();
}

Task<> InboxModel::ReadAllMessages() {
    co_await _inbox->ReadAllMessages();
    _balance->RefreshPlayerBalance();
}

}  // namespace Tavrinomek::Common
