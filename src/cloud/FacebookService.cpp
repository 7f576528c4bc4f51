/*
 * Answers logins and profile requests with an empty result when the network's answer fails, and
 * holds events back until the network is available. Until Initialize succeeds, LogEvent only fills
 * the queue; afterwards events go straight to the network.
 */
#include "cloud/FacebookService.h"

#include "base/Singletons.h"
#include "core/Log.h"

namespace Tavrinomek::Common {

namespace {

// The answer; an empty one when the network gives none.
template <class T>
Task<T> ResultOf(Task<T> request) {
    try {
        co_return co_await std::move(request);
    } catch (const std::exception& failure) {
        Log::Error(failure);
    }
    co_return T{};
}

}  // namespace

FacebookService& FacebookService::Instance() { return Singletons::Get<FacebookService>(); }

FacebookService::FacebookService() : FacebookService(AccountOfSettings::Instance().shared_from_this()) {}

Task<bool> FacebookService::Initialize() {
    if (!_isAvailable) _isAvailable = co_await _network->Initialize();
    if (!_isAvailable) co_return false;
    // _isAvailable is set by now, otherwise LogEvent would put these events back into the queue.
    // The queue is emptied first, so another Initialize doesn't send them twice.
    for (const auto& [eventName, args] : std::exchange(_eventsQueue, {})) LogEvent(eventName, args);
    co_return true;
}

Task<SocialLoginAnswer> FacebookService::Login() { return ResultOf(_network->LogIn()); }
Task<SocialLoginAnswer> FacebookService::GetFacebookAppLoginStatus() { return ResultOf(_network->GetLoginStatus()); }

Task<SocialAccount> FacebookService::GetMyFacebookProfile() {
    // The network is asked for the login status only when IsLoggedIn says no. If that fails, the
    // empty UserId counts as not logged in.
    const bool isLoggedIn = IsLoggedIn() || !(co_await GetFacebookAppLoginStatus()).UserId.empty();
    if (!isLoggedIn) co_return SocialAccount{};
    co_return co_await ResultOf(_network->GetAccount());
}

void FacebookService::LogEvent(const std::string& eventName, const EventArgs& args) {
    if (_isAvailable)
        _network->LogEvent(eventName, args);
    else
        _eventsQueue.emplace_back(eventName, args);
}

}  // namespace Tavrinomek::Common
