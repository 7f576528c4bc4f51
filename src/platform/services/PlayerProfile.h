// The service that knows the account which a player had in an older game.
#pragma once

#include <memory>
#include <string>

#include "base/Task.h"
#include "platform/services/ServiceSettings.h"

namespace Engine {

struct PlayerAccount {
    std::string Id;  // empty: there is none
    std::string Nickname;
    std::string Avatar;
};
BOOST_DESCRIBE_STRUCT(PlayerAccount, (), (Id, Nickname, Avatar))

class IPlayerProfileService {
public:
    virtual ~IPlayerProfileService() = default;
    virtual Task<PlayerAccount> LogIn(std::string deviceId) = 0;  // may fail
};

// Nobody has played an older game here unless the settings name an account.
class ProfileOfSettings final : public IPlayerProfileService, public std::enable_shared_from_this<ProfileOfSettings> {
public:
    struct Settings : ServiceBehaviour {
        PlayerAccount Account;
    };

    static ProfileOfSettings& Instance();
    ProfileOfSettings();  // as the settings file says
    explicit ProfileOfSettings(Settings settings) : _settings(std::move(settings)) {}

    Task<PlayerAccount> LogIn(std::string deviceId) override;

private:
    const Settings _settings;
};
BOOST_DESCRIBE_STRUCT(ProfileOfSettings::Settings, (ServiceBehaviour), (Account))

}  // namespace Engine
