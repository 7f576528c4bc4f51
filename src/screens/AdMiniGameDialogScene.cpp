#include "screens/AdMiniGameDialogScene.h"

#include "core/text/Localization.h"
#include "platform/scene/Fields.h"
#include "presentation/IDominoesNavigator.h"
#include "screens/MessageBoxDialogs.h"
#include "ui/ads/VideoAds.h"
#include "ui/views/AdPrizeCardView.h"
#include "ui/views/PictureViews.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(AdMiniGameDialogScene)

void AdMiniGameDialogScene::OnCreateScene() {
    DominoesScene::OnCreateScene();
    Presenter().AttachView(this);
    Presenter().TrackAdMiniGameOpen();
}

void AdMiniGameDialogScene::OnExitScene() {
    Presenter().DetachView();
    _ads.Clear();
}

void AdMiniGameDialogScene::BindView() {
    _btnClose->OnClickListener = [this] { Presenter().OnBtnCloseClick(); };
    _btnWatchAgain->OnClickListener = [this] { Presenter().OnBtnWatchAgainClick(); };
    for (size_t i = 0; i < _cards.size(); ++i)
        _cards[i]->OnClickListener = [this, i] { Presenter().OnCardClick(int(i)); };
}

void AdMiniGameDialogScene::OnDialogResult(SceneController& dialog) {
    if (const auto* messageBox = dynamic_cast<MessageBoxDialogScene*>(&dialog))
        Presenter().OnMessageBoxDialogResult(messageBox->Result());
}

void AdMiniGameDialogScene::SetBalance(int64_t chipsBalance) { _balance->SetText(ToReadableNumber(chipsBalance)); }
void AdMiniGameDialogScene::SetAvatar(const std::string& avatar) { _avatar->SetImage(avatar); }

void AdMiniGameDialogScene::ShowCards(bool isVisible) {
    _content->SetActive(isVisible);
    _loader->SetActive(!isVisible);
    _btnWatchAgain->Object().SetActive(false);
    for (const auto& card : _cards) {
        card->SetFaceUp(false);
        card->SetSelected(false);
    }
}

void AdMiniGameDialogScene::SetResultState(const std::vector<AdGameCardViewModel>& cards) {
    _reveal = StartRoutine(TurnCardsOver(cards));
}

// First the one that was picked, then what the others would have brought.
Routine AdMiniGameDialogScene::TurnCardsOver(std::vector<AdGameCardViewModel> cards) {
    for (size_t i = 0; i < _cards.size(); ++i) {
        _cards[i]->SetPrize(cards.at(i).PrizeAmount);
        if (!cards[i].IsSelected) continue;
        _cards[i]->SetSelected(true);
        _cards[i]->SetFaceUp(true);
    }
    PlayAudio(AudioId::OnWinSfx);
    co_await Wait::Seconds(0.7f);
    for (const auto& card : _cards) {
        card->SetFaceUp(true);
        co_await Wait::Seconds(0.1f);
    }
    co_await Wait::Seconds(0.3f);
}

Routine AdMiniGameDialogScene::OfferAnotherGame() {
    co_await _reveal;
    _btnWatchAgain->Object().SetActive(true);
}

void AdMiniGameDialogScene::OpenRewardedAd(const std::string& placement) {
    _ads.Clear();
    _ads.Add(RewardedVideoAd(placement).Show(
        std::make_shared<DominoesRewardedAdViewer>([this](bool success) { Presenter().OnWatchRewardedAd(success); })));
}
void AdMiniGameDialogScene::OpenInterstitialAd(const std::string& placement) {
    _ads.Clear();
    _ads.Add(InterstitialVideoAd(placement).Show(
        std::make_shared<DominoesInterstitialAdViewer>([this](bool) { Presenter().OnWatchInterAd(); })));
}
void AdMiniGameDialogScene::OpenMessageBox(const MessageBoxDialogViewModel& messageBox) {
    Navigator().OpenMessageBoxDialog(*this, messageBox);
}

}  // namespace Tavrinomek::Common
