#include "platform/services/PlayerProfile.h"

#include "base/Singletons.h"

namespace Engine {

ProfileOfSettings& ProfileOfSettings::Instance() { return Singletons::Get<ProfileOfSettings>(); }

ProfileOfSettings::ProfileOfSettings() : ProfileOfSettings(ReadServiceSettings<Settings>("PlayerProfile")) {}

Task<PlayerAccount> ProfileOfSettings::LogIn(std::string) {
    co_await _settings.Work();
    if (_settings.Fails) throw std::runtime_error("the player's profile can't be reached");
    co_return _settings.Account;
}

}  // namespace Engine
