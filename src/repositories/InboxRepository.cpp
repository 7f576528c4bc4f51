#include "repositories/InboxRepository.h"

#include "base/Singletons.h"
#include "cloud/ClientData.h"
#include "cloud/DominoesCloudServices.h"
#include "core/Collections.h"
#include "storage/database/CommonDatabase.h"
#include "storage/mappers/CloudWords.h"
#include "storage/mappers/EntityMappers.h"
#include "storage/stores/PlayerPrefsRepository.h"

namespace Tavrinomek::Common {

namespace {

// What the cloud has told and nobody has read yet. It lasts as long as the game runs.
struct InboxStorage {
    std::vector<InboxMessage> Messages;  // given out to be read
    std::vector<InboxMessage> Newer;
};

InboxStorage& Storage() { return Singletons::Get<InboxStorage>(); }

template <class T, class IdOf>
void EraseByIds(std::vector<T>& items, const std::vector<std::string>& ids, IdOf idOf) {
    std::erase_if(items, [&](const T& item) { return std::ranges::count(ids, std::invoke(idOf, item)) > 0; });
}

}  // namespace

int64_t InboxRepository::CountUnreadPrizes(const std::string& currencyId) {
    int64_t amount = 0;
    for (const auto* messages : {&Storage().Messages, &Storage().Newer})
        for (const auto& message : *messages)
            for (const auto& prize : message.Currencies)
                if (ToCloudWord(prize.Id) == currencyId) amount += prize.Amount;
    return amount;
}

Task<> InboxRepository::AskForMessages() {
    const auto keep = [](const MessagesData& data) {
        auto& [messages, newer] = Storage();
        newer = MapTo(*data.messages, InboxMessageMapper::Map);
        EraseByIds(newer, PlayerPrefsRepository().ReadMessages.Get(), &InboxMessage::Id);
        EraseByIds(newer, MapTo(messages, &InboxMessage::Id), &InboxMessage::Id);
    };
    co_await KeptAnswers::About(CloudTopic::Inbox).Renew("", [this] { return _cloud.Inbox->GetMessages(); }, keep);
}

Task<std::vector<InboxMessage>> InboxRepository::GetInboxMessages(LoadingMode loadingMode) {
    const bool isLeftToRead = !Storage().Messages.empty() || !Storage().Newer.empty();
    if (loadingMode == LoadingMode::Remote) {
        if (PlayerPrefsRepository().ReadMessages.Exists()) TellWhatIsRead().Forget();
        if (!isLeftToRead) co_await AskForMessages();
    }
    auto& [messages, newer] = Storage();
    if (messages.empty()) messages = std::exchange(newer, {});
    co_return messages;
}

Task<> InboxRepository::ReadMessage(std::string messageId) { return Read({std::move(messageId)}); }
Task<> InboxRepository::ReadAllMessages() { return Read(MapTo(Storage().Messages, &InboxMessage::Id)); }

// What they have brought counts from now on.
Task<> InboxRepository::Read(std::vector<std::string> messageIds) {
    const Preference<std::vector<std::string>> read = PlayerPrefsRepository().ReadMessages;
    read.Set(With(read.Get(), messageIds));
    for (const auto& message : Storage().Messages)
        if (std::ranges::count(messageIds, message.Id) > 0)
            for (const auto& prize : message.Currencies)
                _cache.UpdateAddPlayerBalance(ClientData::PlayerId(), ToCloudWord(prize.Id).value_or(""), prize.Amount);
    EraseByIds(Storage().Messages, messageIds, &InboxMessage::Id);
    _cache.Balance.NotifyDataSetChanged();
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
