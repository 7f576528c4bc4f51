#include "screens/InterstitialAdScene.h"

#include "base/Clock.h"
#include "domain/economy/AdsModel.h"
#include "platform/scene/Fields.h"
#include "presentation/IDominoesNavigator.h"
#include "ui/ads/VideoAds.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(InterstitialAdScene)

InterstitialAdScene::InterstitialAdScene() : _adsModel(std::make_shared<AdsModel>()) {}

void InterstitialAdScene::OnEnteredScene() {
    const auto placement = Argument<std::string>("data");
    if (_adsModel->IsAdAvailableForUser(AdType::Interstitial, placement))
        ShowAd(placement);
    else
        GoToFinalDestination();
}

void InterstitialAdScene::ShowAd(const std::string& placement) {
    // In game time, which stands still while the advertisement is on the screen.
    constexpr float longestWait = 0.5f;
    PostDelay([this] { GoToFinalDestination(); }, Wait::Seconds(longestWait));
    const auto goOn = [scene = Handle(this)](bool) {
        if (scene) scene->GoToFinalDestination();
    };
    Subscriptions().Clear();
    Subscriptions().Add(InterstitialVideoAd(placement).Show(std::make_shared<DominoesInterstitialAdViewer>(goOn)));
}

void InterstitialAdScene::GoToFinalDestination() {
    if (std::exchange(_goingToFinalDestination, true)) return;
    Navigator().OpenScene(Argument<std::string>("final-destination"),
                          Argument<std::shared_ptr<Bundle>>("destination-args"));
}

void InterstitialAdScene::OnSceneFocus(bool hasFocus) { Clock::Instance().SetScale(hasFocus ? 1 : 0); }

void InterstitialAdScene::OnExitScene() { Clock::Instance().SetScale(1); }

}  // namespace Tavrinomek::Common
