#include "game/bots/BotsLibrary.h"

#include "core/Libraries.h"

namespace Tavrinomek::Common {

Engine::Task<std::optional<BotsLibrary>> BotsLibrary::Load() { return Core::LoadLibrary<BotsLibrary>(LibResName); }

}  // namespace Tavrinomek::Common
