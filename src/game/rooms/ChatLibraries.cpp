#include "game/rooms/ChatLibraries.h"

#include "core/Libraries.h"

namespace Tavrinomek::Common {

Task<std::optional<EmojiLibrary>> EmojiLibrary::Load() { return LoadLibrary<EmojiLibrary>(LibResName); }

Task<std::optional<MessagesLibrary>> MessagesLibrary::Load() { return LoadLibrary<MessagesLibrary>(LibResName); }

}  // namespace Tavrinomek::Common
