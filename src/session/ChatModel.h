// The chat of a room for the screens that show it: what has been said, what can be said with one tap, and by whom.
#pragma once

#include "base/Task.h"
#include "base/flow/Property.h"
#include "game/records/ChatMessage.h"

namespace Tavrinomek::Common {

class IChatRepository;

class ChatModel final : public std::enable_shared_from_this<ChatModel> {
public:
    ChatModel();
    explicit ChatModel(std::shared_ptr<IChatRepository> chat) : _chatRepository(std::move(chat)) {}

    Task<> Initialize();  // loads what can be said with one tap, unless that is there already
    const IProperty<std::vector<EmojiMessage>>& EmojiMessages() const { return _emojiMessages; }
    const IProperty<std::vector<LocalizedMessage>>& LocalizedMessages() const { return _localizedMessages; }

    // The text itself, or the id of what was tapped.
    void SendMessage(ChatMessageType messageType, const std::string& message);
    const ISource<OnReceiveChatMessageEventsArgs>& OnReceiveChatMessage() const;

    std::vector<ChatMessage> GetMessagesHistory() const;
    DominoesPlayer GetChatMember(const std::string& playerId) const;  // none for a stranger

private:
    const std::shared_ptr<IChatRepository> _chatRepository;
    BehaviorProperty<std::vector<EmojiMessage>> _emojiMessages{{}};
    BehaviorProperty<std::vector<LocalizedMessage>> _localizedMessages{{}};
    bool _isInitialized = false;
};

}  // namespace Tavrinomek::Common
