#include "domain/economy/AdsModel.h"

#include "base/Clock.h"
#include "repositories/AdsRepository.h"

namespace Tavrinomek::Common {

AdsModel::AdsModel() : AdsModel(std::make_shared<AdsRepository>()) {}

bool AdsModel::IsAdAvailable(AdType adType, const std::string& placement) const {
    return _ads->IsAdAvailable(adType, placement);
}

bool AdsModel::IsAdAvailableForUser(AdType adType, const std::string& placement) const {
    return _ads->IsAdTestModeEnabled() || (IsAdAvailable(adType, placement) && !_ads->IsAdRemoved(adType));
}

Task<bool> AdsModel::WaitForAd(AdType adType, std::string placement, TimeSpan limit) {
    const double end = Clock::Instance().RealSinceStart() + limit.TotalSeconds();
    while (!IsAdAvailable(adType, placement) && Clock::Instance().RealSinceStart() < end) co_await Delay(0.25);
    co_return IsAdAvailable(adType, placement);
}

void AdsModel::HideAds() {
    _ads->HideBannerAd();
    _ads->HideMrecAd();
}

void AdsModel::ToggleAdNetwork(const std::string& networkId) {
    _ads->SetAdNetworkEnabled(networkId, !_ads->IsAdNetworkEnabled(networkId));
    _onAdNetworksChanged.Accept(_ads->GetAdNetworks());
}

void AdsModel::SetAllNetworksEnabled(bool enabled) {
    for (const auto& network : _ads->GetAdNetworks()) _ads->SetAdNetworkEnabled(network.Id, enabled);
    _onAdNetworksChanged.Accept(_ads->GetAdNetworks());
}

void AdsModel::ToggleAdTestMode() { _ads->SetAdTestModeEnabled(!_ads->IsAdTestModeEnabled()); }

void AdsModel::ToggleAdLogging() { _ads->SetAdLoggingEnabled(!_ads->IsAdLoggingEnabled()); }

}  // namespace Tavrinomek::Common
