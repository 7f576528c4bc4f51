// After a game: who has won and what it was worth, and the list of its rounds.
#pragma once

#include "platform/canvas/Label.h"
#include "presentation/presenters/GameResultPresenters.h"
#include "screens/StartsGames.h"
#include "ui/scenes/DialogScene.h"

namespace Tavrinomek::Common {

class AbstractButton;
class AvatarView;
class GameResultCardView;
class RoundResultsAdapter;
class ScrollRecyclerView;
class TouchView;

class GameResultScene final : public StartsGames<DominoesScene<GameResultPresenter>, IGameResultView> {
    void BindView() override;
    void OnCreateScene() override;
    void OnEnteredScene() override;
    void OnExitScene() override { Presenter().DetachView(); }
    void OnDialogResult(SceneController& dialog) override;
    void OnInvitation() override { OpenLobby(); }

    void SetGameResult(const GameResultViewModel& result) override;
    void SetNotice(const std::string& notice) override;
    void PlayOnWinSfx() override;
    void PlayOnLoseSfx() override { PlayAudio(AudioId::OnLoseSfx); }
    void OpenMainMenu(MainMenuPage page, bool withStartNewGameOption) override;
    void OpenGameResults(const GameResultViewModel& result) override;
    void OpenLobby() override { GoToFriend(); }
    void OpenGame(const DominoesGameViewModel& game) override;
    void SetMainPlayerProfile(const DominoesPlayerViewModel& player) override;

    Handle<AvatarView> _playerAvatar;
    Handle<Label> _playerName;
    Handle<Label> _title;
    Handle<Label> _subtitle;
    Handle<Label> _notice;
    Handle<AbstractButton> _btnContinue;
    Handle<AbstractButton> _btnNewGame;
    Handle<AbstractButton> _btnMainMenu;
    Handle<GameResultCardView> _gameResultCard;
    Handle<TouchView> _touch;  // anywhere
    Handle<SceneObject> _avatarBackgroundWon;
    Handle<SceneObject> _avatarBackgroundLost;
    Handle<SceneObject> _winVfx;

    BOOST_DESCRIBE_CLASS(GameResultScene, (StartsGames), (), (),
                         (_playerAvatar, _playerName, _title, _subtitle, _notice, _btnContinue, _btnNewGame,
                          _btnMainMenu, _gameResultCard, _touch, _avatarBackgroundWon, _avatarBackgroundLost, _winVfx))
};

class GameResultsDialogScene final : public DialogScene<GameResultsDialogPresenter>, public IGameResultsDialogView {
    void BindView() override;
    void OnCreateScene() override;

    void SetRoundResults(const std::vector<RoundResultViewModel>& roundResults) override;
    void Close() override { CloseScene(); }

    Handle<ScrollRecyclerView> _recycler;
    std::shared_ptr<RoundResultsAdapter> _roundResultsAdapter;

    BOOST_DESCRIBE_CLASS(GameResultsDialogScene, (DialogScene), (), (), (_recycler))
};

}  // namespace Tavrinomek::Common
