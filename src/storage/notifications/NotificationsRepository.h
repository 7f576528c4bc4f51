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

class FirebaseService;

class NotificationsRepository : public INotificationsRepository,
                                public std::enable_shared_from_this<NotificationsRepository> {
public:
    NotificationsRepository();
    NotificationsRepository(LocalNotifications& notifications, std::shared_ptr<FirebaseService> messages)
        : _notifications(notifications), _messages(std::move(messages)) {}

    Task<> Initialize() override;
    void ScheduleLocalNotifications(bool fastMode) override;

private:
    LocalNotifications& _notifications;
    const std::shared_ptr<FirebaseService> _messages;
};

}  // namespace Tavrinomek::Common
