// The messages that the player hasn't read yet. What is read here stays read: the cloud learns it when it can be
// reached, also when the game was closed meanwhile.
#pragma once

#include "base/Task.h"
#include "game/records/InboxMessage.h"
#include "repositories/CachedRepository.h"

namespace Tavrinomek::Common {

class IInboxRepository {
public:
    virtual ~IInboxRepository() = default;

    // The server is asked only when there is nothing left to read here.
    virtual Task<std::vector<InboxMessage>> GetInboxMessages(LoadingMode loadingMode) = 0;

    virtual Task<> ReadMessage(std::string messageId) = 0;
    virtual Task<> ReadAllMessages() = 0;
};

class InboxRepository : public IInboxRepository,
                        public CachedRepository,
                        public std::enable_shared_from_this<InboxRepository> {
public:
    using CachedRepository::CachedRepository;

    // What the cloud's wallet holds of a currency that the player hasn't been given yet, as far as this device knows.
    static int64_t CountUnreadPrizes(const std::string& currencyId);

    // Also while there is something left to read: what came since is given out after that.
    Task<> AskForMessages();

    Task<std::vector<InboxMessage>> GetInboxMessages(LoadingMode loadingMode) override;
    Task<> ReadMessage(std::string messageId) override;
    Task<> ReadAllMessages() override;

private:
    Task<> Read(std::vector<std::string> messageIds);
    Task<> TellWhatIsRead();
};

}  // namespace Tavrinomek::Common
