// A duration as a countdown shows it: whole minutes have begun to run out already. Exactly 5 minutes read as 04:59, a
// day as 23 hours, 59 minutes and 59 seconds.
#pragma once

#include <string>

#include "base/DateTime.h"

namespace Tavrinomek::Core {

struct BeautifulTimeSpan {
    int Seconds = 0;
    int Minutes = 0;
    int Hours = 0;
    int Days = 0;

    BeautifulTimeSpan() = default;
    explicit BeautifulTimeSpan(TimeSpan timeSpan) { SetTimeSpan(timeSpan); }

    void SetTimeSpan(TimeSpan timeSpan);
    TimeSpan Duration() const { return TimeSpan::Of(Days, Hours, Minutes, Seconds); }
    bool IsEmpty() const { return Seconds <= 0 && Minutes <= 0 && Hours <= 0 && Days <= 0; }

    struct Format {
        std::string Divider = ":";
        bool IncludeSeconds = true;  // they are shown anyway when there are no days
        bool IncludeHours = false;   // also when there are none
        std::string DaysAbbreviation = {};
        std::string HoursAbbreviation = {};
        std::string MinutesAbbreviation = {};
        std::string SecondsAbbreviation = {};
    };
    std::string ToString() const { return ToString(Format()); }
    std::string ToString(const Format& format) const;

    bool operator==(const BeautifulTimeSpan&) const = default;
};

}  // namespace Tavrinomek::Core
