// Reminds players who have been away for a while that the table is waiting for them.
#pragma once

#include "base/Task.h"
#include "platform/device/LocalNotifications.h"

namespace Tavrinomek::Common {

class INotificationsRepository {
public:
    virtual ~INotificationsRepository() = default;

    virtual Task<> Initialize() = 0;  // never fails

    // Nine reminders over the next three weeks, in place of those of the last start. The fast ones come a minute apart.
    virtual void ScheduleLocalNotifications(bool fastMode) = 0;
};

class NotificationsRepository : public INotificationsRepository {
public:
    explicit NotificationsRepository(LocalNotifications& notifications = LocalNotifications::Instance())
        : _notifications(notifications) {}

    Task<> Initialize() override;
    void ScheduleLocalNotifications(bool fastMode) override;

private:
    LocalNotifications& _notifications;
};

}  // namespace Tavrinomek::Common
