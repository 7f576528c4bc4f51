#include "server/cloud/Calendar.h"

#include <chrono>
#include <stdexcept>

namespace Tavrinomek::Common {

namespace {

using namespace std::chrono;

int64_t StartOfMonth(int32_t number) {
    const year_month_day first = year(number / 12) / month(unsigned(number % 12) + 1) / 1;
    return duration_cast<seconds>(sys_days(first).time_since_epoch()).count();
}

Period FindMonth(int32_t number) { return {number, StartOfMonth(number), StartOfMonth(number + 1)}; }

Period FindDays(int32_t number, int days) {
    const int64_t length = days * 86400;
    return {number, number * length, (number + 1) * length};
}

int DaysOf(const std::string& competition) {
    if (competition == "daily") return 1;
    const bool isInSeasons = competition.starts_with("league") || competition.starts_with("rank-");
    if (!isInSeasons) throw std::logic_error("Calendar.cpp doesn't say how long \"" + competition + "\" lasts");
    return 2;
}

}  // namespace

Period FindPeriod(const std::string& competition, int64_t time) {
    const auto day = floor<days>(sys_seconds(seconds(time)));
    if (competition != "monthly")
        return FindDays(int32_t(day.time_since_epoch().count() / DaysOf(competition)), DaysOf(competition));
    const year_month_day date(day);
    return FindMonth(int(date.year()) * 12 + int(unsigned(date.month())) - 1);
}

Period FindPeriod(const std::string& competition, int32_t number, int64_t now) {
    constexpr int MostBack = 366;
    const int32_t current = FindPeriod(competition, now).Number;
    if (number > current || number < current - MostBack) throw std::out_of_range("there is no such period");
    return competition == "monthly" ? FindMonth(number) : FindDays(number, DaysOf(competition));
}

}  // namespace Tavrinomek::Common
