/*
 * Plans the local reminders and starts both local and remote notifications. Each reminder's time
 * is counted from the moment of scheduling, then moved or dropped if it falls into quiet hours,
 * and the whole list is handed over in one call.
 */
#include "storage/notifications/NotificationsRepository.h"

#include "base/Clock.h"
#include "cloud/FirebaseService.h"
#include "core/Log.h"
#include "core/text/Localization.h"
#include "core/text/StringIds.h"

namespace Tavrinomek::Common {

namespace {

struct Reminder {
    int HoursLater;
    StringId Body;
};

constexpr Reminder Reminders[] = {
    {3, StringId::NotificationMsgII},    {48, StringId::NotificationMsgI},  {96, StringId::NotificationMsgIV},
    {144, StringId::NotificationMsgIII}, {216, StringId::NotificationMsgV}, {288, StringId::NotificationMsgVI},
    {360, StringId::NotificationMsgII},  {432, StringId::NotificationMsgI}, {504, StringId::NotificationMsgIV}};

constexpr TimeSpan PrimeTime = TimeSpan::Of(0, 18, 58, 0);

// Quiet from 22:00 up to and including 10:59, since only the hour is compared.
bool IsQuiet(DateTime time) { return time.Hour() >= 22 || time.Hour() <= 10; }

// None for a reminder that would disturb the night after the game was played.
std::optional<DateTime> TimeOf(int reminder, DateTime now) {
    const DateTime due = now + TimeSpan::Of(0, Reminders[reminder].HoursLater, 0, 0);
    if (!IsQuiet(due)) return due;
    // After a game at 20:00 the first reminder would be due at 23:00, and 18:58 on that date has
    // already passed, so it is dropped. Later ones are at least two days away and can move within
    // their date.
    if (reminder == 0) return std::nullopt;
    const DateTime moved = due.Date() + PrimeTime;
    Log::Info("NotificationsManager: notification time moved to " + moved.ToString());
    return moved;
}

}  // namespace

NotificationsRepository::NotificationsRepository()
    : NotificationsRepository(LocalNotifications::Instance(), FirebaseService::Instance().shared_from_this()) {}

Task<> NotificationsRepository::Initialize() {
    // A failure is logged and ends here, so whoever awaits this carries on. If the local start
    // throws, the remote one isn't tried.
    try {
        _notifications.Start();
        co_await _messages->InitializeRemoteNotifications();
    } catch (const std::exception& failure) {
        Log::Error(failure);
    }
}

void NotificationsRepository::ScheduleLocalNotifications(bool fastMode) {
    const DateTime now = Clock::Instance().LocalNow();
    std::vector<LocalNotification> notifications;
    for (int i = 0; i < int(std::size(Reminders)); ++i) {
        // The fast mode skips the check for quiet hours.
        const auto due = fastMode ? now + TimeSpan::Of(0, 0, i + 1, 0) : TimeOf(i, now);
        if (due) notifications.push_back({ToText(StringId::AppName), ToText(Reminders[i].Body), due->Ticks()});
    }
    _notifications.Schedule(std::move(notifications));
}

}  // namespace Tavrinomek::Common
