#include "repositories/InboxRepository.h"

#include "base/Singletons.h"
#include "cloud/DominoesCloudServices.h"
#include "core/Collections.h"
#include "storage/database/CommonDatabase.h"
#include "storage/mappers/EntityMappers.h"
#include "storage/stores/PlayerPrefsRepository.h"

namespace Tavrinomek::Common {

namespace {

// What the cloud told last and nobody has read yet. It lasts as long as the game runs.
struct InboxStorage {
    std::vector<InboxMessage> Messages;
};

std::vector<InboxMessage>& Messages() { return Singletons::Get<InboxStorage>().Messages; }

template <class T, class IdOf>
void EraseByIds(std::vector<T>& items, const std::vector<std::string>& ids, IdOf idOf) {
    std::erase_if(items, [&](const T& item) { return std::ranges::count(ids, std::invoke(idOf, item)) > 0; });
}

}  // namespace

const std::vector<InboxMessage>& InboxRepository::Unread() { return Messages(); }

Task<std::vector<InboxMessage>> InboxRepository::GetInboxMessages(LoadingMode loadingMode) {
    const Preference<std::vector<std::string>> read = PlayerPrefsRepository().ReadMessages;
    if (loadingMode == LoadingMode::Remote && read.Exists()) TellWhatIsRead().Forget();
    const bool isWorthAsking = Messages().empty() && loadingMode == LoadingMode::Remote;
    if (isWorthAsking)
        co_await KeptAnswers::About(CloudTopic::Inbox)
            .Renew(
                "", [this] { return _cloud.Inbox->GetMessages(); },
                [&](const MessagesData& data) {
                    Messages() = MapTo(*data.messages, InboxMessageMapper::Map);
                    EraseByIds(Messages(), read.Get(), &InboxMessage::Id);
                });
    co_return Messages();
}

Task<> InboxRepository::ReadMessage(std::string messageId) { return Read({std::move(messageId)}); }
Task<> InboxRepository::ReadAllMessages() { return Read(MapTo(Messages(), &InboxMessage::Id)); }

Task<> InboxRepository::Read(std::vector<std::string> messageIds) {
    const Preference<std::vector<std::string>> read = PlayerPrefsRepository().ReadMessages;
    read.Set(With(read.Get(), messageIds));
    EraseByIds(Messages(), messageIds, &InboxMessage::Id);
    _cache.Balance.NotifyDataSetChanged();  // what they have brought counts from now on
    co_await TellWhatIsRead();
}

Task<> InboxRepository::TellWhatIsRead() {
    const Preference<std::vector<std::string>> read = PlayerPrefsRepository().ReadMessages;
    const auto told = read.Get();
    co_await _cloud.Inbox->MarkMessagesAsRead(told);
    KeptAnswers::About(CloudTopic::Inbox).Change();
    auto untold = read.Get();
    EraseByIds(untold, told, std::identity());
    untold.empty() ? read.Delete() : read.Set(untold);
}

}  // namespace Tavrinomek::Common
