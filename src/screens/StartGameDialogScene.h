// Before a solo game: the rules of the variant and, if one was left, how the saved game stands.
#pragma once

#include "base/DateTime.h"
#include "platform/canvas/Label.h"
#include "presentation/presenters/StartGameDialogPresenter.h"
#include "ui/scenes/DominoesScene.h"

namespace Tavrinomek::Common {

class AbstractButton;
class TouchView;

class StartGameDialogScene final : public DominoesScene<StartGameDialogPresenter>, public IStartGameDialogView {
public:
    StartGameDialogResult Result() const { return GetSceneResult<StartGameDialogResult>(); }

private:
    void BindView() override;
    void OnCreateScene() override;
    void OnBackButtonPressed() override { Presenter().OnBtnCloseClick(); }

    void SetGameRules(const std::string& gameRules) override;
    void SetSavedGameState(const std::string& clientId, const GameState& gameState) override;
    void Close(const StartGameDialogResult& result) override { CloseWith(result); }

    Handle<TouchView> _dim;
    Handle<AbstractButton> _btnClose;
    Handle<AbstractButton> _btnNewGame;
    Handle<AbstractButton> _btnContinueGame;
    Handle<AbstractButton> _btnStartGame;
    Handle<Label> _gameRules;
    Handle<Label> _title;
    Handle<Label> _gameState;
    Handle<Label> _gameStartTime;
    Handle<SceneObject> _savedGameContent;

    BOOST_DESCRIBE_CLASS(StartGameDialogScene, (DominoesScene), (), (),
                         (_dim, _btnClose, _btnNewGame, _btnContinueGame, _btnStartGame, _gameRules, _title, _gameState,
                          _gameStartTime, _savedGameContent))
};

// "Started 12 minutes ago", by the clock on the player's wall.
std::string ToStartTimeText(DateTime start, DateTime now);

}  // namespace Tavrinomek::Common
