// What players can say with one touch. The ids travel, so both players must have the same libraries.
#pragma once

#include "game/records/ChatMessage.h"
#include "platform/base/Task.h"

namespace Tavrinomek::Common {

struct EmojiLibrary {
    static constexpr const char* LibResName = "TK_EmojiLibrary";

    std::vector<EmojiMessage> Entries;

    static Engine::Task<std::optional<EmojiLibrary>> Load();
};
BOOST_DESCRIBE_STRUCT(EmojiLibrary, (), (Entries))

struct MessagesLibrary {
    static constexpr const char* LibResName = "TK_MessagesLibrary";

    std::vector<LocalizedMessage> Entries;

    static Engine::Task<std::optional<MessagesLibrary>> Load();
};
BOOST_DESCRIBE_STRUCT(MessagesLibrary, (), (Entries))

}  // namespace Tavrinomek::Common
