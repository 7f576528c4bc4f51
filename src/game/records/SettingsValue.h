// The value of a setting, and whether the player chose it.
#pragma once

namespace Tavrinomek::Common {

template <class T>
struct SettingsValue {
    T Value{};
    bool IsDefaultValue = false;
};

}  // namespace Tavrinomek::Common
