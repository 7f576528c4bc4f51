// Everything on the screens that a theme gives its look, by name. The names stand in EnvironmentProperties.inc.
#pragma once

#include <cstdint>

namespace Tavrinomek::Core {

enum class EnvironmentPropertyId : int32_t {
#define ENVIRONMENT_PROPERTY(Kind, Name, Number) Name = Number,
#include "app/themes/EnvironmentProperties.inc"
#undef ENVIRONMENT_PROPERTY
};

}  // namespace Tavrinomek::Core
