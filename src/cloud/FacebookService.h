// The player's account in a social network. Events wait until the network is there; who can't be logged in isn't.
#pragma once

#include "game/records/DominoesEvents.h"
#include "platform/services/SocialLogin.h"

namespace Tavrinomek::Common {

class FacebookService final : public std::enable_shared_from_this<FacebookService> {
public:
    static FacebookService& Instance();

    FacebookService();
    explicit FacebookService(std::shared_ptr<ISocialLogin> network) : _network(std::move(network)) {}

    Task<bool> Initialize();  // whether the network is available; may fail, and may be tried again

    // None of these fails.
    bool HasAccounts() const { return _network->HasAccounts(); }
    bool IsLoggedIn() const { return _network->IsLoggedIn(); }
    Task<SocialLoginAnswer> Login();
    Task<SocialLoginAnswer> GetFacebookAppLoginStatus();
    Task<SocialAccount> GetMyFacebookProfile();

    void Logout() { _network->LogOut(); }
    void LogEvent(const std::string& eventName, const EventArgs& args);

private:
    const std::shared_ptr<ISocialLogin> _network;
    bool _isAvailable = false;
    std::vector<std::pair<std::string, EventArgs>> _eventsQueue;
};

}  // namespace Tavrinomek::Common
