// Brings the game up when it starts: the data of this device first, then the services around it. They hold the player
// up for ten seconds at most, and one who has played here before for a moment; what is still missing by then comes in
// the background. Only the question about ads may take the player longer, until the game opens after half a minute all
// the same.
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
    bool IsPlayerKnown() const;
    Task<> SyncUserData();
    Task<> AskForAdsConsent();
    Task<bool> PrepareAdsConsent();
    Task<> InitializeConfig();
    void HandleDynamicLink();

    Task<> WaitFor(Task<> step, double limit, std::source_location where = std::source_location::current());
    void CompleteStep(InitializationStep step);

    const StartUpServices _services;
    MutableDataSource<InitializationState> _state{{}};
    BehaviorProperty<bool> _isApplicationInitialized{false};
    DataSource<> _onInitializationCompleted;
    BehaviorProperty<std::string> _lobbyInviteRoom{""};
    bool _isDynamicLinkHandled = false;
    double _patience = 10;  // seconds that the services together may still take
};

}  // namespace Tavrinomek::Common
