#include "screens/QuitGameDialogs.h"

#include "core/text/Localization.h"
#include "platform/scene/Fields.h"
#include "ui/ads/AdWidgets.h"
#include "ui/ads/VideoAds.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(QuitGameDialogScene)
ENGINE_COMPONENT(QuitSoloGameDialogScene)
ENGINE_COMPONENT(AdBreakDialogScene)

void QuitGameDialogScene::OnCreateScene() {
    DialogScene::OnCreateScene();
    Presenter().AttachView(this);
    const auto unknown = std::make_shared<BehaviorProperty<QuitGameInfoViewModel>>(QuitGameInfoViewModel());
    Presenter().Initialize(Argument<QuitGameInfo>("data", unknown));
    Presenter().TrackQuitGameDialogOpen();
}

void QuitGameDialogScene::BindView() {
    _btnStay->OnClickListener = [this] { Presenter().OnBtnStayClick(); };
    _btnLeave->OnClickListener = [this] { Presenter().OnBtnLeaveClick(); };
}

void QuitGameDialogScene::SetQuitGameInfo(const QuitGameInfoViewModel& quitGameInfo) {
    _freeToLeaveContent->Object().SetActive(quitGameInfo.IsFreeToLeave);
    _freeToLeaveContent->SetText(quitGameInfo.WhyFree);
    _punishmentToLeaveContent->SetActive(!quitGameInfo.IsFreeToLeave);
    _lostCurrencyAmountContent->SetActive(quitGameInfo.LostCurrencyAmount > 0);
    _lostCurrencyAmountValue->SetText(ToReadableNumber(quitGameInfo.LostCurrencyAmount));
}

void QuitGameDialogScene::ShowMrec(const std::string& placement) { _mrecAd->ShowMrec(placement); }
void QuitGameDialogScene::HideMrec() { _mrecAd->CloseMrec(); }

void QuitSoloGameDialogScene::OnCreateScene() {
    DialogScene::OnCreateScene();
    Presenter().AttachView(this);
}

void QuitSoloGameDialogScene::BindView() {
    _btnRestartGame->OnClickListener = [this] { Presenter().OnBtnRestartGameClick(); };
    _btnMainMenu->OnClickListener = [this] { Presenter().OnBtnMainMenuClick(); };
}

void QuitSoloGameDialogScene::ShowMrec(const std::string& placement) { _mrecAd->ShowMrec(placement); }
void QuitSoloGameDialogScene::HideMrec() { _mrecAd->CloseMrec(); }

void AdBreakDialogScene::OnCreateScene() {
    DominoesScene::OnCreateScene();
    Presenter().AttachView(this);
    Presenter().Initialize(Argument<std::string>("placement"), Argument<std::vector<CustomAdEvent>>("custom-events"));
}

void AdBreakDialogScene::ShowInterstitialAd(const std::string& placement,
                                            const std::vector<CustomAdEvent>& customEvents) {
    constexpr float untilItIsThere = 0.4f;
    InterstitialVideoAd(placement).Show(std::make_shared<DominoesInterstitialAdViewer>(nullptr, customEvents));
    PostDelay([this] { Presenter().OnViewInterstitialAd(true); }, untilItIsThere);
}

}  // namespace Tavrinomek::Common
