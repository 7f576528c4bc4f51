// What the players at the table say to each other.
#pragma once

#include <map>

#include "base/Task.h"
#include "base/flow/Property.h"
#include "game/records/ChatMessage.h"

namespace Tavrinomek::Common {

class ChatService;

class IChatRepository {
public:
    virtual ~IChatRepository() = default;

    // What can be said with one tap.
    virtual Task<std::vector<EmojiMessage>> GetEmojiMessages() = 0;
    virtual Task<std::vector<LocalizedMessage>> GetLocalizedMessages() = 0;

    virtual std::vector<ChatMessage> GetMessagesHistory() const = 0;  // also what muted players have said
    virtual std::vector<DominoesPlayer> GetChatMembers() const = 0;
    virtual const ISource<OnReceiveChatMessageEventsArgs>& OnReceiveMessage() const = 0;  // of players not muted

    // The text itself, or the id of an emoji or of a quick message. Nobody hears it outside a room.
    virtual void SendMessage(ChatMessageType messageType, const std::string& message) = 0;

    virtual const IProperty<std::map<std::string, bool>>& GetMutedPlayers() const = 0;  // by the id of the player
    virtual void SetPlayerMuted(const std::string& playerId, bool muted) = 0;
};

class ChatRepository final : public IChatRepository, public std::enable_shared_from_this<ChatRepository> {
public:
    ChatRepository();
    explicit ChatRepository(std::shared_ptr<ChatService> chatService);

    Task<std::vector<EmojiMessage>> GetEmojiMessages() override;
    Task<std::vector<LocalizedMessage>> GetLocalizedMessages() override;

    std::vector<ChatMessage> GetMessagesHistory() const override;
    std::vector<DominoesPlayer> GetChatMembers() const override;
    const ISource<OnReceiveChatMessageEventsArgs>& OnReceiveMessage() const override { return _onReceiveMessage; }

    void SendMessage(ChatMessageType messageType, const std::string& message) override;

    const IProperty<std::map<std::string, bool>>& GetMutedPlayers() const override;
    void SetPlayerMuted(const std::string& playerId, bool muted) override;

private:
    const std::shared_ptr<ChatService> _chatService;
    const Flow<OnReceiveChatMessageEventsArgs> _onReceiveMessage;
};

}  // namespace Tavrinomek::Common
