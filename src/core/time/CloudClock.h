// The time by the cloud's clock. All that the cloud tells of begins and ends by it, while the clock of this device may
// be wrong, or set at any moment. Every answer tells it anew; before the first one it is the time of the device.
#pragma once

#include <cstdint>

#include "base/DateTime.h"

namespace Tavrinomek::Core {

struct CloudClock {
    static DateTime Now();

    // What the cloud has just said, in seconds since 1970, and how long ago it was asked.
    static void Learn(int64_t timestamp, TimeSpan way);
};

}  // namespace Tavrinomek::Core
