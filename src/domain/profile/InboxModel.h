// The messages that the player hasn't read yet. What a message gives is in the balance as soon as it is read.
#pragma once

#include "base/Task.h"
#include "game/records/InboxMessage.h"
#include "game/records/Options.h"

namespace Tavrinomek::Common {

class IBalanceRepository;
class IInboxRepository;

class InboxModel final : public std::enable_shared_from_this<InboxModel> {
public:
    InboxModel();
    InboxModel(std::shared_ptr<IInboxRepository> inbox, std::shared_ptr<IBalanceRepository> balance)
        : _inbox(std::move(inbox)), _balance(std::move(balance)) {}

    Task<std::vector<InboxMessage>> GetInboxMessages(LoadingMode loadingMode);
    Task<> ReadMessage(std::string messageId);
    Task<> ReadAllMessages();

private:
    const std::shared_ptr<IInboxRepository> _inbox;
    const std::shared_ptr<IBalanceRepository> _balance;
};

}  // namespace Tavrinomek::Common
