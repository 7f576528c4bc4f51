// Lines of the chat as they are sent: what kind of line it is, a colon, and the text or the id of what is said.
#pragma once

#include "game/records/ChatMessage.h"
#include "game/rooms/ChatService.h"

namespace Tavrinomek::Common {

struct ChatServiceMessageMapper {
    static std::string Map(ChatMessageType messageType, const std::string& payload);
};

struct ChatMessageMapper {
    static ChatMessage Map(const RemoteChatMessage& remoteChatMessage);
};

}  // namespace Tavrinomek::Common
