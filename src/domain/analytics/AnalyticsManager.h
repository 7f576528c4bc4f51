// Reports what happens in the game to all analytics services at once.
#pragma once

#include <memory>

#include "game/records/DominoesEvents.h"
#include "storage/stores/SessionDataRepository.h"

namespace Tavrinomek::Common {

class IAppsflyerRepository;
class IFacebookRepository;
class IFirebaseRepository;

class IAnalyticsManager {
public:
    virtual ~IAnalyticsManager() = default;

    // Every event says in which session of this device it happened, from 1 on.
    virtual void LogRegularEvent(const std::string& eventName, EventArgs args = {}) = 0;

    // Only the first time on this device; false when it was reported before.
    virtual bool LogOneTimeEvent(const std::string& eventName, EventArgs args = {}) = 0;

    // Counts without reporting. The name may be written in any case.
    virtual void AccumulateEvent(const std::string& eventName) = 0;
    virtual int GetEventsCount(const std::string& eventName) const = 0;
};

class AnalyticsManager final : public IAnalyticsManager {
public:
    AnalyticsManager();
    AnalyticsManager(std::shared_ptr<IAppsflyerRepository> appsflyer, std::shared_ptr<IFirebaseRepository> firebase,
                     std::shared_ptr<IFacebookRepository> facebook,
                     SessionDataRepository& session = SessionDataRepository::Instance());

    void LogRegularEvent(const std::string& eventName, EventArgs args) override;
    bool LogOneTimeEvent(const std::string& eventName, EventArgs args) override;
    void AccumulateEvent(const std::string& eventName) override;
    int GetEventsCount(const std::string& eventName) const override;

private:
    const std::shared_ptr<IAppsflyerRepository> _appsflyer;
    const std::shared_ptr<IFirebaseRepository> _firebase;
    const std::shared_ptr<IFacebookRepository> _facebook;
    SessionDataRepository& _session;
};

}  // namespace Tavrinomek::Common
