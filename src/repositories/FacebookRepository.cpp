#include "repositories/FacebookRepository.h"

#include "cloud/FacebookService.h"
#include "core/Log.h"

namespace Tavrinomek::Common {

namespace {

FacebookCredentials ToCredentials(const SocialLoginAnswer& answer) {
    return {!answer.UserId.empty(), answer.AuthToken, answer.AccessToken};
}

}  // namespace

FacebookRepository::FacebookRepository() : FacebookRepository(FacebookService::Instance().shared_from_this()) {}

Task<> FacebookRepository::Initialize() { return WithoutResult(_service->Initialize()); }

bool FacebookRepository::IsAvailable() const { return _service->HasAccounts(); }
bool FacebookRepository::IsLoggedIn() const { return _service->IsLoggedIn(); }

void FacebookRepository::Logout() {
    try {
        _service->Logout();
    } catch (const std::exception& failure) {
        Log::Warning(failure);
    }
}

Task<std::optional<FacebookCredentials>> FacebookRepository::Login() {
    co_return ToCredentials(co_await _service->Login());
}

Task<std::optional<FacebookCredentials>> FacebookRepository::GetFacebookAppLoginStatus() {
    co_return ToCredentials(co_await _service->GetFacebookAppLoginStatus());
}

Task<std::optional<FacebookAccount>> FacebookRepository::GetAccount() {
    const auto account = co_await _service->GetMyFacebookProfile();
    if (account.Id.empty()) co_return std::nullopt;
    co_return FacebookAccount{account.Id, account.Name, account.Picture};
}

void FacebookRepository::LogEvent(const std::string& eventName, const EventArgs& args) {
    _service->LogEvent(eventName, args);
}

}  // namespace Tavrinomek::Common
