/*
 * Converts between tick counts and calendar fields with the calendar of chrono, which counts days
 * from 1970, while ticks count from year 1. Both constructors check their input before a date
 * exists, so the getters can rely on ticks in range.
 */
#include "base/DateTime.h"

#include <chrono>
#include <stdexcept>

namespace Engine {

namespace {

constexpr int64_t TicksPerDay = 86400 * TimeSpan::TicksPerSecond;
// 719162 days, the distance between the two day counts.
constexpr int64_t UnixEpochDays = DateTime::UnixEpochTicks / TicksPerDay;

std::chrono::year_month_day CalendarDay(int64_t ticks) {
    return std::chrono::sys_days(std::chrono::days(ticks / TicksPerDay - UnixEpochDays));
}

int64_t CheckedTicks(int64_t ticks) {
    if (ticks < 0 || ticks > DateTime::MaxTicks) throw std::out_of_range("date outside the years 1 to 9999");
    return ticks;
}

int64_t TicksOf(int year, int month, int day, int hour, int minute, int second) {
    const std::chrono::year_month_day date{std::chrono::year(year), std::chrono::month(unsigned(month)),
                                           std::chrono::day(unsigned(day))};
    const bool isRealTime = hour >= 0 && hour < 24 && minute >= 0 && minute < 60 && second >= 0 && second < 60;
    // Refuses 2023-02-29, which the calendar lacks, and also 23:59:60, as leap seconds have no
    // place in the ticks.
    if (!date.ok() || year < 1 || year > 9999 || !isRealTime) throw std::out_of_range("no such date");
    // For 2024-05-01 this is 19844 + 719162 = 739006 days.
    const int64_t days = std::chrono::sys_days(date).time_since_epoch().count() + UnixEpochDays;
    return days * TicksPerDay + TimeSpan::Of(0, hour, minute, second).Ticks;
}

}  // namespace

TimeSpan TimeSpan::FromSeconds(double seconds) {
    const double ticks = std::round(seconds * TicksPerSecond);
    // Written as a negation so that NaN fails too. The bound lies just below the largest int64_t,
    // about 9.22e18; casting anything beyond that would be undefined.
    if (!(std::abs(ticks) < 9.2e18)) throw std::out_of_range("duration too long");
    return {int64_t(ticks)};
}

DateTime::DateTime(int64_t ticks, DateTimeKind kind) : _ticks(CheckedTicks(ticks)), _kind(kind) {}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, DateTimeKind kind)
    : _ticks(TicksOf(year, month, day, hour, minute, second)), _kind(kind) {}

int DateTime::Year() const { return int(CalendarDay(_ticks).year()); }
int DateTime::Month() const { return int(unsigned(CalendarDay(_ticks).month())); }
int DateTime::Day() const { return int(unsigned(CalendarDay(_ticks).day())); }
// Ticks are never negative, so the remainder isn't either.
TimeSpan DateTime::TimeOfDay() const { return {_ticks % TicksPerDay}; }
DateTime DateTime::Date() const { return DateTime(_ticks - _ticks % TicksPerDay, _kind); }

std::string DateTime::ToString() const {
    return fmt::format("{:04}-{:02}-{:02} {:02}:{:02}:{:02}", Year(), Month(), Day(), Hour(), Minute(), Second());
}

DateTime DateTime::operator+(TimeSpan span) const {
    int64_t ticks = 0;
    // A very long span could overflow the sum, which is undefined for signed numbers, before the
    // constructor gets to check the range.
    if (__builtin_add_overflow(_ticks, span.Ticks, &ticks)) throw std::out_of_range("date outside the years 1 to 9999");
    return DateTime(ticks, _kind);
}

}  // namespace Engine
