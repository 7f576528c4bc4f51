// Decides whether an ad may be shown, and lets developers try ads out. Showing one, and hearing what becomes of it, is
// the business of IAdsRepository.
#pragma once

#include "base/DateTime.h"
#include "base/Task.h"
#include "base/flow/DataSource.h"
#include "game/records/Ads.h"

namespace Tavrinomek::Common {

class IAdsRepository;

class IAdsModel {
public:
    virtual ~IAdsModel() = default;

    virtual bool IsAdAvailable(AdType adType, const std::string& placement) const = 0;

    // Whether there is one to show and the player hasn't got rid of this kind; always true while ads are tested.
    virtual bool IsAdAvailableForUser(AdType adType, const std::string& placement) const = 0;
    virtual bool IsAdsEnabled() const = 0;

    // Whether an ad has arrived within so much time.
    virtual Task<bool> WaitForAd(AdType adType, std::string placement, TimeSpan limit) = 0;

    virtual void HideAds() = 0;  // those that stay on the screen
};

class AdsModel final : public IAdsModel, public std::enable_shared_from_this<AdsModel> {
public:
    AdsModel();
    explicit AdsModel(std::shared_ptr<IAdsRepository> ads) : _ads(std::move(ads)) {}

    bool IsAdAvailable(AdType adType, const std::string& placement) const override;
    bool IsAdAvailableForUser(AdType adType, const std::string& placement) const override;
    bool IsAdsEnabled() const override { return true; }
    Task<bool> WaitForAd(AdType adType, std::string placement, TimeSpan limit) override;
    void HideAds() override;

    // For developers.
    const ISource<std::vector<AdNetwork>>& OnAdNetworksChanged() const { return _onAdNetworksChanged; }
    void ToggleAdNetwork(const std::string& networkId);
    void DisableAllNetworks() { SetAllNetworksEnabled(false); }
    void EnableAllNetworks() { SetAllNetworksEnabled(true); }
    void ToggleAdTestMode();
    void ToggleAdLogging();

private:
    void SetAllNetworksEnabled(bool enabled);

    const std::shared_ptr<IAdsRepository> _ads;
    EventsSource<std::vector<AdNetwork>> _onAdNetworksChanged;
};

}  // namespace Tavrinomek::Common
