#include <gtest/gtest.h>

#include "base/Clock.h"
#include "core/text/Localization.h"
#include "core/time/BeautifulTimeSpan.h"
#include "core/time/CloudClock.h"
#include "core/time/Dates.h"

namespace Tavrinomek::Core {
namespace {

TEST(Dates, UnixSeconds) {
    EXPECT_EQ(ToDateTime(0), DateTime(1970, 1, 1));
    EXPECT_EQ(ToUnixTimestamp(DateTime(1970, 1, 1) + TimeSpan::FromSeconds(1.9)), 1);
    EXPECT_EQ(ToUnixTimestamp(DateTime(1970, 1, 1) - TimeSpan::FromSeconds(0.5)), 0);
    EXPECT_EQ(ToDateTime(ToUnixTimestamp(DateTime::MinValue())), DateTime::MinValue());
    EXPECT_EQ(ToUnixTimestamp(ToDateTime(253402300799)), 253402300799);
    EXPECT_EQ(ToDateTime(INT64_MAX), ToDateTime(253402300799));
    EXPECT_EQ(ToDateTime(INT64_MIN), DateTime::MinValue());
}

TEST(Dates, TheTimeThatIsLeft) {
    LocalizationSystem::Instance().SetLanguage(SystemLanguage::English);
    const std::tuple<int, const char*, const char*> spans[] = {
        {0, "", ""},
        {-5, "", ""},
        {59, "0:59", "0m 59s"},
        {125, "2:05", "2m 05s"},
        {3725, "1:02:05", "1h 02m 05s"},
        {86400, "24:00:00", "24h 00m 00s"},
        {30 * 3600, "1d 6h", "1d 6h"},
        {49 * 3600, "2d 1h", "2d 1h"},
    };
    for (const auto& [seconds, plain, localized] : spans) {
        EXPECT_EQ(ConvertToRemainTimeString(TimeSpan::FromSeconds(seconds), false), plain);
        EXPECT_EQ(ConvertToRemainTimeString(TimeSpan::FromSeconds(seconds), true), localized);
    }
}

TEST(CloudClock, TellsTheTimeOfTheCloudWhateverTheDeviceSays) {
    Clock::Instance().SetUtcNow(ToDateTime(1'000'000));
    const auto learn = [](int64_t time, int way) {
        CloudClock::Learn(time, TimeSpan::FromSeconds(way));
        return ToUnixTimestamp(CloudClock::Now());
    };
    EXPECT_EQ(learn(1'090'000, 0), 1'090'000);
    EXPECT_EQ(learn(1'089'991, 8), 1'090'000) << "an answer that took long";
    EXPECT_EQ(learn(1'089'991, 7), 1'089'991) << "the cloud's clock was put right";
    for (const int set : {-86'400, 1}) {
        Clock::Instance().SetUtcNow(Clock::Instance().UtcNow() + TimeSpan::FromSeconds(set));
        EXPECT_EQ(CloudClock::Now(), ToDateTime(1'089'991)) << "the clock of the device was set";
    }
}

TEST(BeautifulTimeSpan, WholeMinutesHaveBegunToRunOut) {
    const BeautifulTimeSpan::Format countdown{.Divider = " ",
                                              .IncludeSeconds = false,
                                              .DaysAbbreviation = "d",
                                              .HoursAbbreviation = "h",
                                              .MinutesAbbreviation = "m",
                                              .SecondsAbbreviation = "s"};
    const std::tuple<TimeSpan, const char*, const char*> spans[] = {
        {TimeSpan::Of(0, 0, 0, 0), "00:00", "00m 00s"},           {TimeSpan::Of(0, 0, 5, 0), "04:59", "04m 59s"},
        {TimeSpan::Of(0, 1, 0, 0), "59:59", "59m 59s"},           {TimeSpan::Of(0, 1, 0, 30), "1:00:30", "1h 00m 30s"},
        {TimeSpan::Of(0, 1, 5, 7), "1:05:07", "1h 05m 07s"},      {TimeSpan::Of(1, 0, 0, 0), "23:59:59", "23h 59m 59s"},
        {TimeSpan::Of(1, 13, 60, 0), "1:13:59:59", "1d 13h 59m"}, {TimeSpan::Of(2, 3, 4, 5), "2:3:04:05", "2d 3h 04m"},
        {TimeSpan::Of(1, 14, 0, 28), "1:14:00:28", "1d 14h 00m"}, {TimeSpan::Of(0, 0, 0, -7), "00:0-7", "00m 0-7s"},
    };
    for (const auto& [span, plain, withUnits] : spans) {
        EXPECT_EQ(BeautifulTimeSpan(span).ToString(), plain);
        EXPECT_EQ(BeautifulTimeSpan(span).ToString(countdown), withUnits);
    }
    EXPECT_TRUE(BeautifulTimeSpan().IsEmpty());
    EXPECT_EQ(BeautifulTimeSpan(TimeSpan::Of(0, 0, 5, 0)).Duration(), TimeSpan::Of(0, 0, 4, 59));
}

}  // namespace
}  // namespace Tavrinomek::Core
