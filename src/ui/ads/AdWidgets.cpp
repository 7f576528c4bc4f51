/*
 * Connects two places on a screen with the ads repository: requests go out by placement, and the
 * events that come back rearrange the screen around the ad.
 */
#include "ui/ads/AdWidgets.h"

#include "core/Log.h"
#include "repositories/AdsRepository.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(BannerAdWidget)
ENGINE_COMPONENT(MrecAdWidget)

void BannerAdWidget::OnCreate() {
    // Another repository has to be set before this runs, as the subscription goes to the one that
    // is here now.
    if (!Ads) Ads = std::make_shared<AdsRepository>();
    Subscriptions().Add(Ads->OnBannerAdShown().Subscribe(Bind(this, &BannerAdWidget::MakeRoom)));
}

void BannerAdWidget::ShowBanner(const std::string& placement) {
    if (_isDestroyed)
        Log::PublicWarning("banner ad is destroyed");
    else if (Ads->IsAdRemoved(AdType::Banner))
        Log::Message("banner ads removed!");
    else
        Ads->OpenBannerAd(placement);
}

void BannerAdWidget::MakeRoom() {
    UIRect& screen = Object().Parent()->Rect();
    // A strip 100 high on a screen of 1000 gives a scale of 0.9 and a shift of 50 upwards; with
    // the pivot in the middle, the top edge stays in place.
    const float scale = 1 - Rect().Size().Y / screen.Size().Y;
    screen.SetLocalScale({scale, scale, 1});
    screen.SetAnchoredPosition({0, Rect().Size().Y / 2});
}

void BannerAdWidget::CloseBanner() { Ads->HideBannerAd(); }

void BannerAdWidget::DestroyBanner() {
    CloseBanner();
    _isDestroyed = true;
}

void MrecAdWidget::OnCreate() {
    if (!Ads) Ads = std::make_shared<AdsRepository>();
}

void MrecAdWidget::ShowMrec(const std::string& placement) {
    const auto setContentSeen = [this](bool isSeen) {
        return Bind(this, [this, isSeen] {
            if (_content) _content->SetActive(isSeen);
        });
    };
    // Without this, each further call would add another pair of handlers.
    Subscriptions().Clear();
    // Subscribed before the ad is opened, so that an event raised during the opening is heard.
    Subscriptions().Add(Ads->OnMrecAdShown().Subscribe(setContentSeen(false)),
                        Ads->OnMrecAdClosed().Subscribe(setContentSeen(true)));
    if (Ads->IsAdRemoved(AdType::Mrec)) return Log::Message("mrec ads removed!");
    Ads->OpenMrecAd(placement, Rect().ToCanvas().Origin + UIRect::CanvasSize / 2);
}

void MrecAdWidget::CloseMrec() { Ads->HideMrecAd(); }

}  // namespace Tavrinomek::Common
