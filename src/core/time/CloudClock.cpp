#include "core/time/CloudClock.h"

#include <optional>

#include "base/Clock.h"
#include "base/Singletons.h"
#include "core/time/Dates.h"

namespace Tavrinomek::Core {

namespace {

struct DeviceStart {
    std::optional<DateTime> ByCloud;
};

}  // namespace

DateTime CloudClock::Now() {
    const auto& start = Singletons::Get<DeviceStart>().ByCloud;
    return start ? *start + Clock::Instance().Uptime() : Clock::Instance().UtcNow();
}

// An answer is late by its way at most, and says only whole seconds. So the one that is least late is the best, until
// one can't be explained that way: then the cloud's clock was set.
void CloudClock::Learn(int64_t timestamp, TimeSpan way) {
    auto& known = Singletons::Get<DeviceStart>().ByCloud;
    const DateTime start = ToDateTime(timestamp) - Clock::Instance().Uptime();
    const bool isOnlyLate = known && start < *known && *known - start <= way + TimeSpan::FromSeconds(1);
    if (!isOnlyLate) known = start;
}

}  // namespace Tavrinomek::Core
