// A private room for two friends: one creates it and sends the other a link that leads there. Whoever created it
// chooses the game.
#pragma once

#include "base/Task.h"
#include "base/flow/Property.h"
#include "core/async/Async.h"
#include "game/records/DominoesRoom.h"
#include "game/records/MiniGame.h"
#include "game/records/Options.h"
#include "game/rules/GameErrors.h"
#include "game/rules/GameEvent.h"
#include "session/RoomPlayers.h"

namespace Tavrinomek::Common {

class IAnalyticsManager;
class IConfigRepository;
class IFirebaseRepository;
class IPlayersRepository;
struct SessionDataRepository;
struct SettingsRepository;

class LobbyModel final : public std::enable_shared_from_this<LobbyModel> {
public:
    LobbyModel();
    LobbyModel(std::shared_ptr<IGameRepository> game, std::shared_ptr<IConfigRepository> config,
               std::shared_ptr<IPlayersRepository> players, std::shared_ptr<IFirebaseRepository> links,
               std::shared_ptr<IAnalyticsManager> analytics, SettingsRepository& settings,
               SessionDataRepository& session);

    void Connect();
    void Login();
    void Disconnect();                        // for good
    void Dispose() { _disposables.Clear(); }  // only stops listening: the room stays

    // Joins the friend's room, or creates one where no id is given. One request at a time; never fails otherwise than
    // by its result.
    Task<OperationResult> CreateOrJoinLobby(std::string inviteRoomId);

    // The link that leads a friend into this room, as its address is now. Empty if there is none to be had.
    Task<std::string> GetInviteLink();

    bool IsOnlyNearby() const;  // other machines don't find this room, as there is no network
    bool HasMoved() const;      // they need a new link, as this machine has another address now

    ErrorVariant CreateGame(GameId game, int gameScore);
    ErrorVariant StartGame();

    std::optional<std::string> FindMissingServer() const;  // the chosen one, if nobody answers there

    const IProperty<OperationState>& ConnectingState() const { return _connectingState; }
    const IProperty<DominoesRoom>& ActiveRoom() const { return _activeRoom; }
    const IProperty<Common::GameState>& GameState() const { return _gameState; }
    const IProperty<GameEvent>& GameStartedEvent() const { return _gameStarted; }  // none until then
    const IProperty<Common::GameState>& LastEnd() const { return _lastEnd; }       // the game that is over; else empty
    const IProperty<DominoesPlayer>& MainPlayer() const { return _players.Main(); }
    const IProperty<DominoesPlayer>& OpponentPlayer() const { return _players.Opponent(); }
    const IProperty<TableFriend>& Friend() const { return _friend; }  // where they are

    // The room where the player and their friend have lost each other; empty without one.
    std::string FindLostTable() const;

private:
    void OnRoomChanged(const DominoesRoom& room);
    void OnGameStarted(const GameEvent& start);
    void OnFriendChanged(const TableFriend& tableFriend);
    bool IsIn(const std::string& roomId) const;
    bool HasGame() const { return _gameState.Get().Game != GameId::None; }
    Task<OperationResult> EnterRoom(std::string inviteRoomId, CancellationToken token);
    Task<std::string> CreateInviteLink(std::string roomId);

    const std::shared_ptr<IGameRepository> _gameRepository;
    const std::shared_ptr<IConfigRepository> _configRepository;
    const std::shared_ptr<IPlayersRepository> _playersRepository;
    const std::shared_ptr<IFirebaseRepository> _firebaseRepository;
    const std::shared_ptr<IAnalyticsManager> _analytics;
    SettingsRepository& _settings;
    SessionDataRepository& _session;

    BehaviorProperty<OperationState> _connectingState{OperationState::None};
    BehaviorProperty<DominoesRoom> _activeRoom{DominoesRoom::Unreachable()};
    BehaviorProperty<Common::GameState> _gameState{GameState::Empty()};
    BehaviorProperty<GameEvent> _gameStarted{GameEvent::None()};
    BehaviorProperty<Common::GameState> _lastEnd{GameState::Empty()};
    std::string _matchBefore;  // that was dealt last when this lobby opened
    RoomPlayers _players;
    BehaviorProperty<TableFriend> _friend{{}};

    CompositeDisposable _disposables;
    DisposableCancellationTokenSource _tokensRoot;
};

}  // namespace Tavrinomek::Common
