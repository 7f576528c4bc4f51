// The service that counts how a game is used, session by session.
#pragma once

#include <map>
#include <memory>
#include <string>

#include "platform/services/EventsFile.h"
#include "platform/services/ServiceSettings.h"

namespace Engine {

struct AnalyticsConfig {
    std::string ApiKey;
    int SessionTimeout = 80;  // seconds in the background after which a new session begins
    bool Logs = false;
    bool HandleFirstActivationAsUpdate = false;
    bool StatisticsSending = true;
    bool LocationTracking = false;
};

class IAnalyticsService {
public:
    virtual ~IAnalyticsService() = default;

    virtual void Activate(const AnalyticsConfig& config) = 0;  // may throw
    virtual void ResumeSession() = 0;
    virtual void PauseSession() = 0;
    virtual void ReportEvent(const std::string& event, const EventsFile::Args& args) = 0;
    virtual void ReportUserProfile(const std::map<std::string, std::string>& profile) = 0;
};

// Sends nothing anywhere.
class AnalyticsRecorder final : public IAnalyticsService, public std::enable_shared_from_this<AnalyticsRecorder> {
public:
    // Refuses: can't be activated.
    struct Settings : ServiceBehaviour {
        std::string File;  // gets every event; see EventsFile
    };

    static AnalyticsRecorder& Instance();
    AnalyticsRecorder();  // as the settings file says
    explicit AnalyticsRecorder(Settings settings) : _settings(std::move(settings)) {}

    void Activate(const AnalyticsConfig& config) override;
    void ResumeSession() override {}
    void PauseSession() override {}
    void ReportEvent(const std::string& event, const EventsFile::Args& args) override;
    void ReportUserProfile(const std::map<std::string, std::string>&) override {}

private:
    const Settings _settings;
};
BOOST_DESCRIBE_STRUCT(AnalyticsRecorder::Settings, (ServiceBehaviour), (File))

}  // namespace Engine
