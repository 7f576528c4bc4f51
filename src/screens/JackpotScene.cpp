#include "screens/JackpotScene.h"

#include "core/text/Localization.h"
#include "platform/scene/Fields.h"
#include "presentation/IDominoesNavigator.h"
#include "screens/MessageBoxDialogs.h"
#include "ui/views/BalanceView.h"
#include "ui/views/JackpotViews.h"
#include "ui/views/PictureViews.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(JackpotScene)

void JackpotScene::OnCreateScene() {
    DominoesScene::OnCreateScene();
    Presenter().AttachView(this);
    Presenter().TrackJackpotOpen();
}

void JackpotScene::BindView() {
    _btnClose->OnClickListener = [this] { Presenter().OnBtnCloseClick(); };
    _btnPlay->OnClickListener = [this] { Presenter().OnBtnPlayClick(); };
    _ticketsBalance->OnClickListener = [this] { Presenter().OnBtnBalanceClick(); };
    _board->OnTokenDrop = [this](int slot) { Presenter().OnTokenDrop(slot); };
}

void JackpotScene::OnDialogResult(SceneController& dialog) {
    if (const auto* messageBox = dynamic_cast<MessageBoxDialogScene*>(&dialog))
        Presenter().OnMessageBoxDialogResult(messageBox->Result());
}

void JackpotScene::SetChipsBalance(int64_t balance) { _chipsBalance->SetText(ToReadableNumber(balance)); }
void JackpotScene::SetTicketsBalance(int64_t balance) { _ticketsBalance->SetBalance(balance); }
void JackpotScene::SetAvatar(const std::string& avatar) { _avatar->SetImage(avatar); }
void JackpotScene::SetPrizes(const std::vector<JackpotPrizeViewModel>& prizes) { _board->SetPrizes(prizes); }
void JackpotScene::SetGamePrice(int64_t price) { _gamePrice->SetText(ToReadableNumber(price)); }

void JackpotScene::SetReadyState() {
    _loader->SetActive(false);
    _prizeUI->SetActive(false);
    _btnPlay->Object().SetActive(true);
    _btnPlay->SetInteractable(true);
    _board->SetPrizeSelected(-1);
    _board->Freeze();
}

void JackpotScene::Play() {
    _btnPlay->SetInteractable(false);
    _board->Drop();
}

void JackpotScene::SetCompletedState(const JackpotPrizeViewModel& resultPrize) {
    _board->SetPrizeSelected(resultPrize.Index);
    PlayAudio(AudioId::RouletteResultSpin);
    if (resultPrize.IsJackpot) PlayAudio(AudioId::OnWinSfx);
}

void JackpotScene::SetResultState(const JackpotPrizeViewModel& resultPrize) {
    _prize->SetText(ToReadableNumber(resultPrize.Amount));
    _btnPlay->Object().SetActive(false);
    _prizeUI->SetActive(true);
    constexpr float untilItHasBeenSeen = 2.34f;
    PostDelay([this] { Presenter().OnBtnContinueClick(); }, untilItHasBeenSeen);
}

void JackpotScene::OpenMessageBox(const MessageBoxDialogViewModel& messageBox) {
    Navigator().OpenMessageBoxDialog(*this, messageBox);
}
void JackpotScene::OpenShopDialog(const ShopDialogViewModel& shopDialog) { Navigator().OpenShopDialog(shopDialog); }
void JackpotScene::Close() { Navigator().GoBackOrDefault(); }

}  // namespace Tavrinomek::Common
