/*
 * Splits a duration into the days, hours, minutes and seconds of a countdown and writes them as
 * text. SetTimeSpan fills the fields that ToString and Duration read, so Duration may give one
 * second less than was handed in.
 */
#include "core/time/BeautifulTimeSpan.h"

namespace Tavrinomek::Core {
namespace {

std::string TwoDigits(int value) { return (value > 9 ? "" : "0") + std::to_string(value); }

}  // namespace

void BeautifulTimeSpan::SetTimeSpan(TimeSpan timeSpan) {
    // Below one minute nothing is taken off, so zero stays zero and doesn't become minus one
    // second.
    const bool isWholeMinutes = timeSpan.Seconds() == 0 && timeSpan >= TimeSpan::Of(0, 0, 1, 0);
    if (isWholeMinutes) timeSpan = timeSpan - TimeSpan::FromSeconds(1);
    Seconds = timeSpan.Seconds();
    Minutes = timeSpan.Minutes();
    Hours = timeSpan.Hours();
    Days = timeSpan.Days();
}

std::string BeautifulTimeSpan::ToString(const Format& format) const {
    std::string text;
    if (Days > 0) text += std::to_string(Days) + format.DaysAbbreviation + format.Divider;
    if (format.IncludeHours || Hours > 0) text += std::to_string(Hours) + format.HoursAbbreviation + format.Divider;
    text += TwoDigits(Minutes) + format.MinutesAbbreviation;
    if (format.IncludeSeconds || Days <= 0) text += format.Divider + TwoDigits(Seconds) + format.SecondsAbbreviation;
    return text;
}

}  // namespace Tavrinomek::Core
