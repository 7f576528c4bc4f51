#include "storage/notifications/NotificationsRepository.h"

#include <gtest/gtest.h>

#include "base/Clock.h"
#include "base/FrameLoop.h"
#include "core/Collections.h"
#include "platform/canvas/InputEvents.h"

namespace Tavrinomek::Common {
namespace {

class NotificationsRepositoryTest : public testing::Test {
protected:
    NotificationsRepositoryTest() { Clock::Instance().SetLocalOffset({}); }

    std::vector<std::string> ScheduleAt(DateTime now, bool fastMode) {
        Clock::Instance().SetUtcNow(now);
        NotificationsRepository().ScheduleLocalNotifications(fastMode);
        return MapTo(LocalNotifications::Instance().Scheduled(),
                     [](const LocalNotification& notification) { return notification.DueTime().ToString(); });
    }
};

TEST_F(NotificationsRepositoryTest, NobodyIsRemindedAtNight) {
    const auto inTheMorning = ScheduleAt(DateTime(2024, 3, 1, 8), false);
    ASSERT_EQ(inTheMorning.size(), 9u);
    EXPECT_EQ(inTheMorning[0], "2024-03-01 11:00:00");
    EXPECT_EQ(inTheMorning[1], "2024-03-03 18:58:00");

    const auto inTheEvening = ScheduleAt(DateTime(2024, 3, 1, 20, 30), false);
    ASSERT_EQ(inTheEvening.size(), 8u);
    EXPECT_EQ(inTheEvening.front(), "2024-03-03 20:30:00");
    EXPECT_EQ(inTheEvening.back(), "2024-03-22 20:30:00");

    const auto atNight = ScheduleAt(DateTime(2024, 3, 1, 23, 59), true);
    ASSERT_EQ(atNight.size(), 9u);
    EXPECT_EQ(atNight.back(), "2024-03-02 00:08:00");
}

TEST_F(NotificationsRepositoryTest, OnlyWhoeverIsAwayIsReminded) {
    auto& notifications = LocalNotifications::Instance();
    std::vector<std::string> shown;
    notifications.Show = [&](const LocalNotification& notification) { shown.push_back(notification.Body); };
    ScheduleAt(DateTime(2024, 3, 1, 12), true);
    const std::string second = notifications.Scheduled()[1].Body;
    FrameLoop::Instance().RunFor(70);
    InputEvents::Instance().Send(FocusEvent{false});
    FrameLoop::Instance().RunFor(2);
    EXPECT_TRUE(shown.empty()) << "the player was there";
    FrameLoop::Instance().RunFor(50);
    EXPECT_EQ(shown, std::vector{second});

    Clock::Instance().SetUtcNow(DateTime(2024, 3, 1, 12, 7, 30));
    NotificationsRepository().Initialize().Forget();
    FrameLoop::Instance().RunFor(50);
    EXPECT_EQ(shown.size(), 2u);
    EXPECT_EQ(notifications.Scheduled().size(), 1u);
}

}  // namespace
}  // namespace Tavrinomek::Common
