// The player's account in the social network: signing in and out, and what they are called there.
#pragma once

#include "base/Task.h"
#include "game/records/DominoesEvents.h"
#include "game/records/Player.h"

namespace Tavrinomek::Common {

class IFacebookRepository {
public:
    virtual ~IFacebookRepository() = default;

    virtual Task<> Initialize() = 0;
    virtual bool IsLoggedIn() const = 0;
    virtual void Logout() = 0;

    // All three are none when the network gives no answer.
    virtual Task<std::optional<FacebookCredentials>> Login() = 0;
    virtual Task<std::optional<FacebookCredentials>> GetFacebookAppLoginStatus() = 0;
    virtual Task<std::optional<FacebookAccount>> GetAccount() = 0;

    virtual void LogEvent(const std::string& eventName, const EventArgs& args) = 0;
};

}  // namespace Tavrinomek::Common
