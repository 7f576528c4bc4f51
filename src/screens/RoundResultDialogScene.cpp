#include "screens/RoundResultDialogScene.h"

#include "platform/scene/Fields.h"
#include "ui/ads/AdWidgets.h"
#include "ui/table/RoundResultView.h"
#include "ui/views/PictureViews.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(RoundResultDialogScene)

void RoundResultDialogScene::OnCreateScene() {
    DialogScene::OnCreateScene();
    Presenter().AttachView(this);
    Presenter().Initialize(Argument<RoundResultViewModel>());
}

void RoundResultDialogScene::BindView() {
    _btnContinue->OnClickListener = [this] { Presenter().OnBtnContinueClick(); };
}

// The time runs from here on, so that a tap during the entry can't stop the timer for ever. It stands still while
// nobody looks.
void RoundResultDialogScene::OnEnteredScene() {
    Presenter().OnViewReady();
    _progressAnimation->SetAnimationSpeed(1 / _waitSeconds);
    _progressAnimation->Restart();
    _timerCoroutine = PostDelay([this] { Presenter().OnTimerExpire(); }, Wait::Seconds(_waitSeconds));
}

void RoundResultDialogScene::SetRoundResult(const RoundResultViewModel& roundResult) {
    _waitSeconds = std::max(0.1f, float(roundResult.WaitTimerDuration.TotalSeconds()));
    _mainPlayerAvatar->SetImage(roundResult.MainPlayer.Player.Avatar);
    _mainPlayerName->SetText(roundResult.MainPlayer.Player.Name);
    _opponentPlayerAvatar->SetImage(roundResult.OpponentPlayer.Player.Avatar);
    _opponentPlayerName->SetText(roundResult.OpponentPlayer.Player.Name);
    _title->SetText(roundResult.Title);
    _winScoreGoal->SetText(roundResult.WinCondition);
    const auto show = [](const RoundResultView::RoundValuesCollection& row, const PlayerRoundResultViewModel& player) {
        row.SetValues(player.HandScore, player.RoundScore, player.TotalScore);
    };
    show(_roundResult->LeftPlayer(), roundResult.MainPlayer);
    show(_roundResult->RightPlayer(), roundResult.OpponentPlayer);
}

void RoundResultDialogScene::ShowMrecAd(const std::string& placement) { _mrecView->ShowMrec(placement); }
void RoundResultDialogScene::CloseMrecAd() { _mrecView->CloseMrec(); }

void RoundResultDialogScene::Close() {
    _progressAnimation->StopIfPlaying();
    _timerCoroutine.Stop();
    CloseScene();
}

}  // namespace Tavrinomek::Common
