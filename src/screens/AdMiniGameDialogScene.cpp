#include "screens/AdMiniGameDialogScene.h"

#include "core/Collections.h"
#include "platform/scene/Fields.h"
#include "presentation/IDominoesNavigator.h"
#include "screens/MessageBoxDialogs.h"
#include "ui/ads/VideoAds.h"
#include "ui/views/AdPrizeCardView.h"
#include "ui/views/BalanceView.h"
#include "ui/views/PictureViews.h"
#include "ui/views/Winnings.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(AdMiniGameDialogScene)

void AdMiniGameDialogScene::OnCreateScene() {
    DominoesScene::OnCreateScene();
    Presenter().AttachView(this);
    Presenter().TrackAdMiniGameOpen();
}

// Whoever is led away by an invitation gets what they have earned, as if they had picked the first card. When the whole
// game ends, the cloud is gone already.
void AdMiniGameDialogScene::OnExitScene() {
    if (Node().IsLeaving()) Presenter().OnCardClick(0);
    Presenter().DetachView();
    _ads.Clear();
}

void AdMiniGameDialogScene::BindView() {
    _btnClose->OnClickListener = [this] { Presenter().OnBtnCloseClick(); };
    _btnContinue->OnClickListener = [this] { Presenter().OnBtnCloseClick(); };
    _btnWatchAgain->OnClickListener = [this] { Presenter().OnBtnWatchAgainClick(); };
    for (size_t i = 0; i < _cards.size(); ++i)
        _cards[i]->OnClickListener = [this, i] { Presenter().OnCardClick(int(i)); };
}

void AdMiniGameDialogScene::OnDialogResult(SceneController& dialog) {
    if (const auto* messageBox = dynamic_cast<MessageBoxDialogScene*>(&dialog))
        Presenter().OnMessageBoxDialogResult(messageBox->Result());
}

void AdMiniGameDialogScene::SetBalance(int64_t chipsBalance) { _balance->SetBalance(chipsBalance); }
void AdMiniGameDialogScene::SetAvatar(const std::string& avatar) { _avatar->SetImage(avatar); }

// Who has earned a card can't leave before they have picked it.
void AdMiniGameDialogScene::ShowCards(bool isVisible) {
    _content->SetVisible(isVisible);
    _loader->SetVisible(!isVisible);
    _btnClose->Object().SetActive(!isVisible);
    _waysOn->Hide();
    _btnWatchAgain->SetVisible(false);
    _topBar->Hide();
    _gathering.Stop();
    _wonLight->SetActive(false);
    _invitation->SetVisible(isVisible);
    _congratulation->Hide();
    for (const auto& card : _cards) {
        card->SetFaceUp(false);
        card->SetSelected(false);
    }
}

void AdMiniGameDialogScene::SetResultState(const std::vector<AdGameCardViewModel>& cards) {
    for (size_t i = 0; i < _cards.size(); ++i) {
        _cards[i]->SetPrize(cards.at(i).PrizeAmount);
        if (!cards[i].IsSelected) continue;
        _picked = _cards[i];
        _prize = cards[i].PrizeAmount;
    }
    _invitation->Hide();
    _reveal = StartRoutine(TurnCardsOver());
}

// First the one that was picked, then what the others would have brought.
Routine AdMiniGameDialogScene::TurnCardsOver() {
    _picked->SetFaceUp(true);
    co_await Wait::Seconds(AdPrizeCardView::SecondsToTurn);
    _picked->SetSelected(true);
    _congratulation->Show();
    PlayAudio(AudioId::OnWinSfx);
    _topBar->Show();
    co_await Wait::Seconds(0.7f);
    for (const auto& card : _cards) {
        if (card == _picked) continue;
        card->SetFaceUp(true);
        co_await Wait::Seconds(0.1f);
    }
    co_await Wait::Seconds(AdPrizeCardView::SecondsToTurn);
    _gathering = StartRoutine(GatherCards());
}

// The picked one comes to the middle in beams of light; the others look out behind it.
Routine AdMiniGameDialogScene::GatherCards() {
    co_await Wait::Seconds(0.8f);
    auto others = Filter(_cards, [this](const auto& card) { return card != _picked; });
    std::ranges::sort(others, {}, [](const auto& card) { return card->Rect().AnchoredPosition().X; });
    for (size_t i = 0; i < others.size(); ++i) others[i]->GlideTo(_otherPlaces.at(i)->Rect());
    _picked->GlideTo(_wonPlace->Rect());
    _wonLight->SetActive(true);
}

// Nobody leaves before the prize is theirs.
Routine AdMiniGameDialogScene::PayOut() {
    co_await Wait::Until([this] { return _topBar->IsVisible(); });
    FlyToBalance({CurrencyId::Chips, _prize}, _picked->Rect());
    co_await _reveal;
    _waysOn->Show();
    _btnWatchAgain->SetVisible(Presenter().CanPlayAgain());
}

void AdMiniGameDialogScene::MakeRoomForAd() {
    _ads.Clear();
    _loader->Hide();  // nothing is loading any more when the ad closes
}
void AdMiniGameDialogScene::OpenRewardedAd(const std::string& placement) {
    MakeRoomForAd();
    _ads.Add(RewardedVideoAd(placement).Show(
        std::make_shared<DominoesRewardedAdViewer>([this](bool success) { Presenter().OnWatchRewardedAd(success); })));
}
void AdMiniGameDialogScene::OpenInterstitialAd(const std::string& placement) {
    MakeRoomForAd();
    _ads.Add(InterstitialVideoAd(placement).Show(
        std::make_shared<DominoesInterstitialAdViewer>([this](bool) { Presenter().OnWatchInterAd(); })));
}
void AdMiniGameDialogScene::OpenMessageBox(const MessageBoxDialogViewModel& messageBox) {
    Navigator().OpenMessageBoxDialog(*this, messageBox);
}

}  // namespace Tavrinomek::Common
