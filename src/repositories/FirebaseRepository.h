// The links that friends invite each other with, and what the app platform is told about the player.
#pragma once

#include "base/Task.h"
#include "base/flow/Source.h"
#include "game/records/DominoesEvents.h"
#include "game/records/DynamicLinkPayload.h"

namespace Tavrinomek::Common {

class IFirebaseRepository {
public:
    virtual ~IFirebaseRepository() = default;

    virtual Task<> Initialize() = 0;

    // None when the platform isn't there.
    virtual Task<std::optional<std::string>> CreateDynamicLink(DynamicLinkPayload payload) = 0;
    virtual const ISource<DynamicLinkPayload>& OnReceiveDynamicLink() const = 0;
    virtual DynamicLinkPayload LastReceivedDynamicLink() const = 0;

    virtual void SetAppFirstOpenTime(int64_t unixSeconds) = 0;
    virtual void SetUserProperty(const std::string& key, const std::string& value) = 0;
    virtual void LogEvent(const std::string& eventName, const EventArgs& args) = 0;
};

}  // namespace Tavrinomek::Common
