// Dates as seconds since 1970, and how long something still takes.
#pragma once

#include <string>

#include "base/DateTime.h"

namespace Tavrinomek::Core {

// Neither way shifts between time zones. A time outside the calendar is its first or its last second.
DateTime ToDateTime(int64_t timestamp);
int64_t ToUnixTimestamp(DateTime dateTime);  // cut toward zero

// "1:02:05", or with the player's units "1h 02m 05s". From 25 hours on always days and hours with units: "1d 6h". Empty
// when nothing is left.
std::string ConvertToRemainTimeString(TimeSpan timeSpan, bool localized);

}  // namespace Tavrinomek::Core
