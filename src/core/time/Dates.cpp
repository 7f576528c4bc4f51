/*
 * Converts between Unix seconds and DateTime ticks, and writes a remaining time as text, with or
 * without units.
 */
#include "core/time/Dates.h"

#include "core/text/Localization.h"
#include "core/text/StringIds.h"

namespace Tavrinomek::Core {

DateTime ToDateTime(int64_t timestamp) {
    constexpr int64_t Least = -DateTime::UnixEpochTicks / TimeSpan::TicksPerSecond;
    constexpr int64_t Greatest = (DateTime::MaxTicks - DateTime::UnixEpochTicks) / TimeSpan::TicksPerSecond;
    // The seconds are clamped before they are multiplied, so even the extremes of int64_t can't
    // overflow on the way to ticks.
    return DateTime(DateTime::UnixEpochTicks + std::clamp(timestamp, Least, Greatest) * TimeSpan::TicksPerSecond);
}

int64_t ToUnixTimestamp(DateTime dateTime) {
    return (dateTime.Ticks() - DateTime::UnixEpochTicks) / TimeSpan::TicksPerSecond;
}

std::string ConvertToRemainTimeString(TimeSpan timeSpan, bool localized) {
    const int64_t total = timeSpan.Ticks / TimeSpan::TicksPerSecond;
    if (total <= 0) return "";
    const int64_t hours = total / 3600;
    const int64_t minutes = total / 60 % 60;
    const int64_t seconds = total % 60;
    // The hours are whole, so this begins at 25: 90000 seconds give 1 day and 1 hour, while
    // exactly 24 hours still read 24:00:00.
    if (hours > 24)
        return fmt::format("{}{} {}{}", hours / 24, ToText(StringId::aDay), hours % 24, ToText(StringId::aHour));

    const std::string hourPart =
        hours > 0 ? std::to_string(hours) + (localized ? ToText(StringId::aHour) + " " : ":") : "";
    // Minutes are padded only behind hours: 125 seconds read 2:05, but 3725 read 1:02:05.
    const std::string minutePart = hours > 0 ? fmt::format("{:02}", minutes) : std::to_string(minutes);
    if (!localized) return fmt::format("{}{}:{:02}", hourPart, minutePart, seconds);
    return fmt::format("{}{}{} {:02}{}", hourPart, minutePart, ToText(StringId::aMin), seconds, ToText(StringId::aSec));
}

}  // namespace Tavrinomek::Core
