#include "repositories/gateways/AppmetricaService.h"

#include "base/Singletons.h"
#include "core/Log.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Scenes.h"

namespace Tavrinomek::Common {

AppmetricaService& AppmetricaService::Instance() { return Singletons::Get<AppmetricaService>(); }

AppmetricaService::AppmetricaService() : AppmetricaService(AnalyticsRecorder::Instance().shared_from_this()) {}

void AppmetricaService::Initialize(const std::string& apiKey) {
    if (std::exchange(_initialized, true)) return;
    try {
        _analytics->Activate({.ApiKey = apiKey, .Logs = IsDevelopmentBuild()});
    } catch (...) {
        Log::Error(std::current_exception());
    }
    Scenes::Instance().CreateRoot("AppmetricaGateway").AddComponent<AppmetricaGateway>([&](AppmetricaGateway& gateway) {
        gateway.Analytics = _analytics;
    });
    for (const auto& [eventName, args] : std::exchange(_eventsQueue, {})) LogEvent(eventName, args);
}

void AppmetricaService::LogEvent(const std::string& eventName, const EventArgs& args) {
    if (!_initialized) {
        _eventsQueue.emplace_back(eventName, args);
        Log::PublicInfo("appmetrica: event added to queue " + eventName);
        return;
    }
    Log::Info("appmetrica: log event " + eventName);
    _analytics->ReportEvent(eventName, args);
}

void AppmetricaService::SetRemoteUserProperty(const std::string& key, const std::string& value) {
    _userProfile[key] = value;
    _analytics->ReportUserProfile(_userProfile);
}

void AppmetricaGateway::OnApplicationPause(bool isPaused) {
    if (std::exchange(_actualPauseStatus, isPaused) == isPaused) return;
    if (isPaused)
        Analytics->PauseSession();
    else
        Analytics->ResumeSession();
}

}  // namespace Tavrinomek::Common
