#include "repositories/AdsRepository.h"

#include "core/Collections.h"
#include "repositories/gateways/AppodealAdsService.h"
#include "repositories/gateways/AppodealConsentService.h"

namespace Tavrinomek::Common {

namespace {

Flow<Signal> ClosedOf(const AppodealAdsService& ads, AdType adType) {
    return ads.NewsOf(adType).Closed.Map([] { return Signal(); });
}

}  // namespace

AdsRepository::AdsRepository()
    : AdsRepository(AppodealAdsService::Instance().shared_from_this(),
                    AppodealConsentService::Instance().shared_from_this()) {}

AdsRepository::AdsRepository(std::shared_ptr<AppodealAdsService> ads, std::shared_ptr<AppodealConsentService> consent)
    : _ads(std::move(ads)),
      _consent(std::move(consent)),
      _onBannerAdClosed(ClosedOf(*_ads, AdType::Banner)),
      _onMrecAdClosed(ClosedOf(*_ads, AdType::Mrec)) {}

Task<> AdsRepository::Initialize(std::string appId, std::vector<AdType> adTypes) {
    return _ads->Initialize(appId, adTypes);
}

bool AdsRepository::IsAdAvailable(AdType adType, const std::string& placement) const {
    return _ads->IsAvailable(adType, placement);
}
bool AdsRepository::IsAdRemoved(AdType adType) const { return _ads->IsRemoved(adType); }
void AdsRepository::RemoveAd(AdType adType, TimeSpan duration) { _ads->Remove(adType, duration); }

bool AdsRepository::OpenInterstitialAd(const std::string& placement) {
    return _ads->Open(AdType::Interstitial, placement);
}
bool AdsRepository::OpenRewardedAd(const std::string& placement) { return _ads->Open(AdType::Rewarded, placement); }
bool AdsRepository::OpenBannerAd(const std::string& placement) { return _ads->Open(AdType::Banner, placement); }
bool AdsRepository::OpenMrecAd(const std::string& placement, Vector2 position) {
    return _ads->OpenMrec(placement, position);
}
void AdsRepository::HideBannerAd() { _ads->Hide(AdType::Banner); }
void AdsRepository::HideMrecAd() { _ads->Hide(AdType::Mrec); }

const ISource<>& AdsRepository::OnRewardedVideoShown() const { return _ads->NewsOf(AdType::Rewarded).Shown; }
const ISource<>& AdsRepository::OnRewardedVideoAdShowFail() const { return _ads->NewsOf(AdType::Rewarded).ShowFailed; }
const ISource<bool>& AdsRepository::OnRewardedVideoClosed() const { return _ads->NewsOf(AdType::Rewarded).Closed; }
const ISource<>& AdsRepository::OnInterstitialVideoShown() const { return _ads->NewsOf(AdType::Interstitial).Shown; }
const ISource<>& AdsRepository::OnInterstitialVideoAdShowFail() const {
    return _ads->NewsOf(AdType::Interstitial).ShowFailed;
}
const ISource<bool>& AdsRepository::OnInterstitialVideoClosed() const {
    return _ads->NewsOf(AdType::Interstitial).Closed;
}
const ISource<>& AdsRepository::OnBannerAdShown() const { return _ads->NewsOf(AdType::Banner).Shown; }
const ISource<>& AdsRepository::OnBannerAdClosed() const { return _onBannerAdClosed; }
const ISource<>& AdsRepository::OnMrecAdShown() const { return _ads->NewsOf(AdType::Mrec).Shown; }
const ISource<>& AdsRepository::OnMrecAdClosed() const { return _onMrecAdClosed; }

Task<bool> AdsRepository::IsRequiredUserAdsAgreement(std::string appId) {
    return _consent->IsRequiredUserAdsAgreement(appId);
}
Task<bool> AdsRepository::LoadConsentAgreementForm() { return _consent->LoadConsentAgreementForm(); }
Task<> AdsRepository::SignConsentAgreement() { return _consent->SignConsentAgreement(); }
const ISource<>& AdsRepository::OnConsentFormOpen() const { return _consent->OnConsentFormOpen(); }
const ISource<bool>& AdsRepository::OnConsentFormResult() const { return _consent->OnConsentFormResult(); }

void AdsRepository::SetUserProperty(const std::string& key, const std::string& value) {
    _ads->SetUserProperty(key, value);
}
void AdsRepository::SetUserProperty(const std::string& key, int value) { _ads->SetUserProperty(key, value); }
void AdsRepository::PassAppsflyerAttributionId(const std::string& attributionId) {
    _ads->SetExtraData("attribution_id", attributionId);
}
void AdsRepository::PassSearchKeywords(const std::string& keywords) { _ads->SetExtraData("keywords", keywords); }

std::vector<AdNetwork> AdsRepository::GetAdNetworks() const {
    return MapTo(_ads->GetNetworks(), [this](const std::string& id) { return AdNetwork{id, IsAdNetworkEnabled(id)}; });
}

bool AdsRepository::IsAdNetworkEnabled(const std::string& networkId) const {
    return !_ads->Storage().DisabledNetworks.Get().contains(networkId);
}
void AdsRepository::SetAdNetworkEnabled(const std::string& networkId, bool enabled) {
    _ads->SetNetworkEnabled(networkId, enabled);
}
bool AdsRepository::IsAdTestModeEnabled() const { return _ads->Storage().IsTestModeEnabled.Get(); }
void AdsRepository::SetAdTestModeEnabled(bool enabled) { _ads->SetTestModeEnabled(enabled); }
bool AdsRepository::IsAdLoggingEnabled() const { return _ads->Storage().IsLoggingEnabled.Get(); }
void AdsRepository::SetAdLoggingEnabled(bool enabled) { _ads->SetLoggingEnabled(enabled); }

}  // namespace Tavrinomek::Common
