#include "app/device/DayTracker.h"

#include <gtest/gtest.h>

#include "app/device/GameSession.h"
#include "base/Clock.h"
#include "base/Log.h"
#include "platform/device/Preferences.h"

namespace Tavrinomek::Core {
namespace {

const DateTime FirstDay(2026, 3, 27, 22, 30);

struct DayTrackerTest : testing::Test {
    DayTracker Tracker;

    void TrackOffsets(const std::vector<int>& offsets) {
        for (const int offset : offsets) Tracker.Track(FirstDay + TimeSpan::Of(offset, 0, 0, 0));
    }
};

TEST_F(DayTrackerTest, TellsHowOftenThePlayerCameBack) {
    struct Case {
        std::vector<int> Tracked, Retentions;
        int Streak, Returns;
    };
    const Case cases[] = {
        {{}, {0}, 1, 0},
        {{0, 0}, {0}, 1, 0},
        {{0, 1, 2}, {0, 1, 2}, 3, 2},
        {{6, 0, 1, 5, 2}, {0, 1, 2, 5, 6}, 2, 4},
        {{0, 1, 4}, {0, 1, 4}, 1, 2},
    };
    for (const auto& [tracked, retentions, streak, returns] : cases) {
        Preferences::Instance().Delete("ocg-odt-history");
        TrackOffsets(tracked);
        EXPECT_EQ(Tracker.GetNDayRetentions(), retentions);
        EXPECT_EQ(Tracker.GetSDayRetention(), streak);
        EXPECT_EQ(Tracker.GetRDayRetention(), returns);
    }
}

TEST_F(DayTrackerTest, DaysAreKeptAsSecondsSinceYearOne) {
    LogCapture log;
    Tracker.TrackByTicks({DateTime(1, 1, 2, 23, 59).Ticks(), DateTime(1, 1, 1, 5).Ticks(), DateTime(1, 1, 2).Ticks()});
    EXPECT_EQ(Preferences::Instance().GetText("ocg-odt-history"), "0|86400|");
    EXPECT_TRUE(log.Contains("DayTracker: history 0|86400|"));
    Tracker.Track(DateTime(1, 1, 3, 12));
    EXPECT_TRUE(log.Contains("DayTracker: current day time 172800"));
}

TEST_F(DayTrackerTest, TheNDayCountsFromTheFirstLocalMidnight) {
    auto& clock = Clock::Instance();
    clock.SetLocalOffset(TimeSpan::Of(0, 2, 0, 0));
    EXPECT_EQ(Tracker.GetCurrentNDay(), 0);
    TrackOffsets({0, 1});
    const std::pair<DateTime, int> cases[] = {{DateTime(2026, 3, 27, 21, 59), 0},
                                              {DateTime(2026, 3, 27, 22), 1},
                                              {DateTime(2026, 4, 26, 21), 30},
                                              {DateTime(2026, 1, 1), 0}};
    for (const auto& [utcNow, days] : cases) {
        clock.SetUtcNow(utcNow);
        EXPECT_EQ(Tracker.GetCurrentNDay(), days) << utcNow.Month() << '-' << utcNow.Day();
    }
}

TEST_F(DayTrackerTest, ADamagedHistoryDoesNoHarm) {
    Preferences::Instance().SetText("ocg-odt-history", "9223372036854775807|-86400|86400|");
    EXPECT_EQ(Tracker.GetNDayRetentions(), std::vector<int>{0});
    EXPECT_GT(Tracker.GetCurrentNDay(), 700'000);
}

TEST(GameSession, EveryProcessIsOneSession) {
    const GameSession first;
    EXPECT_TRUE(first.IsFirstSession());
    first.StartSession();
    first.StartSession();
    EXPECT_TRUE(first.IsFirstSession());

    const GameSession second;
    EXPECT_EQ(second.GetSession(), 1);
    EXPECT_FALSE(second.IsFirstSession());
}

}  // namespace
}  // namespace Tavrinomek::Core
