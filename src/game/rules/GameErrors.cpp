#include "game/rules/GameErrors.h"

#include "platform/base/EnumName.h"

namespace Tavrinomek::Common {

DesyncException::DesyncException(ErrorVariant error) : std::runtime_error(Engine::EnumName(error)) {}

}  // namespace Tavrinomek::Common
