/*
 * Keeps the planned notifications in memory with a JSON copy in the preferences, and shows one
 * when it falls due while the game lacks the focus. Start and Schedule fill the list and set off
 * Watch unless it is running already. Watch looks once a second, lets TakeDue remove what is due,
 * and ends when the list is empty. Focus events set the flag that decides between showing and
 * dropping.
 */
#include "platform/device/LocalNotifications.h"

#include <algorithm>

#include <dbus/dbus.h>

#include "base/Clock.h"
#include "base/Guard.h"
#include "base/Json.h"
#include "base/Singletons.h"
#include "platform/canvas/InputEvents.h"
#include "platform/device/Preferences.h"

namespace Engine {

namespace {

constexpr const char* ScheduledKey = "notifications-scheduled";

void Keep(const std::vector<LocalNotification>& scheduled) {
    Preferences::Instance().SetText(ScheduledKey, ToJson(scheduled));
}

// libdbus wants an error set up before use and freed afterwards; tying both to the scope covers
// the throw in ShowOnDesktop too.
struct BusError : DBusError {
    BusError() { dbus_error_init(this); }
    ~BusError() { dbus_error_free(this); }
};

}  // namespace

LocalNotifications& LocalNotifications::Instance() { return Singletons::Get<LocalNotifications>(); }

LocalNotifications::LocalNotifications() {
    InputEvents::Instance().Listen([this](const InputEvent& event) {
        if (const auto* focus = std::get_if<FocusEvent>(&event)) _isGameSeen = focus->HasFocus;
    });
}

void LocalNotifications::Start() {
    const std::string scheduled = Preferences::Instance().GetText(ScheduledKey, "[]");
    Guarded("notifications",
            [&] { _scheduled = FromJson<std::vector<LocalNotification>>(std::string_view(scheduled)); });
    // The result is ignored on purpose: what fell due while the game was closed leaves the list
    // here, before Watch could show it.
    TakeDue();
    if (!_isWatching) Watch().Forget();
}

void LocalNotifications::Schedule(std::vector<LocalNotification> notifications) {
    _scheduled = std::move(notifications);
    Keep(_scheduled);
    // A loop that is already running reads the list afresh at each look, so it picks up the new
    // one without a second loop.
    if (!_isWatching) Watch().Forget();
}

Task<> LocalNotifications::Watch() {
    constexpr double secondsBetweenLooks = 1;
    _isWatching = true;
    while (!_scheduled.empty()) {
        co_await Delay(secondsBetweenLooks);
        const auto due = TakeDue();
        // When several fall due between two looks, only the last in list order is shown.
        if (!due.empty() && !_isGameSeen) Guarded("notifications", [&] { Show(due.back()); });
    }
    _isWatching = false;
}

std::vector<LocalNotification> LocalNotifications::TakeDue() {
    const int64_t now = Clock::Instance().LocalNow().Ticks();
    // Those still to come move to the front, and both groups keep their order. With now = 100, due
    // ticks of 90, 200 and 100 become 200 | 90, 100; a time equal to now is due.
    const auto firstDue = std::stable_partition(_scheduled.begin(), _scheduled.end(),
                                                [&](const auto& notification) { return notification.DueTicks > now; });
    const std::vector<LocalNotification> due(firstDue, _scheduled.end());
    _scheduled.erase(firstDue, _scheduled.end());
    // Saving only after a removal spares the preferences a write at every look.
    if (!due.empty()) Keep(_scheduled);
    return due;
}

// Every desktop listens for this message on the bus of its session.
void LocalNotifications::ShowOnDesktop(const LocalNotification& notification) {
    BusError error;
    DBusConnection* bus = dbus_bus_get(DBUS_BUS_SESSION, &error);
    if (!bus) throw std::runtime_error(error.message);
    // By default libdbus ends the whole process when the session bus goes away; the game should
    // outlive it.
    dbus_connection_set_exit_on_disconnect(bus, false);

    const std::unique_ptr<DBusMessage, decltype(&dbus_message_unref)> message(
        dbus_message_new_method_call("org.freedesktop.Notifications", "/org/freedesktop/Notifications",
                                     "org.freedesktop.Notifications", "Notify"),
        dbus_message_unref);
    // Basic values are appended by address, so even the constants need variables of the exact
    // D-Bus type.
    const char* application = "Dominoes";
    const char* icon = "";
    const char* title = notification.Title.c_str();
    const char* body = notification.Body.c_str();
    const dbus_uint32_t replacesNone = 0;
    const dbus_int32_t usualTime = -1;
    DBusMessageIter arguments;
    DBusMessageIter none;
    // The order and types below have to form the signature susssasa{sv}i that Notify expects; the
    // two empty arrays are part of it and can't be left out.
    dbus_message_iter_init_append(message.get(), &arguments);
    dbus_message_iter_append_basic(&arguments, DBUS_TYPE_STRING, &application);
    dbus_message_iter_append_basic(&arguments, DBUS_TYPE_UINT32, &replacesNone);
    for (const char** text : {&icon, &title, &body}) dbus_message_iter_append_basic(&arguments, DBUS_TYPE_STRING, text);
    dbus_message_iter_open_container(&arguments, DBUS_TYPE_ARRAY, "s", &none);  // buttons
    dbus_message_iter_close_container(&arguments, &none);
    dbus_message_iter_open_container(&arguments, DBUS_TYPE_ARRAY, "{sv}", &none);  // hints
    dbus_message_iter_close_container(&arguments, &none);
    dbus_message_iter_append_basic(&arguments, DBUS_TYPE_INT32, &usualTime);

    dbus_message_set_no_reply(message.get(), true);
    dbus_connection_send(bus, message.get(), nullptr);
    // Sending only queues the message; flushing writes it out, as no loop here serves the
    // connection.
    dbus_connection_flush(bus);
}

}  // namespace Engine
