#include "storage/mappers/ChatMappers.h"

#include "base/Words.h"

namespace Tavrinomek::Common {

namespace {

constexpr Word<ChatMessageType> MessageTypes[] = {
    {ChatMessageType::Custom, "custom"}, {ChatMessageType::Emoji, "emoji"}, {ChatMessageType::Localized, "localized"}};

}  // namespace

std::string ChatServiceMessageMapper::Map(ChatMessageType messageType, const std::string& payload) {
    return FindWord(MessageTypes, messageType, "none") + ":" + payload;
}

ChatMessage ChatMessageMapper::Map(const RemoteChatMessage& remoteChatMessage) {
    const std::string& text = remoteChatMessage.Message;
    ChatMessage message{.SenderId = remoteChatMessage.SenderId,
                        .IsMe = remoteChatMessage.IsMe,
                        .RecivedAt = remoteChatMessage.ReceivedAt};
    const size_t colon = text.find(':');
    if (colon == std::string::npos) return message;
    message.MessageType = FindValue(MessageTypes, text.substr(0, colon));
    message.Payload = text.substr(colon + 1);
    return message;
}

}  // namespace Tavrinomek::Common
