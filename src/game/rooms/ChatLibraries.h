// What players can say with one touch. The ids travel, so both players must have the same libraries.
#pragma once

#include "base/Task.h"
#include "game/records/ChatMessage.h"

namespace Tavrinomek::Common {

struct EmojiLibrary {
    static constexpr const char* LibResName = "TK_EmojiLibrary";

    std::vector<EmojiMessage> Entries;

    static Task<std::optional<EmojiLibrary>> Load();
};
BOOST_DESCRIBE_STRUCT(EmojiLibrary, (), (Entries))

struct MessagesLibrary {
    static constexpr const char* LibResName = "TK_MessagesLibrary";

    std::vector<LocalizedMessage> Entries;

    static Task<std::optional<MessagesLibrary>> Load();
};
BOOST_DESCRIBE_STRUCT(MessagesLibrary, (), (Entries))

}  // namespace Tavrinomek::Common
