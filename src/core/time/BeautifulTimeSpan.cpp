#include "core/time/BeautifulTimeSpan.h"

namespace Tavrinomek::Core {
namespace {

// What a part holds after it has borrowed one of the part above: an hour becomes 60 minutes, a minute 59 seconds.
constexpr int Borrowed[] = {59, 60, 24};
constexpr int PartCount = 4;

using Parts = std::array<int*, PartCount>;

void BorrowFromAbove(const Parts& parts, int first) {
    for (int i = first; i < PartCount - 1; ++i) {
        const bool hasHigherPart = std::any_of(parts.begin() + i + 1, parts.end(), [](int* part) { return *part > 0; });
        if (!hasHigherPart) return;
        if (*parts[i] != 0) continue;
        *parts[i] = Borrowed[i];
        if (*parts[i + 1] == 0) BorrowFromAbove(parts, i + 1);
        --*parts[i + 1];
    }
}

std::string TwoDigits(int value) { return (value > 9 ? "" : "0") + std::to_string(value); }

}  // namespace

void BeautifulTimeSpan::SetTimeSpan(TimeSpan timeSpan) {
    Seconds = timeSpan.Seconds();
    Minutes = timeSpan.Minutes();
    Hours = timeSpan.Hours();
    Days = timeSpan.Days();
    BorrowFromAbove({&Seconds, &Minutes, &Hours, &Days}, 0);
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
