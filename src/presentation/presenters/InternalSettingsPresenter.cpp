#include "presentation/presenters/InternalSettingsPresenter.h"

#include "core/Collections.h"
#include "core/Log.h"
#include "domain/economy/AdsModel.h"
#include "domain/settings/InternalSettingsModel.h"
#include "domain/settings/SettingsModel.h"
#include "repositories/AdsRepository.h"
#include "repositories/UsersRepository.h"

namespace Tavrinomek::Common {

namespace {

std::vector<AdNetworkViewModel> ToViewModels(const std::vector<AdNetwork>& networks) {
    return MapTo(networks, [](const AdNetwork& network) {
        return AdNetworkViewModel{network.Id, network.Id, network.IsEnabled};
    });
}

std::vector<CloudHostViewModel> HostsToViewModels(const std::vector<CloudHost>& hosts) {
    return MapTo(hosts, [](const CloudHost& host) { return CloudHostViewModel{host.Host, host.Name, host.IsActive}; });
}

}  // namespace

InternalSettingsPresenter::InternalSettingsPresenter()
    : InternalSettingsPresenter({std::make_shared<AdsModel>(), std::make_shared<AdsRepository>(),
                                 std::make_shared<UsersRepository>(), std::make_shared<SettingsModel>(),
                                 std::make_shared<InternalSettingsModel>()}) {}

void InternalSettingsPresenter::OnAttachView() {
    const auto& internal = *_models.InternalSettings;
    Show(_contentState, &IInternalSettingsView::SetContentState);
    Show(_adTestModeEnabled, &IInternalSettingsView::SetAdsTestModeEnabled);
    Show(_adLoggingEnabled, &IInternalSettingsView::SetAdsLoggingEnabled);
    Show(internal.IsRandomUserAuthEnabled(), &IInternalSettingsView::SetPlayFabRandomModeEnabled);
    Show(internal.IsIgnorePlayFabAuthEnabled(), &IInternalSettingsView::SetIgnorePlayFabAuthModeEnabled);
    Show(_models.Settings->IsEnabled(SettingsOption::GameLogging), &IInternalSettingsView::SetGameLoggingEnabled);
    Show(_models.Settings->IsEnabled(SettingsOption::FastGameMode), &IInternalSettingsView::SetFastGameModeEnabled);
    Listen(_models.Ads->OnAdNetworksChanged(),
           Bind(this, [this](const std::vector<AdNetwork>& networks) { _adNetworks.Accept(networks); }));
    Show(internal.CloudHosts().Map(HostsToViewModels), &IInternalSettingsView::SetCloudHosts);
    Show(_adNetworks.Map(ToViewModels), &IInternalSettingsView::SetAdNetworks);
}

Task<> InternalSettingsPresenter::OnViewReady() {
    _contentState.Set(ContentState::Loading);
    try {
        _adNetworks.Accept(_models.AdsSettings->GetAdNetworks());
        ShowAdSettings();
        co_await _models.InternalSettings->Initialize();
    } catch (const std::exception& failure) {
        HandleError(failure);
    }
    _contentState.Set(ContentState::Available);
}

void InternalSettingsPresenter::ShowAdSettings() {
    _adLoggingEnabled.Set(_models.AdsSettings->IsAdLoggingEnabled());
    _adTestModeEnabled.Set(_models.AdsSettings->IsAdTestModeEnabled());
}

void InternalSettingsPresenter::OnBtnFastGameModeClick() { _models.Settings->Toggle(SettingsOption::FastGameMode); }
void InternalSettingsPresenter::OnBtnGameLoggingClick() { _models.Settings->Toggle(SettingsOption::GameLogging); }
void InternalSettingsPresenter::OnBtnPlayFabRandomModeClick() { _models.InternalSettings->ToggleRandomUserAuthMode(); }
void InternalSettingsPresenter::OnBtnIgnorePlayFabModeClick() {
    _models.InternalSettings->ToggleIgnorePlayFabAuthMode();
}
void InternalSettingsPresenter::OnCloudHostClick(const CloudHostViewModel& cloudHost) {
    _models.InternalSettings->SetActiveCloudHost(cloudHost.Host);
}

void InternalSettingsPresenter::OnBtnAdsTestModeClick() {
    _models.Ads->ToggleAdTestMode();
    ShowAdSettings();
}
void InternalSettingsPresenter::OnBtnAdLoggingClick() {
    _models.Ads->ToggleAdLogging();
    ShowAdSettings();
}
void InternalSettingsPresenter::OnBtnShowInterAdClick() {
    Tell(&IInternalSettingsView::ShowInterAd, AdPlacement::Interstitial::RoundEnd);
}
void InternalSettingsPresenter::OnBtnShowRewardedAdClick() {
    Tell(&IInternalSettingsView::ShowRewardedAd, AdPlacement::Rewarded::GetCoins);
}
void InternalSettingsPresenter::OnAdNetworkClick(const AdNetworkViewModel& adNetwork) {
    _models.Ads->ToggleAdNetwork(adNetwork.Id);
}
void InternalSettingsPresenter::OnBtnDisableAllNetworksClick() { _models.Ads->DisableAllNetworks(); }
void InternalSettingsPresenter::OnBtnEnabledAllNetworksClick() { _models.Ads->EnableAllNetworks(); }

void InternalSettingsPresenter::OnBtnGetOnMillionChipsClick() {
    Try(WithoutResult(_models.InternalSettings->WinJackpot())).Forget();
}
void InternalSettingsPresenter::OnBtnGetOneJackpotTicketClick() {
    Try(WithoutResult(_models.InternalSettings->GetJackpotTicket())).Forget();
}
void InternalSettingsPresenter::OnBtnSpendAllCurrenciesClick() {
    Try(WithoutResult(_models.InternalSettings->SpendAllCurrencies())).Forget();
}

Task<> InternalSettingsPresenter::Try(Task<> action) {
    try {
        co_await action;
    } catch (const std::exception& failure) {
        HandleError(failure);
    }
}

Task<> InternalSettingsPresenter::OnBtnDeleteAccountClick() {
    _contentState.Set(ContentState::Loading);
    try {
        co_await _models.Users->DeleteUser();
        Tell(&IInternalSettingsView::CloseGame);
    } catch (const std::exception& failure) {
        HandleError(failure);
    }
    _contentState.Set(ContentState::Available);
}

// Only developers read this, so it isn't translated.
void InternalSettingsPresenter::HandleError(const std::exception& failure) {
    Tell(&IInternalSettingsView::ShowMessageBox,
         MessageBoxDialogViewModel::CreateNegative("Error", failure.what(), "Close", 0));
    Log::Error(failure);
}

}  // namespace Tavrinomek::Common
