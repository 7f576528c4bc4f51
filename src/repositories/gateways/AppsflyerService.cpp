#include "repositories/gateways/AppsflyerService.h"

#include "base/Singletons.h"
#include "core/Log.h"
#include "core/async/Async.h"
#include "core/async/MainThreadDispatcher.h"

namespace Tavrinomek::Common {

AppsflyerService& AppsflyerService::Instance() { return Singletons::Get<AppsflyerService>(); }

AppsflyerService::AppsflyerService() : AppsflyerService(AttributionRecorder::Instance().shared_from_this()) {}

void AppsflyerService::Initialize(const std::string& devKey, const std::string& storeAppId) {
    const TaskCompletionSource<ConversationData> found;
    _conversationDataTask = found;
    try {
        _attribution->Start(devKey, storeAppId,
                            OnMainThread(this, [found](const std::optional<ConversationData>& data) {
                                found.TrySetResult(data.value_or(ConversationData()));
                            }));
    } catch (...) {
        Log::PublicWarning("Appsflyer init error!");
        Log::Error(std::current_exception());
    }
    for (const auto& [eventName, args] : std::exchange(_eventsQueue, {})) LogEvent(eventName, args);
}

void AppsflyerService::LogEvent(const std::string& eventName, const EventArgs& args) {
    if (!_conversationDataTask) {
        _eventsQueue.emplace_back(eventName, args);
        Log::PublicInfo("appsflyer: event added to queue " + eventName);
        return;
    }
    constexpr const char* revenue = "af_revenue";
    EventArgs sent = args;
    const bool namesRevenue = std::ranges::any_of(args, [&](const auto& arg) { return arg.first == revenue; });
    if (!namesRevenue) sent.emplace(sent.begin(), revenue, "0");
    Log::Info("appsflyer: log event " + eventName);
    _attribution->SendEvent(eventName, sent);
}

Task<AppsflyerService::ConversationData> AppsflyerService::GetConversationData() const {
    if (!_conversationDataTask) throw std::logic_error("Call Initialize(...) before request conversation data");
    return _conversationDataTask->GetTask();
}

Task<AppsflyerService::ConversationData> AppsflyerService::GetConversationData(TimeSpan timeout) const {
    const auto data = GetConversationData();
    co_await Timeout(data, timeout);
    co_return GetResult(data, ConversationData());
}

}  // namespace Tavrinomek::Common
