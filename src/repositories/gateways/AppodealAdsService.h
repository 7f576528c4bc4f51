// The game's only door to the ads service. It starts the service, shows and hides ads, leaves out kinds that are taken
// away for a while, and tells in the game's own thread what became of each ad.
#pragma once

#include "base/DateTime.h"
#include "base/Math.h"
#include "base/Task.h"
#include "base/flow/DataSource.h"
#include "game/records/Ads.h"
#include "platform/services/Ads.h"
#include "repositories/gateways/AdsServiceSharedStorage.h"

namespace Tavrinomek::Common {

class AppodealAdsService final : public std::enable_shared_from_this<AppodealAdsService> {
public:
    static AppodealAdsService& Instance();

    AppodealAdsService();
    explicit AppodealAdsService(std::shared_ptr<IAdsService> ads);

    // Ends when the service reports. What is wrong with single networks is logged. Throws for a kind that doesn't
    // exist.
    Task<> Initialize(const std::string& appKey, const std::vector<AdType>& adTypes);

    bool IsAvailable(AdType adType, const std::string& placement) const;
    bool Open(AdType adType, const std::string& placement);
    bool OpenMrec(const std::string& placement, Vector2 screenPosition);  // hangs from that height, in the middle
    void Hide(AdType adType);  // a banner or a rectangle; they count as closed

    bool IsRemoved(AdType adType) const;
    void Remove(AdType adType, TimeSpan duration);

    // What became of the ads of a kind.
    struct News {
        EventsSource<> Shown;
        EventsSource<> ShowFailed;
        EventsSource<bool> Closed;  // whether the player has seen it to the end
    };
    const News& NewsOf(AdType adType) const { return _news.at(adType); }

    std::vector<std::string> GetNetworks() const { return _ads->Networks(); }
    void SetNetworkEnabled(const std::string& network, bool enabled);
    void SetTestModeEnabled(bool enabled);
    void SetLoggingEnabled(bool enabled);
    const AdsServiceSharedStorage& Storage() const { return _serviceSharedStorage; }

    void SetExtraData(const std::string& key, const std::string& value);
    void SetUserProperty(const std::string& key, const std::string& value) { _ads->SetCustomFilter(key, value); }
    void SetUserProperty(const std::string& key, int value) { _ads->SetCustomFilter(key, value); }

private:
    void OnInitialized(const std::vector<std::string>& errors);
    void OnNews(const AdNews& news);

    const std::shared_ptr<IAdsService> _ads;
    const AdsServiceSharedStorage _serviceSharedStorage;
    const TaskCompletionSource<> _initializationTask;
    std::map<AdType, News> _news;
};

}  // namespace Tavrinomek::Common
