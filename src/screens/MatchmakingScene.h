// The search for an opponent: who plays, who is still missing, and something to read meanwhile.
#pragma once

#include "platform/canvas/Label.h"
#include "session/MatchmakingPresenter.h"
#include "ui/scenes/DominoesScene.h"

namespace Tavrinomek::Common {

class AbstractButton;
class GameAdviceView;
class GameIconView;
class PlayerPreviewCardView;

class MatchmakingScene final : public DominoesScene<MatchmakingPresenter>, public IMatchmakingView {
    void BindView() override;
    void OnCreateScene() override;
    void OnEnteredScene() override { Presenter().SearchGame(); }
    void OnSceneFocus(bool hasFocus) override { Presenter().OnViewFocusChanged(hasFocus); }
    void OnExitScene() override;

    void SetGameDetails(const DominoesGameViewModel& game) override;
    void SetMainPlayerProfile(const DominoesPlayerViewModel& player) override;
    void SetOpponentPlayerProfile(const DominoesPlayerViewModel& player) override;
    void SetOpponentPlayerLoaderVisible(bool isVisible) override;
    void SetGameAdvice(const std::string& title, const std::string& advice) override;
    void SetNotice(const std::string& notice) override;
    void StartGame(const DominoesGameViewModel& game) override;
    void CallGameOff() override;
    void GoHome() override;
    void OpenPlayerPreviceDialog(bool me) override;

    Handle<AbstractButton> _btnHome;
    Handle<Label> _gameVariant;
    Handle<GameIconView> _gameIcon;
    Handle<PlayerPreviewCardView> _leftPlayerCard;
    Handle<PlayerPreviewCardView> _rightPlayerCard;
    Handle<GameAdviceView> _gameAdvice;
    Handle<Label> _notice;
    Handle<SceneObject> _indicatorSearchingPlayer;
    std::vector<Handle<SceneObject>> _opponentFoundVfx;  // behind the players and in front of them
    RoutineHandle _tableOpens;

    BOOST_DESCRIBE_CLASS(MatchmakingScene, (DominoesScene), (), (),
                         (_btnHome, _gameVariant, _gameIcon, _leftPlayerCard, _rightPlayerCard, _gameAdvice, _notice,
                          _indicatorSearchingPlayer, _opponentFoundVfx))
};

}  // namespace Tavrinomek::Common
