/*
 * Keeps a set of day keys in the preferences and works every figure out from it anew. Both ways of
 * tracking end in Add, which reads the set, adds to it and writes it back; a day played twice
 * counts once.
 */
#include "app/device/DayTracker.h"

#include "base/Clock.h"
#include "core/Collections.h"
#include "core/Log.h"
#include "core/PreferencesPlus.h"

namespace Tavrinomek::Core {

namespace {

constexpr const char* PrefsKey_DaysHistory = "ocg-odt-history";
constexpr int64_t SecondsADay = 86400;

// The time of day is cut off: 14:30 on 2 January of year 1 gives 86400.
int64_t KeyOf(DateTime time) { return time.Date().Ticks() / TimeSpan::TicksPerSecond; }

}  // namespace

std::set<int64_t> DayTracker::DaysHistory() const {
    auto days = PreferencesPlus::GetLongSet(PrefsKey_DaysHistory);
    // Keys outside this range could not be turned back into a DateTime.
    std::erase_if(days, [](int64_t day) { return day < 0 || day > KeyOf(DateTime::MaxValue()); });
    return days;
}

void DayTracker::Track(DateTime localTime) {
    Log::Info(fmt::format("DayTracker: current day time {}", KeyOf(localTime)));
    Add({localTime});
}

void DayTracker::TrackByTicks(const std::vector<int64_t>& localTimes) {
    Add(MapTo(localTimes, [](int64_t ticks) { return DateTime(ticks); }));
}

void DayTracker::Add(const std::vector<DateTime>& localTimes) const {
    auto days = DaysHistory();
    for (const auto time : localTimes) days.insert(KeyOf(time));
    PreferencesPlus::SetArray(PrefsKey_DaysHistory, days);
    Log::Info("DayTracker: history " + PreferencesPlus::ConvertArrayIntoString(days));
}

int DayTracker::GetCurrentNDay() const {
    const auto days = DaysHistory();
    if (days.empty()) return 0;
    const DateTime first(*days.begin() * TimeSpan::TicksPerSecond);
    // A clock set back before the first day would give a negative number.
    return std::max(0, (Clock::Instance().LocalNow() - first).Days());
}

std::vector<int> DayTracker::GetNDayRetentions() const {
    const auto days = DaysHistory();
    std::set<int> offsets{0};
    // Keys 0, 86400 and 259200 give 0, 1 and 3.
    for (const auto day : days) offsets.insert(int((day - *days.begin()) / SecondsADay));
    return {offsets.begin(), offsets.end()};
}

int DayTracker::GetSDayRetention() const {
    const auto offsets = GetNDayRetentions();
    const auto hasGap = [](int later, int earlier) { return later - earlier > 1; };
    // Walks back from the latest day: 0, 1, 3, 4, 5 has its gap between 3 and 1, at position 2, so
    // the row is 3 days long.
    const auto gap = std::adjacent_find(offsets.rbegin(), offsets.rend(), hasGap);
    return gap == offsets.rend() ? int(offsets.size()) : int(gap - offsets.rbegin()) + 1;
}

int DayTracker::GetRDayRetention() const { return int(GetNDayRetentions().size()) - 1; }

}  // namespace Tavrinomek::Core
