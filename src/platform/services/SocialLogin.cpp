/*
 * Plays a social network with the single account that the settings name. The requests that return
 * a task first pass through Answer, which waits and may throw, before they touch any state. The
 * login itself is the account's Id kept in Preferences, so LogIn, LogOut and IsLoggedIn work on
 * that one entry.
 */
#include "platform/services/SocialLogin.h"

#include "base/Singletons.h"
#include "platform/device/Preferences.h"

namespace Engine {

namespace {

constexpr const char* LoggedInKey = "social-login";

}  // namespace

AccountOfSettings& AccountOfSettings::Instance() { return Singletons::Get<AccountOfSettings>(); }

AccountOfSettings::AccountOfSettings() : AccountOfSettings(ReadServiceSettings<Settings>("SocialLogin")) {}

Task<> AccountOfSettings::Answer() const {
    co_await _settings.Work();
    if (_settings.Fails) throw std::runtime_error("the social network doesn't answer");
}

Task<bool> AccountOfSettings::Initialize() {
    co_await Answer();
    co_return !_settings.Refuses;
}

bool AccountOfSettings::IsLoggedIn() const {
    // An Id stored for an earlier account doesn't count once the settings name another. The check
    // for empty matters because LogIn stores even an empty Id, which would otherwise match.
    return !_settings.Account.Id.empty() && Preferences::Instance().GetText(LoggedInKey) == _settings.Account.Id;
}

Task<SocialLoginAnswer> AccountOfSettings::LogIn() {
    co_await Answer();
    Preferences::Instance().SetText(LoggedInKey, _settings.Account.Id);
    co_return co_await GetLoginStatus();
}

Task<SocialLoginAnswer> AccountOfSettings::GetLoginStatus() {
    co_await Answer();
    if (!IsLoggedIn()) co_return SocialLoginAnswer{};
    co_return SocialLoginAnswer{.UserId = _settings.Account.Id};
}

void AccountOfSettings::LogOut() { Preferences::Instance().Delete(LoggedInKey); }

Task<SocialAccount> AccountOfSettings::GetAccount() {
    co_await Answer();
    co_return IsLoggedIn() ? _settings.Account : SocialAccount{};
}

void AccountOfSettings::LogEvent(const std::string& event, const EventsFile::Args& args) {
    EventsFile(_settings.File).Write(event, args);
}

}  // namespace Engine
