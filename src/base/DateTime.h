// Dates and durations, counted in steps of 100 ns; a date counts from the first day of year 1.
#pragma once

#include <compare>
#include <cstdint>
#include <string>

namespace Engine {

// A signed duration.
struct TimeSpan {
    static constexpr int64_t TicksPerSecond = 10'000'000;

    int64_t Ticks = 0;

    static TimeSpan FromSeconds(double seconds);
    static TimeSpan FromDays(double days) { return FromSeconds(days * 86400); }
    static constexpr TimeSpan Of(int64_t days, int64_t hours, int64_t minutes, int64_t seconds) {
        return {(((days * 24 + hours) * 60 + minutes) * 60 + seconds) * TicksPerSecond};
    }

    constexpr double TotalSeconds() const { return double(Ticks) / TicksPerSecond; }
    constexpr double TotalHours() const { return TotalSeconds() / 3600; }

    // The parts of the duration, each cut toward zero; days are not limited.
    constexpr int Days() const { return int(Ticks / TicksPerSecond / 86400); }
    constexpr int Hours() const { return int(Ticks / TicksPerSecond / 3600 % 24); }
    constexpr int Minutes() const { return int(Ticks / TicksPerSecond / 60 % 60); }
    constexpr int Seconds() const { return int(Ticks / TicksPerSecond % 60); }

    constexpr TimeSpan operator+(TimeSpan other) const { return {Ticks + other.Ticks}; }
    constexpr TimeSpan operator-(TimeSpan other) const { return {Ticks - other.Ticks}; }
    constexpr auto operator<=>(const TimeSpan&) const = default;
};

enum class DateTimeKind { Unspecified, Utc, Local };

// A point in the calendar from 0001-01-01 to the last tick of 9999-12-31. What would fall outside throws
// std::out_of_range. The kind is only carried along; two dates compare by their clock reading.
class DateTime {
public:
    static constexpr int64_t MaxTicks = 3'155'378'975'999'999'999;
    static constexpr int64_t UnixEpochTicks = 621'355'968'000'000'000;

    constexpr DateTime() = default;
    explicit DateTime(int64_t ticks, DateTimeKind kind = DateTimeKind::Unspecified);
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0,
             DateTimeKind kind = DateTimeKind::Unspecified);

    static DateTime MinValue() { return DateTime(); }
    static DateTime MaxValue() { return DateTime(MaxTicks); }

    int64_t Ticks() const { return _ticks; }
    DateTimeKind Kind() const { return _kind; }
    int Year() const;
    int Month() const;
    int Day() const;
    int Hour() const { return TimeOfDay().Hours(); }
    int Minute() const { return TimeOfDay().Minutes(); }
    int Second() const { return TimeOfDay().Seconds(); }
    TimeSpan TimeOfDay() const;
    DateTime Date() const;         // midnight of the same day
    std::string ToString() const;  // "2024-05-01 09:30:05"

    DateTime operator+(TimeSpan span) const;
    DateTime operator-(TimeSpan span) const { return *this + TimeSpan{-span.Ticks}; }
    TimeSpan operator-(DateTime other) const { return {_ticks - other._ticks}; }
    bool operator==(const DateTime& other) const { return _ticks == other._ticks; }
    auto operator<=>(const DateTime& other) const { return _ticks <=> other._ticks; }

private:
    int64_t _ticks = 0;
    DateTimeKind _kind = DateTimeKind::Unspecified;
};

}  // namespace Engine
