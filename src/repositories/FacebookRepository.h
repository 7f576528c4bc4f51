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
    virtual bool IsAvailable() const = 0;  // somebody could log in
    virtual bool IsLoggedIn() const = 0;
    virtual void Logout() = 0;

    // All three are none when the network gives no answer.
    virtual Task<std::optional<FacebookCredentials>> Login() = 0;
    virtual Task<std::optional<FacebookCredentials>> GetFacebookAppLoginStatus() = 0;
    virtual Task<std::optional<FacebookAccount>> GetAccount() = 0;

    virtual void LogEvent(const std::string& eventName, const EventArgs& args) = 0;
};

class FacebookService;

class FacebookRepository final : public IFacebookRepository, public std::enable_shared_from_this<FacebookRepository> {
public:
    FacebookRepository();
    explicit FacebookRepository(std::shared_ptr<FacebookService> service) : _service(std::move(service)) {}

    Task<> Initialize() override;
    bool IsAvailable() const override;
    bool IsLoggedIn() const override;
    void Logout() override;
    Task<std::optional<FacebookCredentials>> Login() override;
    Task<std::optional<FacebookCredentials>> GetFacebookAppLoginStatus() override;
    Task<std::optional<FacebookAccount>> GetAccount() override;
    void LogEvent(const std::string& eventName, const EventArgs& args) override;

private:
    const std::shared_ptr<FacebookService> _service;
};

}  // namespace Tavrinomek::Common
