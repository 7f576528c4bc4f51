#include "screens/InternalSettingsDialogScene.h"

#include "platform/scene/Fields.h"
#include "presentation/IDominoesNavigator.h"
#include "ui/ads/VideoAds.h"
#include "ui/lists/ItemsView.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(InternalSettingsDialogScene)

void InternalSettingsDialogScene::OnCreateScene() {
    DialogScene::OnCreateScene();
    Presenter().AttachView(this);
}

void InternalSettingsDialogScene::BindView() {
    const auto calls = [this](AbstractButton& button, auto operation) {
        button.OnClickListener = [this, operation] { (Presenter().*operation)(); };
    };
    using Panel = InternalSettingsPresenter;
    calls(*_btnAdLogging, &Panel::OnBtnAdLoggingClick);
    calls(*_btnAdTestMode, &Panel::OnBtnAdsTestModeClick);
    calls(*_btnDisableAllNetworks, &Panel::OnBtnDisableAllNetworksClick);
    calls(*_btnEnableAllNetworks, &Panel::OnBtnEnabledAllNetworksClick);
    calls(*_btnFastGameMode, &Panel::OnBtnFastGameModeClick);
    calls(*_btnShowInter, &Panel::OnBtnShowInterAdClick);
    calls(*_btnShowRewarded, &Panel::OnBtnShowRewardedAdClick);
    calls(*_btnSpendAllCurrencies, &Panel::OnBtnSpendAllCurrenciesClick);
    calls(*_btnGetOneJackpotTicket, &Panel::OnBtnGetOneJackpotTicketClick);
    calls(*_btnGetOneMillionChips, &Panel::OnBtnGetOnMillionChipsClick);
    calls(*_btnPlayFabRandomMode, &Panel::OnBtnPlayFabRandomModeClick);
    calls(*_btnIgnorePlayFabMode, &Panel::OnBtnIgnorePlayFabModeClick);
    calls(*_btnGameLogging, &Panel::OnBtnGameLoggingClick);
    _btnDeleteAccount->OnClickListener = [this] { Presenter().OnBtnDeleteAccountClick().Forget(); };

    _adNetworksAdapter->OnClickListener = [this](const auto& network) { Presenter().OnAdNetworkClick(network); };
    _containerAdNetworks->SetAdapter(_adNetworksAdapter);
    _cloudHostsAdapter->OnClickListener = [this](const auto& host) { Presenter().OnCloudHostClick(host); };
    _containerCloudHosts->SetAdapter(_cloudHostsAdapter);
}

void InternalSettingsDialogScene::SetContentState(ContentState state) {
    _contentView->SetActive(state == ContentState::Available);
    _loaderView->SetActive(state == ContentState::Loading);
}
void InternalSettingsDialogScene::SetCloudHosts(const std::vector<CloudHostViewModel>& cloudHosts) {
    _cloudHostsAdapter->SetData(cloudHosts);
}
void InternalSettingsDialogScene::SetAdNetworks(const std::vector<AdNetworkViewModel>& adNetworks) {
    _adNetworksAdapter->SetData(adNetworks);
}

void InternalSettingsDialogScene::ShowInterAd(const std::string& placement) {
    InterstitialVideoAd(placement).Show(std::make_shared<DominoesInterstitialAdViewer>(nullptr));
}
void InternalSettingsDialogScene::ShowRewardedAd(const std::string& placement) {
    RewardedVideoAd(placement).Show(std::make_shared<DominoesRewardedAdViewer>(nullptr));
}

void InternalSettingsDialogScene::ShowMessageBox(const MessageBoxDialogViewModel& messageBox) {
    Navigator().OpenMessageBoxDialog(*this, messageBox);
}
void InternalSettingsDialogScene::CloseGame() { Navigator().CloseGame(); }

}  // namespace Tavrinomek::Common
