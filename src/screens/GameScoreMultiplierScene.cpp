#include "screens/GameScoreMultiplierScene.h"

#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "platform/scene/Fields.h"
#include "presentation/IDominoesNavigator.h"
#include "ui/ads/VideoAds.h"
#include "ui/table/GameConsoleMessenger.h"
#include "ui/views/BalanceView.h"
#include "ui/views/PictureViews.h"
#include "ui/views/RouletteView.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(GameScoreMultiplierScene)

void GameScoreMultiplierScene::OnCreateScene() {
    DominoesScene::OnCreateScene();
    Presenter().AttachView(this);
    Presenter().Initialize(Argument<DominoesGameViewModel>());
    Presenter().TrackGameScoreMultiplierRouletteOpen();
}

void GameScoreMultiplierScene::OnExitScene() {
    _ads.Clear();
    Presenter().DetachView();
}

// A bonus that has been won counts in the next online game only.
void GameScoreMultiplierScene::OnInvitation() {
    if (!Presenter().HasBonus()) return GoToFriend();
    _notice->SetMessage(ToText(StringId::Game_Notice_Invitation));
    _notice->Show();
}

void GameScoreMultiplierScene::BindView() {
    const auto spins = [this] { Presenter().OnRequestSpin(); };
    _rouletteView->OnRequestSpin = spins;
    _rouletteView->OnStop = [this](const RoulettePrizeViewModel& prize) {
        _spinningHint->Hide();
        _wonHint->Show();
        ShowPrize(prize);
    };
    _btnFreeSpin->OnClickListener = spins;
    _btnPaidSpin->OnClickListener = spins;
    _btnAdSpin->OnClickListener = spins;
    _btnStartGame->OnClickListener = [this] { Presenter().OnBtnStartGameClick(); };
    _btnClose->OnClickListener = [this] { Presenter().OnBtnCloseClick(); };
    _btnSkip->OnClickListener = [this] { Presenter().OnBtnSkipClick(); };
    _avatarView->OnClickListener = [this] { Presenter().OnAvatarClick(); };
    _balanceView->OnClickListener = [this] { Presenter().OnBalanceClick(); };
}

void GameScoreMultiplierScene::ShowControls(SpinType nextSpin) {
    _btnFreeSpin->Object().SetActive(nextSpin == SpinType::Free);
    _btnPaidSpin->Object().SetActive(nextSpin == SpinType::Paid);
    _btnAdSpin->Object().SetActive(nextSpin == SpinType::Ad);
    _btnStartGame->Object().SetActive(nextSpin == SpinType::None);
    _wayOut->SetVisible(nextSpin == SpinType::Free);
    _btnSkip->Object().SetActive(nextSpin == SpinType::Paid || nextSpin == SpinType::Ad);
    _rouletteView->SetInteractable(nextSpin != SpinType::None);
    _offer->Show();
    _footer->Show();
}

void GameScoreMultiplierScene::ShowRouletteInfo(const std::vector<RoulettePrizeViewModel>& prizes) {
    _rouletteView->SetRoulette(prizes);
    const auto won = std::ranges::find(prizes, true, &RoulettePrizeViewModel::IsActive);
    _hasWon = won != prizes.end();
    if (_hasWon)
        ShowPrize(*won);
    else
        ShowWon(false);
}
void GameScoreMultiplierScene::ShowPrize(const RoulettePrizeViewModel& prize) {
    _wonMultiplier->SetText(prize.Text());
    _wonText->SetText(ToTextWith(StringId::App_Roulette_Won, prize.Text()));
    ShowWon(true);
}
void GameScoreMultiplierScene::SetPlayerAvatar(const std::string& avatar) { _avatarView->SetImage(avatar); }
void GameScoreMultiplierScene::SetPlayerChipsBalance(int64_t chipsBalance) { _balanceView->SetBalance(chipsBalance); }
void GameScoreMultiplierScene::SetSpinPrice(int64_t price) { _spinPriceText->SetText(ToReadableNumber(price)); }
void GameScoreMultiplierScene::SetAdLoaderVisible(bool isVisible) {
    _loader->SetActive(isVisible);
    _footer->SetVisible(!isVisible);
}

void GameScoreMultiplierScene::StartRouletteSpin() {
    _offer->Hide();
    _wayOut->Show();
    _spinningHint->Show();
    ShowWon(false);
    _rouletteView->StartSpin();
}
Task<> GameScoreMultiplierScene::EndRouletteSpin(int prizeId) {
    co_await _rouletteView->EndSpin(prizeId);
    co_await EmptyFooter();
}
Task<> GameScoreMultiplierScene::CancelRouletteSpin() {
    co_await _rouletteView->CancelSpin();
    ShowWon(_hasWon);
    co_await EmptyFooter();
}
Task<> GameScoreMultiplierScene::EmptyFooter() {
    const TaskCompletionSource<> isEmpty;
    StartRoutine(HideFooter(isEmpty));
    return isEmpty.GetTask();
}
// What stood there goes before the buttons come, which may take other places.
Routine GameScoreMultiplierScene::HideFooter(TaskCompletionSource<> isEmpty) {
    _footer->Hide();
    _spinningHint->Hide();
    _wonHint->Hide();
    co_await Wait::While([this] { return _footer->IsMoving(); });
    isEmpty.TrySetResult();
}
void GameScoreMultiplierScene::ShowWon(bool isWon) {
    _intro->SetVisible(!isWon);
    _won->SetVisible(isWon);
}

void GameScoreMultiplierScene::OpenInterstitialAd(const std::string& placement) {
    _ads.Add(InterstitialVideoAd(placement).Show(std::make_shared<DominoesInterstitialAdViewer>(
        [this](bool success) { Presenter().OnWatchAdResult(success); })));
}
void GameScoreMultiplierScene::OpenRewardedAd(const std::string& placement) {
    _ads.Add(RewardedVideoAd(placement).Show(
        std::make_shared<DominoesRewardedAdViewer>([this](bool success) { Presenter().OnWatchAdResult(success); })));
}
void GameScoreMultiplierScene::OpenErrorDialog(const MessageBoxDialogViewModel& messageBox) {
    Navigator().OpenMessageBoxDialog(*this, messageBox);
}
void GameScoreMultiplierScene::OpenShopDialog(const ShopDialogViewModel& shopDialog) {
    Navigator().OpenShopDialog(shopDialog);
}
void GameScoreMultiplierScene::OpenGameMatchmaking(const DominoesGameViewModel& game) {
    Navigator().OpenMatchmaking(game);
}

}  // namespace Tavrinomek::Common
