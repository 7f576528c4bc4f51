// Drives the table of a running game. It enters the game, has its events shown one after another, and turns the
// player's taps and drags into moves.
#pragma once

#include <functional>
#include <optional>

#include "base/Task.h"
#include "presentation/models/DominoesGameViewModel.h"
#include "session/IGameView.h"
#include "session/PresenterGameModel.h"

namespace Tavrinomek::Common {

class GameEventController;
class IGameRepository;
class MatchmakingModel;
enum class OpponentPresence;
enum class SettingsOption;
struct DominoesRoom;
struct GameEvent;
struct LogMessage;
struct OnReceiveChatMessageEventsArgs;

class GamePresenter final : public Presenter<IGameView> {
public:
    GamePresenter();
    GamePresenter(PresenterGameModel model, std::shared_ptr<MatchmakingModel> matchmaking,
                  std::shared_ptr<IGameRepository> game);

    // The life of the screen: AttachView, OnCreateView, OnViewReady once it has entered, End, DetachView.
    void OnCreateView(const DominoesGameViewModel& dominoesGame);
    void OnViewReady();
    void OnViewFocus(bool focus);
    void End();

    // The player's hand on the tiles.
    void OnPlayerHandDiceSelectionChanged(const std::optional<PlayerDiceViewModel>& dice, bool confirmed);
    void OnPlayerHandDraggingDice(const PlayerDiceViewModel& dice, Vector3 position, bool thresholdPassed);
    void OnBoardConnectionDiceChanged(const std::optional<BoardDiceViewModel>& dice);  // the one below the drag
    void OnPlayerDropDice(const PlayerDiceViewModel& dice);                            // or tapped to play it
    void OnBoardDiceClick(const BoardDiceViewModel& dice);
    void OnPlayerBoneyardDiceSelectionChanged(const std::optional<BoneyardDiceViewModel>& dice, bool confirmed);
    void OnPlayerPickDice(const BoneyardDiceViewModel& dice);

    // The time for a turn is over.
    void OnMainPlayerMissTurnTimer();
    void OnOpponentPlayerMissTurnTimer();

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

    // The chat.
    void OnBtnOpenChatClick();
    void OnBtnCloseChatClick();
    void OnStartChattingHintClick();
    void OnEmojiMessageClick(const EmojiMessageViewModel& message);
    void OnLocalizedMessageClick(const LocalizedMessageViewModel& message);
    void OnSubmitCustomMessage(const std::string& message);

    // Other buttons.
    void OnMainPlayerClick();
    void OnOpponentPlayerClick();
    void OnBtnHomeClick();
    void OnBtnLobbyClick();
    void OnBtnSettingsClick();
    void OnBtnSendGameLogClick();

private:
    void OnAttachView() override;
    void OnDetachView() override;

    // What the view follows.
    void FollowTable();
    void FollowSettings();
    void FollowPlayers();
    void FollowChat();
    void FollowRoom();

    Task<> EnterGame(DominoesGameViewModel dominoesGame);
    Task<> CreateSoloGame(DominoesGameViewModel dominoesGame);
    void OnConnected();
    void OnGameEvent(const GameEvent& event);
    void OnOptionChanged(SettingsOption option);
    void OnReceiveChatMessage(const OnReceiveChatMessageEventsArgs& args);
    void OnOpponentPresenceChanged(OpponentPresence presence);
    void OnLobbyRoomBecomeOffline(const DominoesRoom& room);

    void MakeMove();
    void SendChatMessage(ChatMessageType type, const std::string& message, const std::string& reported);
    void UpdateSoloGameSave();
    void RestartGame();
    void OpenMainMenu();
    Task<> LeaveTable(std::function<bool(IGameView&)> leave);
    Task<> SendGameLog();

    const PresenterGameModel _model;
    const std::shared_ptr<MatchmakingModel> _matchmakingModel;  // makes solo games
    const std::shared_ptr<IGameRepository> _gameRepository;     // keeps them
    const std::shared_ptr<GameEventController> _gameCoordinator;
    bool _isOpponentMissed = false;
    CancellationSource _screen;  // cancelled when the player has left it
};

}  // namespace Tavrinomek::Common
