// The game that is played in the room, for the table that shows it: the news of the game, the players, and this
// player's moves. It also keeps the game going: it deals the next round where this device is the room's master, and has
// a bot play on for whoever is lost.
#pragma once

#include "base/Task.h"
#include "base/flow/Property.h"
#include "game/records/DominoesRoom.h"
#include "game/records/LogMessage.h"
#include "game/rules/GameErrors.h"
#include "game/rules/GameEvent.h"
#include "session/OpponentWatch.h"
#include "session/RoomPlayers.h"

namespace Tavrinomek::Common {

class IHostRepository;

class RemoteGameModel final : public std::enable_shared_from_this<RemoteGameModel> {
public:
    RemoteGameModel();
    RemoteGameModel(std::shared_ptr<IGameRepository> game, std::shared_ptr<IHostRepository> host);

    // Connected as soon as there are a game and an opponent. Dispose only stops listening; the room stays.
    void Connect();
    void Dispose() { _disposables.Clear(); }
    void Disconnect();
    const IProperty<bool>& IsConnected() const { return _connected; }

    // The ids are those of the game in which this player is connected.
    const IProperty<Common::GameState>& GameState() const { return _gameState; }
    const IProperty<DominoesRoom>& RoomState() const { return _roomState; }  // the last one that could be reached
    const IProperty<DominoesPlayer>& MainPlayer() const { return _players.Main(); }
    const IProperty<DominoesPlayer>& OpponentPlayer() const { return _players.Opponent(); }
    const IProperty<OpponentPresence>& Presence() const { return _presence; }  // of the opponent; told when it changes
    const IProperty<TableFriend>& Friend() const { return _friend; }           // who plays at a private table
    std::string FindPrivateTable() const;                                      // its room; empty elsewhere

    // One of the two is cut off for the moment. Meanwhile nobody's time runs.
    bool IsGameWaiting() const { return _opponent.IsGameWaiting(); }

    // The two no longer play the same game.
    bool IsSeparated() const { return _opponent.IsSeparated(); }

    // Whoever is cut off, left behind or kept waiting for too long may go without having lost.
    const IProperty<bool>& IsFreeToLeave() const { return _isFreeToLeave; }

    const std::string& MainPlayerId() const { return _mainPlayerId; }
    const std::string& OpponentPlayerId() const { return _opponentPlayerId; }
    const ISource<GameEvent>& OnGameEvent() const { return _onGameEvent; }  // from the connection on

    // This player's moves. What is refused changes nothing; what is accepted comes back as an event.
    ErrorVariant PlaceDiceOnBoard(const Dice& dice, const Dice& connectTo);
    ErrorVariant PickBoneyardDice(const Dice& dice);
    void CompleteMove();  // the computer finishes the turn for them

    void RestartGame();    // the same game anew
    void GoOfflineMode();  // goes on without the opponent

    void SetLoggingEnabled(bool isEnabled);
    const std::vector<LogMessage>& GetGameModelLog() const { return _log; }
    std::vector<LogMessage> GetGameServiceLog() const;

private:
    void OnConnected(const Common::GameState& game, const std::vector<DominoesPlayer>& players);
    void HandleGameEvent(const GameEvent& event);
    void StartRound();
    void DealWhatWasMissed();
    void OnPlayersConnectionChanged(const DominoesRoom& room);
    void LookAtOpponent(const DominoesRoom& room);
    Task<> WatchTime();
    Task<> ReplaceDisconnedtedPlayersWithBots();
    bool IsBetweenRounds() const;
    void Log(const std::string& call, const std::string& extra = "", const std::string& details = "");

    const std::shared_ptr<IGameRepository> _gameRepository;
    const std::shared_ptr<IHostRepository> _hostRepository;
    CompositeDisposable _disposables;

    BehaviorProperty<bool> _connected{false};
    BehaviorProperty<Common::GameState> _gameState{GameState::Empty()};
    BehaviorProperty<DominoesRoom> _roomState{DominoesRoom::Unreachable()};
    RoomPlayers _players;
    OpponentWatch _opponent;
    BehaviorProperty<OpponentPresence> _presence{OpponentPresence::AtTable};
    BehaviorProperty<bool> _isFreeToLeave{false};
    BehaviorProperty<TableFriend> _friend{{}};
    std::string _mainPlayerId;
    std::string _opponentPlayerId;
    EventsSource<GameEvent> _onGameEvent;

    bool _isLogging = false;
    std::vector<LogMessage> _log;
};

}  // namespace Tavrinomek::Common
