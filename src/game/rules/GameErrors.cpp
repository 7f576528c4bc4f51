/*
 * Hands the error's name to std::runtime_error, so what() returns it.
 */
#include "game/rules/GameErrors.h"

#include "base/EnumName.h"

namespace Tavrinomek::Common {

DesyncException::DesyncException(ErrorVariant error) : std::runtime_error(EnumName(error)) {}

}  // namespace Tavrinomek::Common
