// Notifications of the desktop that come at a set time, while the game runs. They call those who are away: one whose
// time comes while the player looks at the game, or while the game is closed, is dropped.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include <boost/describe.hpp>

#include "base/DateTime.h"
#include "base/Task.h"

namespace Engine {

struct LocalNotification {
    std::string Title;
    std::string Body;
    int64_t DueTicks = 0;  // by the local clock

    DateTime DueTime() const { return DateTime(DueTicks); }
};
BOOST_DESCRIBE_STRUCT(LocalNotification, (), (Title, Body, DueTicks))

class LocalNotifications : public std::enable_shared_from_this<LocalNotifications> {
public:
    static LocalNotifications& Instance();

    LocalNotifications();

    // What earlier starts of the game have scheduled counts from now on.
    void Start();

    void Schedule(std::vector<LocalNotification> notifications);  // in place of all others
    const std::vector<LocalNotification>& Scheduled() const { return _scheduled; }

    // Puts it on the desktop; a test listens here.
    std::function<void(const LocalNotification&)> Show = ShowOnDesktop;

private:
    static void ShowOnDesktop(const LocalNotification& notification);

    Task<> Watch();
    std::vector<LocalNotification> TakeDue();

    std::vector<LocalNotification> _scheduled;
    bool _isWatching = false;
    bool _isGameSeen = true;
};

}  // namespace Engine
