// The game's one way to the platform that it lives on. Events wait until the platform is there; whatever else is asked
// of one that isn't available gets a neutral answer.
#pragma once

#include <map>
#include <optional>
#include <string>

#include "base/flow/Property.h"
#include "cloud/IRemoteConfigProvider.h"
#include "game/records/DominoesEvents.h"
#include "platform/services/AppPlatform.h"

namespace Tavrinomek::Common {

class FirebaseService final : public IRemoteConfigProvider, public std::enable_shared_from_this<FirebaseService> {
public:
    static FirebaseService& Instance();

    FirebaseService();
    explicit FirebaseService(std::shared_ptr<IAppPlatform> platform) : _platform(std::move(platform)) {}

    Task<> Initialize();  // never fails; asks anew for a platform that wasn't available

    void LogEvent(const std::string& eventName, const EventArgs& args);
    void SetUserProperty(const std::string& key, const std::string& value);
    Task<> InitializeRemoteNotifications();

    // Empty when the platform doesn't answer in time.
    Task<std::map<std::string, std::string>> GetRemoteConfig() override;

    // None when the platform isn't available. May fail.
    Task<std::optional<std::string>> CreateDynamicLinkAsync(LongLink link);

    const ISource<std::string>& OnReceiveDynamicLink() const { return _dynamicLinks; }

    // The last one, until somebody has followed it.
    const std::optional<std::string>& LastReceivedDynamicLink() const { return _lastDynamicLink; }
    void ForgetDynamicLink() { _lastDynamicLink.reset(); }

private:
    Task<> PerformInitialization();
    bool CheckAvailability() const;

    const std::shared_ptr<IAppPlatform> _platform;
    Task<> _initializationTask;  // the latest one, shared by all who wait for it
    bool _initialized = false;
    bool _serviceAvailable = false;
    bool _isRegisteredForMessages = false;
    std::vector<std::pair<std::string, EventArgs>> _eventsQueue;
    EventsSource<std::string> _dynamicLinks;
    std::optional<std::string> _lastDynamicLink;
};

}  // namespace Tavrinomek::Common
