// The hidden panel for developers: switches for trying things out, servers and ad networks to choose from, a filled or
// an empty purse, and the end of the account.
#pragma once

#include "base/Task.h"
#include "game/records/Ads.h"
#include "presentation/models/ContentState.h"
#include "presentation/models/DialogViewModels.h"
#include "presentation/models/InternalSettingsViewModels.h"
#include "presentation/presenters/Presenter.h"

namespace Tavrinomek::Common {

class AdsModel;
class IAdsRepository;
class ISettingsModel;
class IUsersRepository;
class InternalSettingsModel;

class IInternalSettingsView : public IView {
public:
    virtual void SetContentState(ContentState state) = 0;
    virtual void SetAdsTestModeEnabled(bool isEnabled) = 0;
    virtual void SetAdsLoggingEnabled(bool isEnabled) = 0;
    virtual void SetFastGameModeEnabled(bool isEnabled) = 0;
    virtual void SetPlayFabRandomModeEnabled(bool isEnabled) = 0;
    virtual void SetIgnorePlayFabAuthModeEnabled(bool isEnabled) = 0;
    virtual void SetGameLoggingEnabled(bool isEnabled) = 0;
    virtual void SetCloudHosts(const std::vector<CloudHostViewModel>& cloudHosts) = 0;
    virtual void SetAdNetworks(const std::vector<AdNetworkViewModel>& adNetworks) = 0;
    virtual void ShowInterAd(const std::string& placement) = 0;
    virtual void ShowRewardedAd(const std::string& placement) = 0;
    virtual void ShowMessageBox(const MessageBoxDialogViewModel& messageBox) = 0;
    virtual void Close() = 0;
    virtual void CloseGame() = 0;
};

class InternalSettingsPresenter final : public Presenter<IInternalSettingsView> {
public:
    struct Models {
        std::shared_ptr<AdsModel> Ads;
        std::shared_ptr<IAdsRepository> AdsSettings;
        std::shared_ptr<IUsersRepository> Users;
        std::shared_ptr<ISettingsModel> Settings;
        std::shared_ptr<InternalSettingsModel> InternalSettings;
    };
    InternalSettingsPresenter();
    explicit InternalSettingsPresenter(Models models) : _models(std::move(models)) {}

    Task<> OnViewReady();
    void OnBtnCloseClick() { Tell(&IInternalSettingsView::Close); }

    void OnBtnFastGameModeClick();
    void OnBtnGameLoggingClick();
    void OnBtnPlayFabRandomModeClick();
    void OnBtnIgnorePlayFabModeClick();
    void OnCloudHostClick(const CloudHostViewModel& cloudHost);

    void OnBtnAdsTestModeClick();
    void OnBtnAdLoggingClick();
    void OnBtnShowInterAdClick();
    void OnBtnShowRewardedAdClick();
    void OnAdNetworkClick(const AdNetworkViewModel& adNetwork);
    void OnBtnDisableAllNetworksClick();
    void OnBtnEnabledAllNetworksClick();

    void OnBtnGetOnMillionChipsClick();
    void OnBtnGetOneJackpotTicketClick();
    void OnBtnSpendAllCurrenciesClick();
    Task<> OnBtnDeleteAccountClick();

private:
    void OnAttachView() override;
    void ShowAdSettings();
    Task<> Try(Task<> action);
    void HandleError(const std::exception& failure);

    const Models _models;
    BehaviorProperty<ContentState> _contentState{ContentState::None};
    DataSource<std::vector<AdNetwork>> _adNetworks;
    BehaviorProperty<bool> _adTestModeEnabled{false};
    BehaviorProperty<bool> _adLoggingEnabled{false};
};

}  // namespace Tavrinomek::Common
