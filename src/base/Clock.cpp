/*
 * Keeps two running times, both moved by Advance: a scaled and capped one for the game, and a real
 * one. Dates come from the system until SetUtcNow fixes one; from then on Advance moves the date
 * too, and Uptime counts the frames' real seconds instead of asking the device. LocalNow builds on
 * UtcNow, so a fixed date shows in both.
 */
#include "base/Clock.h"

#include <chrono>
#include <ctime>

#include "base/Singletons.h"

namespace Engine {

Clock& Clock::Instance() { return Singletons::Get<Clock>(); }

void Clock::SetScale(float scale) { _scale = std::max(scale, 0.0f); }

DateTime Clock::UtcNow() const {
    if (_fixedNow) return *_fixedNow;
    using namespace std::chrono;
    const auto sinceEpoch = duration_cast<duration<int64_t, std::ratio<1, TimeSpan::TicksPerSecond>>>(
        system_clock::now().time_since_epoch());
    return DateTime(DateTime::UnixEpochTicks + sinceEpoch.count(), DateTimeKind::Utc);
}

DateTime Clock::LocalNow() const {
    const DateTime utc = UtcNow();
    TimeSpan offset;
    if (_fixedOffset) {
        offset = *_fixedOffset;
    } else {
        const std::time_t seconds = (utc.Ticks() - DateTime::UnixEpochTicks) / TimeSpan::TicksPerSecond;
        std::tm local{};
        localtime_r(&seconds, &local);
        // The offset is in seconds east of UTC and includes daylight saving at that moment: 7200
        // where clocks are two hours ahead.
        offset = TimeSpan::Of(0, 0, 0, local.tm_gmtoff);
    }
    return DateTime((utc + offset).Ticks(), DateTimeKind::Local);
}

TimeSpan Clock::Uptime() const {
    if (_fixedNow) return TimeSpan::FromSeconds(_realSinceStart);
    timespec uptime{};
    clock_gettime(CLOCK_BOOTTIME, &uptime);
    return TimeSpan::Of(0, 0, 0, uptime.tv_sec) + TimeSpan::FromSeconds(double(uptime.tv_nsec) / 1e9);
}

void Clock::SetUtcNow(DateTime now) { _fixedNow = DateTime(now.Ticks(), DateTimeKind::Utc); }
void Clock::SetLocalOffset(TimeSpan offset) { _fixedOffset = offset; }

void Clock::Advance(double realSeconds) {
    _realDelta = realSeconds;
    _realSinceStart += realSeconds;
    // Phones stop the process of a hidden game; what would have moved meanwhile is left out.
    constexpr double longestFrame = 0.25;
    // At scale 0.5 a frame of 2 s moves the game by 0.125 s, while the real time gets the full 2
    // s.
    _delta = std::min(realSeconds, longestFrame) * _scale;
    _sinceStart += _delta;
    if (_fixedNow) _fixedNow = *_fixedNow + TimeSpan::FromSeconds(realSeconds);
}

}  // namespace Engine
