// Drives the screen of a running game: enters the game, passes its events on to be shown, opens what lies over the
// table, and leaves. What happens at the table itself has parts of its own:
//
//     Tiles()    from the finger to a move, and from the table to the screen
//     Players()  who is there
//     Chat()     what they say
//     GameEventController, ITableEffects   when the events of the game are shown, and how
//
// All of them work on the same PresenterGameModel.
#pragma once

#include <functional>

#include "base/Task.h"
#include "presentation/models/DominoesGameViewModel.h"
#include "session/IGameView.h"
#include "session/PresenterGameModel.h"

namespace Tavrinomek::Common {

class GameEventController;
class IGameRepository;
class MatchmakingModel;
class SoloGameKeeper;
class TableChatPresenter;
class TablePlayersPresenter;
class TableTilesPresenter;
class TurnClock;
struct DominoesRoom;
struct GameEvent;

class GamePresenter final : public Presenter<IGameView> {
public:
    GamePresenter();
    GamePresenter(PresenterGameModel model, std::shared_ptr<MatchmakingModel> matchmaking,
                  std::shared_ptr<IGameRepository> game);

    TableTilesPresenter& Tiles() const { return *_tiles; }
    TablePlayersPresenter& Players() const { return *_players; }
    TableChatPresenter& Chat() const { return *_chat; }

    // The life of the screen: AttachView, OnCreateView, OnViewReady once it has entered, End, DetachView.
    void OnCreateView(const DominoesGameViewModel& dominoesGame);
    void OnViewReady();
    void OnViewFocus(bool focus);
    void End();

    // Dialogs that have opened over the table, and what they answer.
    void OnRoundResultDialogOpen();
    void OnRoundResultDialogResult();
    void OnAdBreakDialogOpen();
    void OnAdBreakDialogResult();
    void OnQuitGameDialogOpen();
    void OnQuitGameDialogResult(bool leaveCurrentGame);
    void OnQuitSoloGameDialogResult(DialogResultVariant result);
    void OnSettingsDialogOpen();
    void OnSettingsDialogResult();

    void OnBtnHomeClick();
    void OnBtnLobbyClick();
    void OnBtnSettingsClick();
    void OnBtnSendGameLogClick();
    void OnBackButtonPressed();

private:
    void OnAttachView() override;
    void OnDetachView() override;
    void FollowTable();
    void FollowSettings();
    void FollowRoom();
    void FollowTurns();
    void FollowFriends();
    void TellOfInvitation();

    Task<> EnterGame(DominoesGameViewModel dominoesGame);
    void OnConnected();
    void OnGameEvent(const GameEvent& event);
    void OnMainPlayerMissTurnTimer();
    void OnOpponentPlayerMissTurnTimer();
    void OnLobbyRoomBecomeOffline(const DominoesRoom& room);

    void RestartGame();
    void OpenMainMenu();
    void GoLobby(const std::string& roomId);  // empty: to the friend's table as it is
    Task<> LeaveTable(std::function<bool(IGameView&)> leave);

    const PresenterGameModel _model;
    const std::shared_ptr<TableTilesPresenter> _tiles;
    const std::shared_ptr<TablePlayersPresenter> _players;
    const std::shared_ptr<TableChatPresenter> _chat;
    const std::shared_ptr<SoloGameKeeper> _soloGames;
    const std::shared_ptr<TurnClock> _turnClock;
    const std::shared_ptr<GameEventController> _gameCoordinator;
    CancellationSource _screen;  // cancelled when the player has left it
};

}  // namespace Tavrinomek::Common
