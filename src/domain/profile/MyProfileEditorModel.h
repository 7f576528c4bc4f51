// The player's own profile while they edit it: name, avatar and country, and the social account that can lend them its
// name and picture. Nothing counts before it is saved.
#pragma once

#include "base/Task.h"
#include "base/flow/Property.h"
#include "game/records/Options.h"

namespace Tavrinomek::Common {

class IAnalyticsManager;
class IFacebookRepository;
class IPlayersRepository;
class IResourcesRepository;
class IUsersRepository;

class IMyProfileEditorModel {
public:
    virtual ~IMyProfileEditorModel() = default;

    virtual Task<> Initialize() = 0;
    virtual const IProperty<OperationState>& LoadingState() const = 0;

    virtual const IProperty<std::string>& UserName() const = 0;
    virtual const IProperty<std::string>& UserAvatar() const = 0;
    virtual const IProperty<std::string>& UserCountry() const = 0;
    virtual const IProperty<std::vector<std::string>>& AvailableAvatars() const = 0;  // the present one comes first
    virtual const IProperty<std::vector<std::string>>& AvailableCountries() const = 0;

    // A change that isn't possible now is ignored; the view of the name is told the kept one.
    virtual void SetUserName(const std::string& name) = 0;
    virtual void SetUserAvatar(const std::string& avatar) = 0;
    virtual void SetUserCountry(const std::string& country) = 0;
    virtual bool HasChanges() const = 0;

    // One of the three at a time; another one meanwhile ends at once and does nothing.
    virtual Task<> Save() = 0;
    virtual Task<> ConnectFacebookAccount() = 0;  // OperationCancelled when the player didn't sign in
    virtual Task<> DisconnectFacebookAccount() = 0;
    virtual const IProperty<OperationState>& SavingState() const = 0;
    virtual const IProperty<bool>& IsFacebookAccountConencted() const = 0;
    virtual bool IsFacebookAvailable() const = 0;  // else nobody can connect an account
};

class MyProfileEditorModel final : public IMyProfileEditorModel,
                                   public std::enable_shared_from_this<MyProfileEditorModel> {
public:
    struct Services {
        std::shared_ptr<IPlayersRepository> Players;
        std::shared_ptr<IUsersRepository> Users;
        std::shared_ptr<IResourcesRepository> Resources;
        std::shared_ptr<IFacebookRepository> Facebook;
        std::shared_ptr<IAnalyticsManager> Analytics;
    };
    MyProfileEditorModel();
    explicit MyProfileEditorModel(Services services) : _services(std::move(services)) {}

    Task<> Initialize() override;
    const IProperty<OperationState>& LoadingState() const override { return _loadingState; }

    const IProperty<std::string>& UserName() const override { return _userName; }
    const IProperty<std::string>& UserAvatar() const override { return _userAvatar; }
    const IProperty<std::string>& UserCountry() const override { return _userCountry; }
    const IProperty<std::vector<std::string>>& AvailableAvatars() const override { return _availableAvatars; }
    const IProperty<std::vector<std::string>>& AvailableCountries() const override { return _availableCountries; }

    void SetUserName(const std::string& name) override;
    void SetUserAvatar(const std::string& avatar) override;
    void SetUserCountry(const std::string& country) override;
    bool HasChanges() const override;

    Task<> Save() override { return Perform(&MyProfileEditorModel::SaveProfile); }
    Task<> ConnectFacebookAccount() override { return Perform(&MyProfileEditorModel::Connect); }
    Task<> DisconnectFacebookAccount() override { return Perform(&MyProfileEditorModel::Disconnect); }
    const IProperty<OperationState>& SavingState() const override { return _savingState; }
    const IProperty<bool>& IsFacebookAccountConencted() const override { return _isFacebookAccountConnected; }
    bool IsFacebookAvailable() const override;

private:
    struct Profile {
        std::string Name;
        std::string Avatar;
        std::string Country;
    };

    Task<> Load();
    Task<> Perform(Task<> (MyProfileEditorModel::*operation)());
    Task<> SaveProfile();
    Task<> Connect();
    Task<> Disconnect();
    Task<bool> Login();
    Task<> UpdateProfile(Profile profile);

    bool IsSaving() const { return _savingState.Get() == OperationState::InProgress; }
    Profile GetProfile() const;
    void SetProfile(const Profile& profile);

    // The player's own profile is kept on the device, so that it is there again after a social account.
    Profile GetOwnProfile() const;
    void KeepOwnProfile(const Profile& profile) const;

    const Services _services;
    BehaviorProperty<std::string> _userName{""};
    BehaviorProperty<std::string> _userAvatar{""};
    BehaviorProperty<std::string> _userCountry{""};
    BehaviorProperty<bool> _isFacebookAccountConnected{false};
    BehaviorProperty<std::vector<std::string>> _availableAvatars{{}};
    BehaviorProperty<std::vector<std::string>> _availableCountries{{}};
    BehaviorProperty<OperationState> _loadingState{OperationState::None};
    BehaviorProperty<OperationState> _savingState{OperationState::None};
    Profile _saved;  // as it was loaded or saved last
};

}  // namespace Tavrinomek::Common
