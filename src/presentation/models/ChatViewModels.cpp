#include "presentation/models/ChatViewModels.h"

#include "core/text/Localization.h"
#include "presentation/mappers/ImagePathMappers.h"

namespace Tavrinomek::Common {

namespace {

template <class Entry>
const Entry* Find(const std::vector<Entry>& entries, const std::string& id) {
    const auto found = std::ranges::find(entries, id, &Entry::Id);
    return found == entries.end() ? nullptr : &*found;
}

}  // namespace

ChatMessageViewModel ChatMessageViewModelMapper::Map(const ChatMessage& message, const DominoesPlayer& sender,
                                                     const std::vector<EmojiMessage>& emojis,
                                                     const std::vector<LocalizedMessage>& localizedMessages) {
    ChatMessageViewModel shown{.IsMe = message.IsMe,
                               .SenderId = message.SenderId,
                               .SenderName = sender.Name,
                               .SenderAvatar = AvatarImagePathMapper::Map(sender.Avatar),
                               .Message = message.Payload,
                               .IsEmojiMessage = message.MessageType == ChatMessageType::Emoji};
    if (message.MessageType == ChatMessageType::Localized) {
        const auto* entry = Find(localizedMessages, message.Payload);
        shown.Message = entry ? ToText(entry->Message) : "";
    } else if (const auto* entry = Find(emojis, message.Payload); entry && shown.IsEmojiMessage) {
        shown.Emoji = entry->Emoji;
    }
    return shown;
}

LocalizedMessageViewModel LocalizedMessageViewModelMapper::Map(const LocalizedMessage& localizedMessage) {
    return {localizedMessage.Id, ToText(localizedMessage.Message)};
}

}  // namespace Tavrinomek::Common
