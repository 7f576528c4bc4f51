// The hidden panel for developers.
#pragma once

#include "presentation/presenters/InternalSettingsPresenter.h"
#include "ui/lists/Adapters.h"
#include "ui/scenes/DialogScene.h"

namespace Tavrinomek::Common {

class ItemsView;

class InternalSettingsDialogScene final : public DialogScene<InternalSettingsPresenter>, public IInternalSettingsView {
    void BindView() override;
    void OnCreateScene() override;
    void OnEnteredScene() override { Presenter().OnViewReady().Forget(); }
    void OnExitScene() override { Presenter().DetachView(); }

    void SetContentState(ContentState state) override;
    void SetAdsTestModeEnabled(bool isEnabled) override { _btnAdTestMode->SetSelected(isEnabled); }
    void SetAdsLoggingEnabled(bool isEnabled) override { _btnAdLogging->SetSelected(isEnabled); }
    void SetFastGameModeEnabled(bool isEnabled) override { _btnFastGameMode->SetSelected(isEnabled); }
    void SetPlayFabRandomModeEnabled(bool isEnabled) override { _btnPlayFabRandomMode->SetSelected(isEnabled); }
    void SetIgnorePlayFabAuthModeEnabled(bool isEnabled) override { _btnIgnorePlayFabMode->SetSelected(isEnabled); }
    void SetGameLoggingEnabled(bool isEnabled) override { _btnGameLogging->SetSelected(isEnabled); }
    void SetCloudHosts(const std::vector<CloudHostViewModel>& cloudHosts) override;
    void SetAdNetworks(const std::vector<AdNetworkViewModel>& adNetworks) override;
    void ShowInterAd(const std::string& placement) override;
    void ShowRewardedAd(const std::string& placement) override;
    void ShowMessageBox(const MessageBoxDialogViewModel& messageBox) override;
    void Close() override { CloseScene(); }
    void CloseGame() override;

    Handle<AbstractButton> _btnShowInter;
    Handle<AbstractButton> _btnShowRewarded;
    Handle<AbstractButton> _btnGetOneMillionChips;
    Handle<AbstractButton> _btnGetOneJackpotTicket;
    Handle<AbstractButton> _btnSpendAllCurrencies;
    Handle<AbstractButton> _btnDisableAllNetworks;
    Handle<AbstractButton> _btnEnableAllNetworks;
    Handle<AbstractButton> _btnDeleteAccount;
    Handle<SelectableButtonView> _btnPlayFabRandomMode;
    Handle<SelectableButtonView> _btnIgnorePlayFabMode;
    Handle<SelectableButtonView> _btnAdTestMode;
    Handle<SelectableButtonView> _btnAdLogging;
    Handle<SelectableButtonView> _btnFastGameMode;
    Handle<SelectableButtonView> _btnGameLogging;
    Handle<ItemsView> _containerCloudHosts;
    Handle<ItemsView> _containerAdNetworks;
    Handle<SceneObject> _contentView;
    Handle<SceneObject> _loaderView;
    const std::shared_ptr<CloudHostsAdapter> _cloudHostsAdapter = std::make_shared<CloudHostsAdapter>();
    const std::shared_ptr<AdNetworksAdapter> _adNetworksAdapter = std::make_shared<AdNetworksAdapter>();

    BOOST_DESCRIBE_CLASS(InternalSettingsDialogScene, (DialogScene), (), (),
                         (_btnShowInter, _btnShowRewarded, _btnGetOneMillionChips, _btnGetOneJackpotTicket,
                          _btnSpendAllCurrencies, _btnDisableAllNetworks, _btnEnableAllNetworks, _btnDeleteAccount,
                          _btnPlayFabRandomMode, _btnIgnorePlayFabMode, _btnAdTestMode, _btnAdLogging, _btnFastGameMode,
                          _btnGameLogging, _containerCloudHosts, _containerAdNetworks, _contentView, _loaderView))
};

}  // namespace Tavrinomek::Common
