// Before a solo game: what the variant is about or, if one was left, how the saved game stands. The rules unfold in
// its place.
#pragma once

#include "base/DateTime.h"
#include "platform/canvas/Label.h"
#include "presentation/presenters/StartGameDialogPresenter.h"
#include "ui/scenes/DialogScene.h"

namespace Tavrinomek::Common {

class AbstractButton;
class AvatarView;
class GameScoreView;
struct DominoesVariant;

class StartGameDialogScene final : public DialogScene<StartGameDialogPresenter>, public IStartGameDialogView {
public:
    StartGameDialogResult Result() const { return GetSceneResult<StartGameDialogResult>(); }

private:
    void BindView() override;
    void OnCreateScene() override;

    void ShowVariant(const DominoesVariant& variant);
    void ToggleRules();
    Routine UnfoldRules();

    void SetGameRules(const std::string& gameRules) override;
    void SetWinScore(int winScore) override;
    void SetPlayerAvatar(const std::string& avatar) override;
    void SetSavedGameState(const std::string& clientId, const GameState& gameState) override;
    void Close(const StartGameDialogResult& result) override { LeaveWith(result); }

    Handle<AbstractButton> _btnNewGame;
    Handle<AbstractButton> _btnContinueGame;
    Handle<AbstractButton> _btnStartGame;
    Handle<AbstractButton> _btnRules;
    Handle<Label> _title;

    // One of these is seen: what the game is about, how the saved one stands, or all rules.
    Handle<SceneObject> _newGameContent;
    Handle<SceneObject> _savedGameContent;
    Handle<SceneObject> _rulesContent;

    Handle<SceneObject> _example;  // of the variant
    Handle<Label> _goal;
    Handle<Label> _description;
    Handle<SceneObject> _gameRules;
    Handle<Label> _gameState;
    Handle<Label> _gameStartTime;
    Handle<AvatarView> _playerAvatar;
    Handle<GameScoreView> _playerScore;
    Handle<GameScoreView> _opponentScore;
    bool _hasSavedGame = false;
    bool _showsRules = false;
    RoutineHandle _unfolding;

    BOOST_DESCRIBE_CLASS(StartGameDialogScene, (DialogScene), (), (),
                         (_btnNewGame, _btnContinueGame, _btnStartGame, _btnRules, _title, _newGameContent,
                          _savedGameContent, _rulesContent, _example, _goal, _description, _gameRules, _gameState,
                          _gameStartTime, _playerAvatar, _playerScore, _opponentScore))
};

// "Started 12 minutes ago", by the clock on the player's wall.
std::string ToStartTimeText(DateTime start, DateTime now);

}  // namespace Tavrinomek::Common
