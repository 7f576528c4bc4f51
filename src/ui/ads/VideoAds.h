// Ads over the whole screen. While one is shown, the game stands still and its music rests.
//
//     _ads.Add(RewardedVideoAd(AdPlacement::Rewarded::GetCoins)
//                  .Show(std::make_shared<DominoesRewardedAdViewer>([this](bool isEarned) { … })));
#pragma once

#include "app/audio/AudioSystem.h"
#include "base/flow/Disposable.h"
#include "game/records/Ads.h"

namespace Tavrinomek::Common {

class IAdsRepository;
class IAnalyticsManager;

// Hears what becomes of one ad. An ad that can't be shown is an error and then closed.
class IVideoAdViewer {
public:
    virtual ~IVideoAdViewer() = default;
    virtual void OnVideoShown(const std::string& placement) = 0;
    virtual void OnVideoError(const std::string& placement) = 0;
    virtual void OnVideoClosed(const std::string& placement, bool success) = 0;
};

class VideoAd {
public:
    // The viewer lives until the ad is closed. Disposing the subscription lets go of it before, and it hears no more.
    Subscription Show(std::shared_ptr<IVideoAdViewer> viewer) const;

protected:
    VideoAd(AdType adType, std::string placement, std::shared_ptr<IAdsRepository> ads)
        : _adType(adType), _placement(std::move(placement)), _ads(std::move(ads)) {}

private:
    AdType _adType;
    std::string _placement;
    std::shared_ptr<IAdsRepository> _ads;
};

class InterstitialVideoAd : public VideoAd {
public:
    explicit InterstitialVideoAd(std::string placement);
    InterstitialVideoAd(std::string placement, std::shared_ptr<IAdsRepository> ads)
        : VideoAd(AdType::Interstitial, std::move(placement), std::move(ads)) {}
};

class RewardedVideoAd : public VideoAd {
public:
    explicit RewardedVideoAd(std::string placement);
    RewardedVideoAd(std::string placement, std::shared_ptr<IAdsRepository> ads)
        : VideoAd(AdType::Rewarded, std::move(placement), std::move(ads)) {}
};

// Stops the game's time and its music as long as it lives.
class GamePause {
public:
    GamePause();
    ~GamePause();
    GamePause(const GamePause&) = delete;
    GamePause& operator=(const GamePause&) = delete;

private:
    Handle<AudioSystem> _audio;
};

// What both kinds of ads have in common: the pause, and the one who waits for the result.
class DominoesAdViewer : public IVideoAdViewer {
public:
    using ResultCallback = std::function<void(bool success)>;

    void OnVideoShown(const std::string& placement) final;
    void OnVideoError(const std::string&) final {}
    void OnVideoClosed(const std::string& placement, bool success) final;

protected:
    DominoesAdViewer(ResultCallback resultCallback, std::shared_ptr<IAnalyticsManager> analyticsManager)
        : _analyticsManager(std::move(analyticsManager)), _resultCallback(std::move(resultCallback)) {}

    virtual void ReportOpen(const std::string& placement) = 0;
    virtual void ReportClose(const std::string& placement, bool success) = 0;

    const std::shared_ptr<IAnalyticsManager> _analyticsManager;

private:
    const ResultCallback _resultCallback;
    std::optional<GamePause> _pause;
};

class DominoesInterstitialAdViewer final : public DominoesAdViewer {
public:
    explicit DominoesInterstitialAdViewer(ResultCallback resultCallback,
                                          std::vector<CustomAdEvent> customAdEvents = {});
    DominoesInterstitialAdViewer(ResultCallback resultCallback, std::vector<CustomAdEvent> customAdEvents,
                                 std::shared_ptr<IAnalyticsManager> analyticsManager)
        : DominoesAdViewer(std::move(resultCallback), std::move(analyticsManager)),
          _customAdEvents(std::move(customAdEvents)) {}

private:
    void ReportOpen(const std::string& placement) override;
    void ReportClose(const std::string& placement, bool success) override;
    void LogEventIfValid(const std::string& eventName, bool isCumulative) const;

    const std::vector<CustomAdEvent> _customAdEvents;  // reported beside the usual ones
};

class DominoesRewardedAdViewer final : public DominoesAdViewer {
public:
    explicit DominoesRewardedAdViewer(ResultCallback resultCallback);
    DominoesRewardedAdViewer(ResultCallback resultCallback, std::shared_ptr<IAnalyticsManager> analyticsManager)
        : DominoesAdViewer(std::move(resultCallback), std::move(analyticsManager)) {}

private:
    void ReportOpen(const std::string& placement) override;
    void ReportClose(const std::string& placement, bool success) override;
};

}  // namespace Tavrinomek::Common
