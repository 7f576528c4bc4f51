// Finds a room with an opponent and starts a game there. Online a stranger is looked for, and a bot comes if there is
// none; a solo game begins with a bot.
//
//     _matchmaking->SetGameMode(GameMode::Online);
//     _matchmaking->Connect();
//     _matchmaking->Login();
//     _matchmaking->FindGame(GameId::Draw);
#pragma once

#include "base/Task.h"
#include "base/flow/Property.h"
#include "core/async/Async.h"
#include "game/records/DominoesRoom.h"
#include "game/rules/GameEvent.h"
#include "session/RoomPlayers.h"

namespace Tavrinomek::Common {

class IAnalyticsManager;
class IConfigRepository;
class IPlayersRepository;
enum class OnlineGameMode;
struct SettingsRepository;

class MatchmakingModel final : public std::enable_shared_from_this<MatchmakingModel> {
public:
    MatchmakingModel();
    MatchmakingModel(std::shared_ptr<IGameRepository> game, std::shared_ptr<IConfigRepository> config,
                     std::shared_ptr<IPlayersRepository> players, std::shared_ptr<IAnalyticsManager> analytics,
                     SettingsRepository& settings);

    void SetGameMode(GameMode gameMode) { _gameMode = gameMode; }
    void Connect();
    void Login();
    void FindGame(GameId game);
    void StartBotMatch();  // in the room that was found, in place of waiting longer
    void Disconnect();     // for good
    void Dispose();        // only stops listening: the game goes on

    // While the game is in the background nobody is kept waiting for this player.
    void PauseGameSearch();
    void ResumeGameSearch();

    // How long to wait for somebody before a bot match.
    TimeSpan GetWaitForPlayersTime() const;
    Task<> Wait(double seconds, CancellationToken token);  // and as long as an outage lasts

    const Task<>& GameCreationTask() const { return _gameCreation; }  // ends when the game has started
    const IProperty<DominoesRoom>& ActiveRoom() const { return _activeRoom; }
    const IProperty<GameEvent>& GameStartedEvent() const { return _gameStarted; }  // none until then
    const IProperty<DominoesPlayer>& MainPlayer() const { return _players.Main(); }
    const IProperty<DominoesPlayer>& OpponentPlayer() const { return _players.Opponent(); }
    const IProperty<std::optional<std::string>>& MissingServer() const { return _missingServer; }  // its address
    bool IsLinkCut() const { return _gameRepository->IsLinkCut(); }  // a change also changes the room
    const ISource<>& OnSearchPaused() const { return _onSearchPaused; }
    const ISource<>& OnGameCalledOff() const { return _onGameCalledOff; }  // the opponent has gone; the search goes on

private:
    bool IsSolo() const { return _gameMode == GameMode::Solo; }
    OnlineGameMode Opponents() const;  // whom the player wants to meet

    Task<> PerformMatchmaking(bool isOnlineAllowed);
    Task<> FindAvailableRoom(bool isOnlineAllowed, CancellationToken token);
    CancellationToken BeginRoomRequest();
    void CancelRoomRequest();

    void OnRoomChanged(const DominoesRoom& room);
    Task<> CallGameOff();
    Task<> SearchOn();
    bool HasTimeLeft() const;
    void StartGame(const DominoesRoom& room);
    void OnGameStarted(const GameEvent& event);
    Task<> FillWithBots(int count, CancellationToken token);
    Task<> WaitForStart(CancellationToken token);

    const std::shared_ptr<IGameRepository> _gameRepository;
    const std::shared_ptr<IConfigRepository> _configRepository;
    const std::shared_ptr<IPlayersRepository> _playersRepository;
    const std::shared_ptr<IAnalyticsManager> _analytics;
    SettingsRepository& _settings;

    GameMode _gameMode = GameMode::None;
    GameId _requestedGameId = GameId::None;
    int _requestedMaxScore = 0;
    DominoesRoomProperties _searchProperties = DominoesRoomProperties::None();

    bool _isSearchCompleted = false;
    bool _hasMissedNews = false;                           // of the room request, while the own link was cut
    DominoesRoom _lastRoom = DominoesRoom::Unreachable();  // as the search has seen it
    double _searchStart = 0;                               // in seconds
    std::optional<DateTime> _pausedAt;
    DisposableCancellationTokenSource _tokensRoot;
    std::optional<DisposableCancellationTokenSource> _roomRequest;

    TaskCompletionSource<> _gameCreationSource;
    const Task<> _gameCreation = _gameCreationSource.GetTask();
    BehaviorProperty<DominoesRoom> _activeRoom{DominoesRoom::Unreachable()};
    BehaviorProperty<GameEvent> _gameStarted{GameEvent::None()};
    RoomPlayers _players;
    BehaviorProperty<std::optional<std::string>> _missingServer{std::nullopt};
    EventsSource<> _onSearchPaused;
    EventsSource<> _onGameCalledOff;

    CompositeDisposable _disposables;
    CompositeDisposable _roomDisposables;
};

}  // namespace Tavrinomek::Common
