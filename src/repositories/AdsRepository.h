// Ads by the place where they are shown: what is on hand, showing and hiding it, and what comes of it. Also asks
// whether the player agrees to personalised ones.
#pragma once

#include <vector>

#include "base/DateTime.h"
#include "base/Math.h"
#include "base/Task.h"
#include "base/flow/Source.h"
#include "game/records/Ads.h"

namespace Tavrinomek::Common {

class AppodealAdsService;
class AppodealConsentService;

class IAdsRepository {
public:
    virtual ~IAdsRepository() = default;

    virtual Task<> Initialize(std::string appId, std::vector<AdType> adTypes) = 0;

    // An ad can be shown only when it is available. Who takes ads away has to ask whether they are removed.
    virtual bool IsAdAvailable(AdType adType, const std::string& placement) const = 0;
    virtual bool IsAdRemoved(AdType adType) const = 0;
    virtual void RemoveAd(AdType adType, TimeSpan duration) = 0;

    // Whether the service has taken the request. What happens then is told below, always in this thread: the ad is
    // shown and later closed, or it can't be shown.
    virtual bool OpenInterstitialAd(const std::string& placement) = 0;
    virtual bool OpenRewardedAd(const std::string& placement) = 0;
    virtual bool OpenBannerAd(const std::string& placement) = 0;
    virtual bool OpenMrecAd(const std::string& placement, Vector2 position) = 0;  // in pixels from the bottom left
    virtual void HideBannerAd() = 0;
    virtual void HideMrecAd() = 0;

    virtual const ISource<>& OnRewardedVideoShown() const = 0;
    virtual const ISource<>& OnRewardedVideoAdShowFail() const = 0;
    virtual const ISource<bool>& OnRewardedVideoClosed() const = 0;  // whether the player has earned the reward
    virtual const ISource<>& OnInterstitialVideoShown() const = 0;
    virtual const ISource<>& OnInterstitialVideoAdShowFail() const = 0;
    virtual const ISource<bool>& OnInterstitialVideoClosed() const = 0;  // always true
    virtual const ISource<>& OnBannerAdShown() const = 0;
    virtual const ISource<>& OnBannerAdClosed() const = 0;
    virtual const ISource<>& OnMrecAdShown() const = 0;
    virtual const ISource<>& OnMrecAdClosed() const = 0;

    // Once after the start: whether to ask, then loading the form (true when it is there), then asking.
    virtual Task<bool> IsRequiredUserAdsAgreement(std::string appId) = 0;
    virtual Task<bool> LoadConsentAgreementForm() = 0;
    virtual Task<> SignConsentAgreement() = 0;
    virtual const ISource<>& OnConsentFormOpen() const = 0;
    virtual const ISource<bool>& OnConsentFormResult() const = 0;  // whether the player agrees

    // What the service is told about the player.
    virtual void SetUserProperty(const std::string& key, const std::string& value) = 0;
    virtual void SetUserProperty(const std::string& key, int value) = 0;
    virtual void PassAppsflyerAttributionId(const std::string& attributionId) = 0;
    virtual void PassSearchKeywords(const std::string& keywords) = 0;

    // For trying things out. Networks that are switched on or off follow at the next initialisation.
    virtual std::vector<AdNetwork> GetAdNetworks() const = 0;
    virtual bool IsAdNetworkEnabled(const std::string& networkId) const = 0;
    virtual void SetAdNetworkEnabled(const std::string& networkId, bool enabled) = 0;
    virtual bool IsAdTestModeEnabled() const = 0;
    virtual void SetAdTestModeEnabled(bool enabled) = 0;
    virtual bool IsAdLoggingEnabled() const = 0;
    virtual void SetAdLoggingEnabled(bool enabled) = 0;
};

class AdsRepository final : public IAdsRepository, public std::enable_shared_from_this<AdsRepository> {
public:
    AdsRepository();
    AdsRepository(std::shared_ptr<AppodealAdsService> ads, std::shared_ptr<AppodealConsentService> consent);

    Task<> Initialize(std::string appId, std::vector<AdType> adTypes) override;

    bool IsAdAvailable(AdType adType, const std::string& placement) const override;
    bool IsAdRemoved(AdType adType) const override;
    void RemoveAd(AdType adType, TimeSpan duration) override;

    bool OpenInterstitialAd(const std::string& placement) override;
    bool OpenRewardedAd(const std::string& placement) override;
    bool OpenBannerAd(const std::string& placement) override;
    bool OpenMrecAd(const std::string& placement, Vector2 position) override;
    void HideBannerAd() override;
    void HideMrecAd() override;

    const ISource<>& OnRewardedVideoShown() const override;
    const ISource<>& OnRewardedVideoAdShowFail() const override;
    const ISource<bool>& OnRewardedVideoClosed() const override;
    const ISource<>& OnInterstitialVideoShown() const override;
    const ISource<>& OnInterstitialVideoAdShowFail() const override;
    const ISource<bool>& OnInterstitialVideoClosed() const override;
    const ISource<>& OnBannerAdShown() const override;
    const ISource<>& OnBannerAdClosed() const override;
    const ISource<>& OnMrecAdShown() const override;
    const ISource<>& OnMrecAdClosed() const override;

    Task<bool> IsRequiredUserAdsAgreement(std::string appId) override;
    Task<bool> LoadConsentAgreementForm() override;
    Task<> SignConsentAgreement() override;
    const ISource<>& OnConsentFormOpen() const override;
    const ISource<bool>& OnConsentFormResult() const override;

    void SetUserProperty(const std::string& key, const std::string& value) override;
    void SetUserProperty(const std::string& key, int value) override;
    void PassAppsflyerAttributionId(const std::string& attributionId) override;
    void PassSearchKeywords(const std::string& keywords) override;

    std::vector<AdNetwork> GetAdNetworks() const override;
    bool IsAdNetworkEnabled(const std::string& networkId) const override;
    void SetAdNetworkEnabled(const std::string& networkId, bool enabled) override;
    bool IsAdTestModeEnabled() const override;
    void SetAdTestModeEnabled(bool enabled) override;
    bool IsAdLoggingEnabled() const override;
    void SetAdLoggingEnabled(bool enabled) override;

private:
    const std::shared_ptr<AppodealAdsService> _ads;
    const std::shared_ptr<AppodealConsentService> _consent;
    const Flow<Signal> _onBannerAdClosed;
    const Flow<Signal> _onMrecAdClosed;
};

}  // namespace Tavrinomek::Common
