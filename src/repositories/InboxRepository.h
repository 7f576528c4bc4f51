// The messages that the player hasn't read yet.
#pragma once

#include "base/Task.h"
#include "game/records/InboxMessage.h"
#include "game/records/Options.h"

namespace Tavrinomek::Common {

struct DominoesCloudServices;

class IInboxRepository {
public:
    virtual ~IInboxRepository() = default;

    // The server is asked only when there is nothing left to read here.
    virtual Task<std::vector<InboxMessage>> GetInboxMessages(LoadingMode loadingMode) = 0;

    virtual Task<> ReadMessage(std::string messageId) = 0;
    virtual Task<> ReadAllMessages() = 0;
};

class InboxRepository : public IInboxRepository, public std::enable_shared_from_this<InboxRepository> {
public:
    InboxRepository();
    explicit InboxRepository(DominoesCloudServices& cloud) : _cloud(cloud) {}

    Task<std::vector<InboxMessage>> GetInboxMessages(LoadingMode loadingMode) override;
    Task<> ReadMessage(std::string messageId) override;
    Task<> ReadAllMessages() override;

private:
    DominoesCloudServices& _cloud;
};

}  // namespace Tavrinomek::Common
