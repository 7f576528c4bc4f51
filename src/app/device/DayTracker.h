// Remembers on which days the game was played, and tells how often the player comes back. The days outlive the process.
#pragma once

#include <cstdint>
#include <set>
#include <vector>

#include "base/DateTime.h"

namespace Tavrinomek::Core {

class DayTracker {
public:
    // Days are counted as seconds from the first day of year 1 to their midnight.
    std::set<int64_t> DaysHistory() const;

    void Track(DateTime localTime);
    void TrackByTicks(const std::vector<int64_t>& localTimes);

    int GetCurrentNDay() const;                  // whole days since the first one
    std::vector<int> GetNDayRetentions() const;  // how long after the first day each day was; 0 is always there
    int GetSDayRetention() const;                // how many days in a row, up to the latest
    int GetRDayRetention() const;                // on how many days the player came back

private:
    void Add(const std::vector<DateTime>& localTimes) const;
};

}  // namespace Tavrinomek::Core
