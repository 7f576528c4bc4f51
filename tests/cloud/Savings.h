// Chips that an older version of the game has left on the device. Whoever signs in for the first time brings them
// along.
#pragma once

#include "platform/device/Preferences.h"

namespace Tavrinomek::Common {

inline void SaveUp(int chips) { Preferences::Instance().SetInt("dcdl-ldr-player-balance", chips); }

}  // namespace Tavrinomek::Common
