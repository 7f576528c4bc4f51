#include "game/rooms/ChatLibraries.h"

#include "core/Libraries.h"

namespace Tavrinomek::Common {

Engine::Task<std::optional<EmojiLibrary>> EmojiLibrary::Load() { return Core::LoadLibrary<EmojiLibrary>(LibResName); }

Engine::Task<std::optional<MessagesLibrary>> MessagesLibrary::Load() {
    return Core::LoadLibrary<MessagesLibrary>(LibResName);
}

}  // namespace Tavrinomek::Common
