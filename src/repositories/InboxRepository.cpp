#include "repositories/InboxRepository.h"

#include "base/Singletons.h"
#include "cloud/DominoesCloudServices.h"
#include "cloud/KeptAnswers.h"
#include "core/Collections.h"
#include "storage/mappers/EntityMappers.h"

namespace Tavrinomek::Common {

namespace {

// What the cloud told last and nobody has read yet. It lasts as long as the game runs.
struct InboxStorage {
    std::vector<InboxMessage> Messages;
};

std::vector<InboxMessage>& Messages() { return Singletons::Get<InboxStorage>().Messages; }

}  // namespace

InboxRepository::InboxRepository() : InboxRepository(DominoesCloudServices::Instance()) {}

Task<std::vector<InboxMessage>> InboxRepository::GetInboxMessages(LoadingMode loadingMode) {
    const bool isWorthAsking = Messages().empty() && loadingMode == LoadingMode::Remote;
    if (isWorthAsking)
        co_await KeptAnswers::About(CloudTopic::Inbox)
            .Renew(
                "", [this] { return _cloud.Inbox->GetMessages(); },
                [](const MessagesData& data) { Messages() = MapTo(*data.messages, InboxMessageMapper::Map); });
    co_return Messages();
}

Task<> InboxRepository::ReadMessage(std::string messageId) {
    co_await _cloud.Inbox->MarkMessagesAsRead({messageId});
    KeptAnswers::About(CloudTopic::Inbox).Change();
    std::erase_if(Messages(), [&](const InboxMessage& message) { return message.Id == messageId; });
}

Task<> InboxRepository::ReadAllMessages() {
    co_await _cloud.Inbox->MarkMessagesAsRead(MapTo(Messages(), &InboxMessage::Id));
    KeptAnswers::About(CloudTopic::Inbox).Change();
    Messages().clear();
}

}  // namespace Tavrinomek::Common
