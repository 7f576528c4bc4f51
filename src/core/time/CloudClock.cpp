#include "core/time/CloudClock.h"

#include <optional>

#include "base/Clock.h"
#include "base/Singletons.h"
#include "core/time/Dates.h"

namespace Tavrinomek::Core {

namespace {

struct KnownDifference {
    std::optional<TimeSpan> Ahead;  // of the device
};

}  // namespace

DateTime CloudClock::Now() {
    return Clock::Instance().UtcNow() + Singletons::Get<KnownDifference>().Ahead.value_or(TimeSpan());
}

// An answer is late by its way, and says only whole seconds. So the one that is least late is the best.
void CloudClock::Learn(int64_t timestamp) {
    constexpr double latestAnswer = 30;
    auto& known = Singletons::Get<KnownDifference>().Ahead;
    const TimeSpan ahead = ToDateTime(timestamp) - Clock::Instance().UtcNow();
    const bool isOnlyLate = known && ahead < *known && (*known - ahead).TotalSeconds() < latestAnswer;
    if (!isOnlyLate) known = ahead;
}

}  // namespace Tavrinomek::Core
