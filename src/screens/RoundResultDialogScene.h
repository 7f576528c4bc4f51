// The pause after a round: both players with their points, until the player goes on or ten seconds have passed.
#pragma once

#include "app/animation/BaseAnimation.h"
#include "platform/canvas/Label.h"
#include "presentation/presenters/RoundResultDialogPresenter.h"
#include "ui/scenes/DialogScene.h"

namespace Tavrinomek::Common {

class AbstractButton;
class AvatarView;
class MrecAdWidget;
class RoundResultView;

class RoundResultDialogScene final : public DialogScene<RoundResultDialogPresenter>, public IRoundResultDialogView {
    void BindView() override;
    void OnCreateScene() override;
    void OnEnteredScene() override;
    void OnExitScene() override { Presenter().DetachView(); }

    void OnCloseDialog() override {}  // it goes on by itself

    void ShowMrecAd(const std::string& placement) override;
    void CloseMrecAd() override;
    void SetRoundResult(const RoundResultViewModel& roundResult) override;
    void Close() override;

    Handle<AbstractButton> _btnContinue;
    Handle<AvatarView> _mainPlayerAvatar;
    Handle<Label> _mainPlayerName;
    Handle<AvatarView> _opponentPlayerAvatar;
    Handle<Label> _opponentPlayerName;
    Handle<RoundResultView> _roundResult;
    Handle<Label> _title;
    Handle<Label> _winScoreGoal;
    Handle<MrecAdWidget> _mrecView;
    Handle<BaseAnimation> _progressAnimation;  // of the bar that runs out
    float _waitSeconds = 0;
    RoutineHandle _timerCoroutine;

    BOOST_DESCRIBE_CLASS(RoundResultDialogScene, (DialogScene), (), (),
                         (_btnContinue, _mainPlayerAvatar, _mainPlayerName, _opponentPlayerAvatar, _opponentPlayerName,
                          _roundResult, _title, _winScoreGoal, _mrecView, _progressAnimation))
};

}  // namespace Tavrinomek::Common
