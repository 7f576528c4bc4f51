/*
 * Holds analytics events back until the first check of the platform is over, and forwards other
 * requests only if that check has succeeded. PerformInitialization() sets the two flags that steer
 * the rest: _initialized ends the queueing whatever the outcome, _serviceAvailable opens the way
 * to the platform. Remote configuration, links and message registration await Initialize()
 * themselves, so their callers need not do it first.
 */
#include "cloud/FirebaseService.h"

#include "base/Singletons.h"
#include "core/Log.h"
#include "core/async/Async.h"

namespace Tavrinomek::Common {

namespace {

constexpr TimeSpan RequestsTimeout = TimeSpan::Of(0, 0, 0, 10);
constexpr TimeSpan SessionTimeout = TimeSpan::Of(0, 1, 0, 0);

}  // namespace

FirebaseService& FirebaseService::Instance() { return Singletons::Get<FirebaseService>(); }

FirebaseService::FirebaseService() : FirebaseService(DesktopPlatform::Instance().shared_from_this()) {}

Task<> FirebaseService::Initialize() {
    if (_serviceAvailable) return CompletedTask();
    // Callers during an attempt share its task. One that ended without a platform isn't reused, so
    // the next call checks again.
    const bool isUnderWay = _initializationTask.IsValid() && !_initializationTask.IsCompleted();
    if (!isUnderWay) _initializationTask = PerformInitialization();
    return _initializationTask;
}

Task<> FirebaseService::PerformInitialization() {
    try {
        _serviceAvailable = co_await _platform->CheckDependencies();
    } catch (...) {
        Log::PublicWarning(std::current_exception());
    }
    if (_serviceAvailable) {
        _platform->SetAnalyticsCollectionEnabled(true);
        _platform->SetSessionTimeout(SessionTimeout);
        _platform->OnLinkOpened().Subscribe(Bind(this, [this](const std::string& link) {
            // Stored before it is announced, so that a subscriber can already read it as the last
            // link, or forget it.
            _lastDynamicLink = link;
            _dynamicLinks.Accept(link);
        }));
    }
    // Must precede the replay, or LogEvent() would queue the same events again. Without a platform
    // they are dropped there.
    _initialized = true;
    for (const auto& [eventName, args] : std::exchange(_eventsQueue, {})) LogEvent(eventName, args);
}

bool FirebaseService::CheckAvailability() const {
    if (!_serviceAvailable) Log::Warning("Firebase service is not available");
    return _serviceAvailable;
}

void FirebaseService::LogEvent(const std::string& eventName, const EventArgs& args) {
    if (!_initialized)
        _eventsQueue.emplace_back(eventName, args);
    else if (CheckAvailability())
        _platform->LogEvent(eventName, args);
}

void FirebaseService::SetUserProperty(const std::string& key, const std::string& value) {
    if (CheckAvailability()) _platform->SetUserProperty(key, value);
}

Task<> FirebaseService::InitializeRemoteNotifications() {
    // Marked before the wait, so a second call made meanwhile turns back too.
    if (std::exchange(_isRegisteredForMessages, true)) {
        Log::Warning("InitializeRemoteNotifications() called second time!");
        co_return;
    }
    co_await Initialize();
    if (_serviceAvailable) _platform->RegisterForMessages();
}

Task<std::map<std::string, std::string>> FirebaseService::GetRemoteConfig() {
    co_await Initialize();
    if (!CheckAvailability()) co_return std::map<std::string, std::string>();
    const auto fetch = _platform->FetchRemoteConfig();
    fetch.Forget();
    co_await Timeout(fetch, RequestsTimeout);
    co_return GetResult(fetch, {});
}

Task<std::optional<std::string>> FirebaseService::CreateDynamicLinkAsync(LongLink link) {
    co_await Initialize();
    if (!CheckAvailability()) co_return std::nullopt;
    co_return co_await _platform->CreateShortLink(std::move(link));
}

}  // namespace Tavrinomek::Common
