// When the competitions begin and end. All of them follow the calendar, at midnight UTC.
#pragma once

#include <cstdint>
#include <string>

namespace Tavrinomek::Common {

// One run of a competition: a day, a month or a season of two days.
struct Period {
    int32_t Number = 0;  // they are counted on without a gap
    int64_t Start = 0;   // in seconds since 1970
    int64_t End = 0;

    int32_t Seconds() const { return int32_t(End - Start); }
};

Period FindPeriod(const std::string& competition, int64_t time);

// Any that has been within the last year; throws std::out_of_range for others, and for those to come.
Period FindPeriod(const std::string& competition, int32_t number, int64_t now);

}  // namespace Tavrinomek::Common
