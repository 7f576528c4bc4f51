// What players say to each other at the table.
#pragma once

#include <boost/describe.hpp>

#include "core/text/StringId.h"
#include "game/records/DominoesPlayer.h"

namespace Tavrinomek::Common {

enum class ChatMessageType { None = 0, Custom = 1, Emoji = 2, Localized = 3 };
BOOST_DESCRIBE_ENUM(ChatMessageType, None, Custom, Emoji, Localized)

struct ChatMessage {
    std::string SenderId;
    bool IsMe = false;
    ChatMessageType MessageType = ChatMessageType::None;
    DateTime RecivedAt;   // by the local clock
    std::string Payload;  // the text itself, or the id of an emoji or of a quick message
};

struct OnReceiveChatMessageEventsArgs {
    DominoesPlayer Sender;
    ChatMessage Message;
};

// What can be said with one tap.
struct EmojiMessage {
    std::string Id;
    std::string Emoji;  // names the picture
};
BOOST_DESCRIBE_STRUCT(EmojiMessage, (), (Id, Emoji))

struct LocalizedMessage {
    std::string Id;
    StringId Message{};
};
BOOST_DESCRIBE_STRUCT(LocalizedMessage, (), (Id, Message))

}  // namespace Tavrinomek::Common
