#include "screens/JackpotScene.h"

#include "base/Clock.h"
#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "platform/scene/Fields.h"
#include "presentation/IDominoesNavigator.h"
#include "screens/MessageBoxDialogs.h"
#include "ui/views/BalanceView.h"
#include "ui/views/JackpotViews.h"
#include "ui/views/PictureViews.h"
#include "ui/views/Winnings.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(JackpotScene)

void JackpotScene::OnCreateScene() {
    DominoesScene::OnCreateScene();
    Presenter().AttachView(this);
    Presenter().TrackJackpotOpen();
}

void JackpotScene::OnExitScene() {
    Presenter().DetachView();
    ResetCamera();
}

void JackpotScene::BindView() {
    _btnClose->OnClickListener = [this] { Presenter().OnBtnCloseClick(); };
    _btnPlay->OnClickListener = [this] { Presenter().OnBtnPlayClick(); };
    for (const auto& balance : {_chipsBalance, _ticketsBalance})
        balance->OnClickListener = [this] { Presenter().OnBtnBalanceClick(); };
    _board->OnTokenDrop = [this](int slot) { Presenter().OnTokenDrop(slot); };
}

void JackpotScene::OnDialogResult(SceneController& dialog) {
    if (const auto* messageBox = dynamic_cast<MessageBoxDialogScene*>(&dialog))
        Presenter().OnMessageBoxDialogResult(messageBox->Result());
}

void JackpotScene::OnInvitation() {
    PostDelay([this] { GoToFriend(); }, Wait::Until([this] { return Presenter().MayLeave(); }));
}

void JackpotScene::SetChipsBalance(int64_t balance) { _chipsBalance->SetBalance(balance); }
void JackpotScene::SetTicketsBalance(int64_t balance) {
    _ticketsBalance->SetBalance(balance);
    _howToGetTickets->SetActive(balance == 0);
}
void JackpotScene::SetAvatar(const std::string& avatar) { _avatar->SetImage(avatar); }
void JackpotScene::SetPrizes(const std::vector<JackpotPrizeViewModel>& prizes) { _board->SetPrizes(prizes); }
void JackpotScene::SetGamePrice(int64_t price) { _gamePrice->SetText(ToReadableNumber(price)); }

Routine JackpotScene::SetInitializationState() {
    _loaderUI->Show();
    co_return;
}

Routine JackpotScene::SetReadyState() {
    _loaderUI->Hide();
    _prizeUI->Hide();
    _boardUI->Show();
    co_await Wait::While([this] { return _prizeUI->IsMoving(); });
    SetJackpotVfxVisible(false);
    _board->Freeze();
    _board->SetPrizesSelected(true);
    _gameUI->Show();
    _sheet->Show();
}

// Nobody leaves by accident while the token falls: they would get the smallest prize.
Routine JackpotScene::Play() {
    _btnClose->Hide();
    _sheet->Hide();
    _gameUI->Hide();
    _board->SetPrizesSelected(false);
    _board->Drop();
    StartCamera(false);
    co_return;
}

Routine JackpotScene::SetCompletedState(JackpotPrizeViewModel resultPrize) {
    _btnClose->Show();
    _board->SetPrizeSelected(resultPrize.Index);
    _prize->SetText(ToReadableNumber(resultPrize.Amount));
    PlayAudio(AudioId::RouletteResultSpin);
    if (!resultPrize.IsJackpot) co_return;
    PlayAudio(AudioId::OnWinSfx);
    SetJackpotVfxVisible(true);
}

Routine JackpotScene::SetResultState(JackpotPrizeViewModel resultPrize) {
    co_await Wait::Seconds(1.14f);
    StartCamera(true);
    _prizeUI->Show();
    _sheet->Show();
    constexpr float untilItHasBeenRead = 0.7f;
    FlyToBalance({CurrencyId::Chips, resultPrize.Amount}, _prizeIcon->Rect(), untilItHasBeenRead);
    co_await Wait::Seconds(2.34f);
    Presenter().OnBtnContinueClick();
}

void JackpotScene::SetJackpotVfxVisible(bool isVisible) const {
    for (const auto& effect : _jackpotVfx) effect->SetActive(isVisible);
}

void JackpotScene::StartCamera(bool isBack, float speed) {
    _cameraAction.Stop();
    _cameraAction = StartRoutine(CameraAction(isBack, speed));
}

Routine JackpotScene::CameraAction(bool isBack, float speed) {
    const Curve curve = isBack ? _cameraExitActionBehaviour : _cameraEnterActionBehaviour;
    UIRect& seen = _cameraView->Rect();
    const Vector3 startScale = seen.LocalScale();
    const Vector2 startPosition = seen.AnchoredPosition();
    const float zoom = isBack ? 1 : _defaultCameraSize / _endCameraSize;
    const Vector2 endPosition = isBack ? Vector2() : _endCameraPosition.Flat() * (-zoom * UIRect::PixelsPerUnit);
    for (float time = 0; time < curve.LastTime();) {
        co_await Wait::Frame();
        time = std::min(time + Clock::Instance().DeltaTime() * speed, curve.LastTime());
        const float progress = curve.Evaluate(time);
        seen.SetLocalScale(Lerp(startScale, {zoom, zoom, 1}, progress));
        seen.SetAnchoredPosition(Lerp(startPosition, endPosition, progress));
    }
}

void JackpotScene::OpenMessageBox(const MessageBoxDialogViewModel& messageBox) {
    ResetCamera();
    Navigator().OpenMessageBoxDialog(*this, messageBox);
}

// It has no title where a ticket is missing, and not chips.
void JackpotScene::OpenShopDialog(const ShopDialogViewModel& shopDialog) {
    const bool isTicketMissing = shopDialog.Title.empty();
    Navigator().OpenShopDialog(isTicketMissing ? ShopDialogViewModel{ToText(StringId::App_Shop_Title)} : shopDialog);
}

void JackpotScene::Close() { Navigator().GoBackOrDefault(); }

}  // namespace Tavrinomek::Common
