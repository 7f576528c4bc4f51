// The clocks of the game. The frame loop turns them once a frame; a test turns them by hand.
#pragma once

#include <optional>

#include "base/DateTime.h"

namespace Engine {

class Clock {
public:
    static Clock& Instance();

    // Game time, in seconds: stands still while the scale is 0 or the process is stopped.
    float DeltaTime() const { return float(_delta); }
    double SinceStart() const { return _sinceStart; }
    float Scale() const { return float(_scale); }
    void SetScale(float scale);

    // Time on the wall, in seconds since the start.
    float RealDeltaTime() const { return float(_realDelta); }
    double RealSinceStart() const { return _realSinceStart; }

    DateTime UtcNow() const;
    DateTime LocalNow() const;

    // Since the device was started, also while it slept. Nobody sets this clock; only its differences mean something.
    TimeSpan Uptime() const;

    // From now on the clock shows this date and moves only by the frames that a test runs.
    void SetUtcNow(DateTime now);
    void SetLocalOffset(TimeSpan offset);

    // One frame that took so long; called by the frame loop.
    void Advance(double realSeconds);

private:
    double _delta = 0;
    double _sinceStart = 0;
    double _scale = 1;
    double _realDelta = 0;
    double _realSinceStart = 0;
    std::optional<DateTime> _fixedNow;
    std::optional<TimeSpan> _fixedOffset;
};

}  // namespace Engine
