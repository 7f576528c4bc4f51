// Signs players in with their account in a social network.
#pragma once

#include <memory>
#include <string>

#include "base/Task.h"
#include "platform/services/EventsFile.h"
#include "platform/services/ServiceSettings.h"

namespace Engine {

struct SocialAccount {
    std::string Id;  // empty: there is none
    std::string Name;
    std::string Picture;
};
BOOST_DESCRIBE_STRUCT(SocialAccount, (), (Id, Name, Picture))

struct SocialLoginAnswer {
    std::string UserId;       // empty: not logged in
    std::string AccessToken;  // both are secrets
    std::string AuthToken;
};

// Every task ends, on the main thread, and may fail.
class ISocialLogin {
public:
    virtual ~ISocialLogin() = default;

    virtual Task<bool> Initialize() = 0;
    virtual bool HasAccounts() const = 0;  // else nobody can log in
    virtual bool IsLoggedIn() const = 0;
    virtual Task<SocialLoginAnswer> LogIn() = 0;
    virtual Task<SocialLoginAnswer> GetLoginStatus() = 0;
    virtual void LogOut() = 0;
    virtual Task<SocialAccount> GetAccount() = 0;
    virtual void LogEvent(const std::string& event, const EventsFile::Args& args) = 0;
};

// Nobody has an account unless the settings name one.
class AccountOfSettings final : public ISocialLogin, public std::enable_shared_from_this<AccountOfSettings> {
public:
    // Refuses: can't be initialised. Fails: whatever is asked of it.
    struct Settings : ServiceBehaviour {
        SocialAccount Account;
        std::string File;  // gets every event; see EventsFile
    };

    static AccountOfSettings& Instance();
    AccountOfSettings();  // as the settings file says
    explicit AccountOfSettings(Settings settings) : _settings(std::move(settings)) {}

    Task<bool> Initialize() override;
    bool HasAccounts() const override { return !_settings.Account.Id.empty(); }
    bool IsLoggedIn() const override;
    Task<SocialLoginAnswer> LogIn() override;
    Task<SocialLoginAnswer> GetLoginStatus() override;
    void LogOut() override;
    Task<SocialAccount> GetAccount() override;
    void LogEvent(const std::string& event, const EventsFile::Args& args) override;

private:
    Task<> Answer() const;

    const Settings _settings;
};
BOOST_DESCRIBE_STRUCT(AccountOfSettings::Settings, (ServiceBehaviour), (Account, File))

}  // namespace Engine
