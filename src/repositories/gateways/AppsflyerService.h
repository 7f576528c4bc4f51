// Tells the attribution service every event of the game, and finds out from it where the player has come from.
#pragma once

#include "base/DateTime.h"
#include "base/Task.h"
#include "game/records/DominoesEvents.h"
#include "platform/services/Attribution.h"

namespace Tavrinomek::Common {

class AppsflyerService final : public std::enable_shared_from_this<AppsflyerService> {
public:
    using ConversationData = IAttributionService::Data;

    static AppsflyerService& Instance();

    AppsflyerService();
    explicit AppsflyerService(std::shared_ptr<IAttributionService> attribution)
        : _attribution(std::move(attribution)) {}

    // A service that can't be started is logged.
    void Initialize(const std::string& devKey, const std::string& storeAppId);

    // Events before the initialisation wait for it.
    void LogEvent(const std::string& eventName, const EventArgs& args);

    // Nothing when it can't be had, or not in time. Throws before the initialisation.
    Task<ConversationData> GetConversationData() const;
    Task<ConversationData> GetConversationData(TimeSpan timeout) const;
    std::string AppsFlyerId() const { return _attribution->DeviceId(); }

private:
    const std::shared_ptr<IAttributionService> _attribution;
    std::optional<TaskCompletionSource<ConversationData>> _conversationDataTask;  // from the initialisation on
    std::vector<std::pair<std::string, EventArgs>> _eventsQueue;
};

}  // namespace Tavrinomek::Common
