// Reports what happens in the game to all analytics services at once.
#pragma once

#include "game/records/DominoesEvents.h"

namespace Tavrinomek::Common {

class IAnalyticsManager {
public:
    virtual ~IAnalyticsManager() = default;

    virtual void LogRegularEvent(const std::string& eventName, EventArgs args) = 0;
    void LogRegularEvent(const std::string& eventName) { LogRegularEvent(eventName, {}); }

    // Only the first time on this device; false when it was reported before.
    virtual bool LogOneTimeEvent(const std::string& eventName, EventArgs args) = 0;
    bool LogOneTimeEvent(const std::string& eventName) { return LogOneTimeEvent(eventName, {}); }

    // Counts without reporting. The name may be written in any case.
    virtual void AccumulateEvent(const std::string& eventName) = 0;
    virtual int GetEventsCount(const std::string& eventName) const = 0;
};

}  // namespace Tavrinomek::Common
