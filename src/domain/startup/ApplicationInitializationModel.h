// Brings the game up when it starts: the data of this device first, then the services around it. After 30 seconds at
// the latest the player may play; what is still missing by then comes in the background.
#pragma once

#include "base/flow/Property.h"
#include "domain/startup/StartUpFunctions.h"
#include "game/records/InitializationState.h"

namespace Tavrinomek::Common {

class IApplicationInitializationModel {
public:
    virtual ~IApplicationInitializationModel() = default;

    virtual void InitializeApplication() = 0;  // once; later calls do nothing

    virtual const ISource<InitializationState>& OnInitializationStateChanged() const = 0;
    virtual const IProperty<bool>& IsApplicationInitialized() const = 0;
    virtual const ISource<>& OnInitializationCompleted() const = 0;

    // The room to which a friend's link has invited the player; empty when there is none. Known at completion.
    virtual const IProperty<std::string>& LobbyInviteRoom() const = 0;
};

class ApplicationInitializationModel final : public IApplicationInitializationModel,
                                             public std::enable_shared_from_this<ApplicationInitializationModel> {
public:
    explicit ApplicationInitializationModel(StartUpServices services = StartUpServices::Usual());

    void InitializeApplication() override;

    const ISource<InitializationState>& OnInitializationStateChanged() const override { return _state; }
    const IProperty<bool>& IsApplicationInitialized() const override { return _isApplicationInitialized; }
    const ISource<>& OnInitializationCompleted() const override { return _onInitializationCompleted; }
    const IProperty<std::string>& LobbyInviteRoom() const override { return _lobbyInviteRoom; }

private:
    Task<> Start();
    Task<> PerformAppExpectedInitialization();  // the 30 seconds, as the progress shows them

    // The steps of the start, in their order. One that throws ends it.
    Task<> PerformAppRealInitialization();
    void InitializeAppLocalData();
    Task<> SyncUserData();
    Task<> AskForAdsConsent();
    Task<bool> PrepareAdsConsent();
    Task<> InitializeConfig();
    void HandleDynamicLink();

    void CompleteStep(InitializationStep step);

    const StartUpServices _services;
    MutableDataSource<InitializationState> _state{{}};
    BehaviorProperty<bool> _isApplicationInitialized{false};
    DataSource<> _onInitializationCompleted;
    BehaviorProperty<std::string> _lobbyInviteRoom{""};
    bool _isDynamicLinkHandled = false;
};

}  // namespace Tavrinomek::Common
