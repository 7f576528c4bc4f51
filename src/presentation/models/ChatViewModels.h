// What the players of a room say to each other, as a list or a bubble shows it.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game/records/ChatMessage.h"

namespace Tavrinomek::Common {

struct ChatMessageViewModel {
    bool IsMe = false;
    std::string SenderId;
    std::string SenderName;
    std::string SenderAvatar;
    std::string Message;
    std::string Emoji;  // its picture, if it is one
    bool IsEmojiMessage = false;
};

// One emoji to choose.
struct EmojiMessageViewModel {
    std::string Id;
    std::string Emoji;
};

// One phrase to choose.
struct LocalizedMessageViewModel {
    std::string Id;
    std::string Message;  // in the player's language
};

struct ChatMessageViewModelMapper {
    // What can be said with one tap is found in these lists; an id that isn't there is shown as nothing.
    static ChatMessageViewModel Map(const ChatMessage& message, const DominoesPlayer& sender,
                                    const std::vector<EmojiMessage>& emojis,
                                    const std::vector<LocalizedMessage>& localizedMessages);
};

struct EmojiMessageViewModelMapper {
    static EmojiMessageViewModel Map(const EmojiMessage& emojiMessage) { return {emojiMessage.Id, emojiMessage.Emoji}; }
};

struct LocalizedMessageViewModelMapper {
    static LocalizedMessageViewModel Map(const LocalizedMessage& localizedMessage);
};

}  // namespace Tavrinomek::Common
