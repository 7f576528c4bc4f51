#include "game/bots/BotsLibrary.h"

#include "core/Libraries.h"

namespace Tavrinomek::Common {

Task<std::optional<BotsLibrary>> BotsLibrary::Load() { return LoadLibrary<BotsLibrary>(LibResName); }

}  // namespace Tavrinomek::Common
