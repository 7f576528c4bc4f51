// What players switch on and off. The rows stand in SettingsOptions.inc.
#pragma once

#include "base/Words.h"

namespace Tavrinomek::Common {

enum class SettingsOption {
#define SETTINGS_OPTION(Name, ...) Name,
#include "storage/stores/SettingsOptions.inc"
#undef SETTINGS_OPTION
};

inline constexpr Word<SettingsOption> SettingsOptions[] = {
#define SETTINGS_OPTION(Name, ...) {SettingsOption::Name, #Name},
#include "storage/stores/SettingsOptions.inc"
#undef SETTINGS_OPTION
};

}  // namespace Tavrinomek::Common
