// The platform that an app lives on: it counts events, hands out values that the makers of the game can change from
// afar, makes links short and brings those that players open, and delivers push messages.
#pragma once

#include <map>
#include <memory>
#include <string>

#include "base/DateTime.h"
#include "base/Task.h"
#include "base/flow/DataSource.h"
#include "platform/services/EventsFile.h"
#include "platform/services/ServiceSettings.h"

namespace Engine {

struct LongLink {
    std::string Address;
    std::string ShortPrefix;  // of what it becomes

    // Where the app is found by those who don't have it yet.
    std::string BundleId;
    std::string AppStoreId;
};

// Every task ends, on the main thread. Those that ask something may fail.
class IAppPlatform {
public:
    virtual ~IAppPlatform() = default;

    virtual Task<bool> CheckDependencies() = 0;  // false: nothing else here may be used

    virtual void SetAnalyticsCollectionEnabled(bool isEnabled) = 0;
    virtual void SetSessionTimeout(TimeSpan timeout) = 0;
    virtual void LogEvent(const std::string& event, const EventsFile::Args& args) = 0;
    virtual void SetUserProperty(const std::string& key, const std::string& value) = 0;

    virtual Task<std::map<std::string, std::string>> FetchRemoteConfig() = 0;
    virtual Task<std::string> CreateShortLink(LongLink link) = 0;
    virtual const ISource<std::string>& OnLinkOpened() const = 0;
    virtual void RegisterForMessages() = 0;
};

// This machine. It counts nothing, knows no shorter link than the given one, and nobody sends messages.
class DesktopPlatform final : public IAppPlatform, public std::enable_shared_from_this<DesktopPlatform> {
public:
    // Refuses: is not available. Fails: whatever is asked of it.
    struct Settings : ServiceBehaviour {
        std::string File;                                 // gets every event; see EventsFile
        std::string RemoteConfig = "remote-config.json";  // in the player's folder, before assets/libraries
    };

    static DesktopPlatform& Instance();
    DesktopPlatform();  // as the settings file says
    explicit DesktopPlatform(Settings settings) : _settings(std::move(settings)) {}

    Task<bool> CheckDependencies() override;

    void SetAnalyticsCollectionEnabled(bool) override {}
    void SetSessionTimeout(TimeSpan) override {}
    void LogEvent(const std::string& event, const EventsFile::Args& args) override;
    void SetUserProperty(const std::string&, const std::string&) override {}

    Task<std::map<std::string, std::string>> FetchRemoteConfig() override;
    Task<std::string> CreateShortLink(LongLink link) override;
    const ISource<std::string>& OnLinkOpened() const override { return _onLinkOpened; }
    void RegisterForMessages() override {}

private:
    Task<> Answer() const;
    Task<> WatchLinks();

    const Settings _settings;
    EventsSource<std::string> _onLinkOpened;
    bool _isWatchingLinks = false;
};
BOOST_DESCRIBE_STRUCT(DesktopPlatform::Settings, (ServiceBehaviour), (File, RemoteConfig))

}  // namespace Engine
