/*
 * Runs a video ad from request to end and tells its viewer what happens. VideoAd::Show makes a
 * Showing, subscribes it to the events of the ad type and only then opens the ad. Failure and
 * closing both end in Close, which cuts the subscriptions before it reports. The game's viewers
 * answer by pausing sound and clock while the ad is on, logging its opening and closing, and
 * handing the result to a callback.
 */
#include "ui/ads/VideoAds.h"

#include "base/Clock.h"
#include "domain/analytics/EventFunctions.h"
#include "repositories/AdsRepository.h"

namespace Tavrinomek::Common {

namespace {

// One ad from the request to its end. What it has subscribed to keeps it alive until then.
class Showing final : public IDisposable, public std::enable_shared_from_this<Showing> {
public:
    Showing(std::string placement, std::shared_ptr<IVideoAdViewer> viewer)
        : _placement(std::move(placement)), _viewer(std::move(viewer)) {}

    void Follow(const ISource<>& failed, const ISource<bool>& closed, const ISource<>& shown) {
        // Works only once a shared_ptr owns the object, which is why this isn't done in the
        // constructor.
        const auto self = shared_from_this();
        _upstream.Add(failed.Subscribe(Bind([self] { self->Fail(); })),
                      closed.Subscribe(Bind([self](bool success) { self->Close(success); })),
                      shown.Subscribe(Bind([self] {
                          if (const auto viewer = self->_viewer) viewer->OnVideoShown(self->_placement);
                      })));
    }

    void Fail() {
        // The local copy keeps the viewer alive through the call, even if it disposes of this
        // showing meanwhile. Close then finds no viewer and stays silent; otherwise the viewer
        // hears of the error and then of a close without success.
        if (const auto viewer = _viewer) viewer->OnVideoError(_placement);
        Close(false);
    }

    // Ends the showing silently: the viewer hears neither an error nor a close.
    void Dispose() override {
        _viewer.reset();
        _upstream.Dispose();
    }

private:
    void Close(bool success) {
        const auto viewer = _viewer;
        // Comes before the report, so that a further event can't report the end twice and the
        // viewer may start another ad from its callback.
        Dispose();
        if (viewer) viewer->OnVideoClosed(_placement, success);
    }

    const std::string _placement;
    std::shared_ptr<IVideoAdViewer> _viewer;
    CompositeDisposable _upstream;
};

}  // namespace

Subscription VideoAd::Show(std::shared_ptr<IVideoAdViewer> viewer) const {
    const auto showing = std::make_shared<Showing>(_placement, std::move(viewer));
    const bool isRewarded = _adType == AdType::Rewarded;
    if (isRewarded)
        showing->Follow(_ads->OnRewardedVideoAdShowFail(), _ads->OnRewardedVideoClosed(), _ads->OnRewardedVideoShown());
    else
        showing->Follow(_ads->OnInterstitialVideoAdShowFail(), _ads->OnInterstitialVideoClosed(),
                        _ads->OnInterstitialVideoShown());

    const bool isOpening = _ads->IsAdAvailable(_adType, _placement) &&
                           (isRewarded ? _ads->OpenRewardedAd(_placement) : _ads->OpenInterstitialAd(_placement));
    // The viewer can thus hear of the failure before Show returns. If the failure event already
    // came during the opening, `_viewer` is empty by now and nothing is told again.
    if (!isOpening) showing->Fail();
    return showing;
}

InterstitialVideoAd::InterstitialVideoAd(std::string placement)
    : InterstitialVideoAd(std::move(placement), std::make_shared<AdsRepository>()) {}

RewardedVideoAd::RewardedVideoAd(std::string placement)
    : RewardedVideoAd(std::move(placement), std::make_shared<AdsRepository>()) {}

GamePause::GamePause() : _audio(AudioSystem::Instance()) {
    _audio->Mute(true);
    // Whatever moves by the clock's DeltaTime, such as the timed actions of views, stands still
    // from here on.
    Clock::Instance().SetScale(0);
}

GamePause::~GamePause() {
    if (_audio) _audio->Mute(false);
    // Sets 1 rather than the scale from before the pause, so it takes for granted that the game
    // ran at normal speed.
    Clock::Instance().SetScale(1);
}

void DominoesAdViewer::OnVideoShown(const std::string& placement) {
    ReportOpen(placement);
    _pause.emplace();
}

void DominoesAdViewer::OnVideoClosed(const std::string& placement, bool success) {
    // First of all, so that the callback runs with sound and clock back on. After an ad that
    // failed without being shown there is no pause to end, yet the close is still reported.
    _pause.reset();
    ReportClose(placement, success);
    if (_resultCallback) _resultCallback(success);
}

DominoesInterstitialAdViewer::DominoesInterstitialAdViewer(ResultCallback resultCallback,
                                                           std::vector<CustomAdEvent> customAdEvents)
    : DominoesInterstitialAdViewer(std::move(resultCallback), std::move(customAdEvents),
                                   std::make_shared<AnalyticsManager>()) {}

void DominoesInterstitialAdViewer::ReportOpen(const std::string& placement) {
    InterAdsOpenHandlerFunction(_analyticsManager).Execute(placement);
    for (const auto& event : _customAdEvents) LogEventIfValid(event.OnAdOpenEvent, event.IsCumulative);
}

void DominoesInterstitialAdViewer::ReportClose(const std::string& placement, bool) {
    InterAdsCloseHandlerFunction(_analyticsManager).Execute(placement);
    for (const auto& event : _customAdEvents) LogEventIfValid(event.OnAdCloseEvent, event.IsCumulative);
}

void DominoesInterstitialAdViewer::LogEventIfValid(const std::string& eventName, bool isCumulative) const {
    // An event may have a name for only one of opening and closing; the empty one is passed over.
    if (eventName.empty()) return;
    _analyticsManager->LogRegularEvent(eventName);
    // Comes in addition to the regular event, not in its place.
    if (isCumulative) _analyticsManager->AccumulateEvent(eventName);
}

DominoesRewardedAdViewer::DominoesRewardedAdViewer(ResultCallback resultCallback)
    : DominoesRewardedAdViewer(std::move(resultCallback), std::make_shared<AnalyticsManager>()) {}

void DominoesRewardedAdViewer::ReportOpen(const std::string& placement) {
    RewardAdsOpenHandlerFunction(_analyticsManager).Execute(placement);
}

void DominoesRewardedAdViewer::ReportClose(const std::string& placement, bool success) {
    RewardedAdsCloseHandlerFunction(_analyticsManager).Execute(placement, success);
}

}  // namespace Tavrinomek::Common
