// Reports to the analytics service, whose session rests while the game is in the background.
#pragma once

#include "game/records/DominoesEvents.h"
#include "platform/scene/Component.h"
#include "platform/services/Analytics.h"

namespace Tavrinomek::Common {

class AppmetricaService final : public std::enable_shared_from_this<AppmetricaService> {
public:
    static AppmetricaService& Instance();

    AppmetricaService();
    explicit AppmetricaService(std::shared_ptr<IAnalyticsService> analytics) : _analytics(std::move(analytics)) {}

    void Initialize(const std::string& apiKey);  // a service that can't be activated is logged

    // Events before the initialisation wait for it.
    void LogEvent(const std::string& eventName, const EventArgs& args);
    void SetRemoteUserProperty(const std::string& key, const std::string& value);

private:
    const std::shared_ptr<IAnalyticsService> _analytics;
    bool _initialized = false;
    std::map<std::string, std::string> _userProfile;
    std::vector<std::pair<std::string, EventArgs>> _eventsQueue;
};

// Lives on an object that outlives all scenes, and hears when the game goes to the background.
class AppmetricaGateway final : public Component {
public:
    std::shared_ptr<IAnalyticsService> Analytics;

protected:
    void OnStart() override { Analytics->ResumeSession(); }
    void OnApplicationPause(bool isPaused) override;

private:
    bool _actualPauseStatus = false;
};

}  // namespace Tavrinomek::Common
