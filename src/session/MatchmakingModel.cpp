#include "session/MatchmakingModel.h"

#include "base/Clock.h"
#include "base/EnumName.h"
#include "core/Log.h"
#include "domain/analytics/AnalyticsManager.h"
#include "domain/analytics/GameFlowFunctions.h"
#include "repositories/ConfigRepository.h"
#include "repositories/GameRepository.h"
#include "repositories/PlayersRepository.h"
#include "session/PlayerRegistration.h"
#include "storage/stores/SettingsRepository.h"

namespace Tavrinomek::Common {

namespace {

constexpr double LongestRoomSearch = 10;  // in seconds; then a bot match begins
constexpr double LongestWaitForStart = 5;
constexpr double LongestOutage = 30;
constexpr double ReconnectPause = 0.3;

bool IsOn(const SettingsRepository::Option& option) { return option.Get().Value == OptionState::Enabled; }

bool IsOpponentAway(const DominoesRoom& room) {
    return std::ranges::any_of(room.Players,
                               [](const DominoesPlayer& player) { return !player.IsMe && player.IsAway; });
}

}  // namespace

MatchmakingModel::MatchmakingModel()
    : MatchmakingModel(std::make_shared<GameRepository>(), std::make_shared<ConfigRepository>(),
                       std::make_shared<PlayersRepository>(), std::make_shared<AnalyticsManager>(),
                       SettingsRepository::Instance()) {}

MatchmakingModel::MatchmakingModel(std::shared_ptr<IGameRepository> game, std::shared_ptr<IConfigRepository> config,
                                   std::shared_ptr<IPlayersRepository> players,
                                   std::shared_ptr<IAnalyticsManager> analytics, SettingsRepository& settings)
    : _gameRepository(std::move(game)),
      _configRepository(std::move(config)),
      _playersRepository(std::move(players)),
      _analytics(std::move(analytics)),
      _settings(settings) {}

// Connection.

void MatchmakingModel::Connect() {
    _disposables.Clear();
    _gameRepository->Disconnect();
    const auto starts = _gameRepository->OnGameEvent().Filter(
        [](const GameEvent& event) { return event.Id == GameEventId::GameStart; });
    _disposables.Add(_gameRepository->GetRoomState().Subscribe(Bind(this,
                                                                    [this](const DominoesRoom& room) {
                                                                        if (!room.IsFilled) _players.ForgetOpponent();
                                                                        _activeRoom.Set(room);
                                                                    })),
                     starts.Subscribe(Bind(this, &MatchmakingModel::OnGameStarted)));
    _players.Follow(this, *_gameRepository, _disposables);
    _gameRepository->SetMaxDoubles(_configRepository->GetMaxDoublesCount());
    _gameRepository->SetLoggingEnabled(IsOn(_settings.GameLogging));
    _gameRepository->Connect();
}

void MatchmakingModel::Login() { RegisterPlayer(_playersRepository, _gameRepository, _settings, _gameMode).Forget(); }

void MatchmakingModel::Disconnect() {
    _disposables.Clear();
    CancelRoomRequest();
    _tokensRoot.Release();
    _gameRepository->Disconnect();
    _gameStarted.Set(GameEvent::None());
    _activeRoom.Set(DominoesRoom::Unreachable());
    _players.Forget();
}

void MatchmakingModel::Dispose() {
    _disposables.Clear();
    _roomDisposables.Clear();
}

// The search.

OnlineGameMode MatchmakingModel::Opponents() const {
    return IsSolo() ? OnlineGameMode::Offline : _settings.OnlineGameMode.Get().Value;
}

TimeSpan MatchmakingModel::GetWaitForPlayersTime() const {
    switch (Opponents()) {
        case OnlineGameMode::Offline: return TimeSpan::FromSeconds(_configRepository->GetOfflineGameSearchTimer());
        case OnlineGameMode::Online: return TimeSpan::FromSeconds(_configRepository->GetOnlineGameSearchTimer());
        default: return TimeSpan::FromSeconds(_configRepository->GetOnlineOfflineGameSearchTimer());
    }
}

Task<> MatchmakingModel::Wait(double seconds, CancellationToken token) {
    double outage = LongestOutage;
    while (seconds > 0) {
        co_await NextFrame();
        token.ThrowIfCancelled();
        const bool isPause = _gameRepository->IsLinkCut() && outage > 0;
        (isPause ? outage : seconds) -= Clock::Instance().RealDeltaTime();
    }
}

void MatchmakingModel::FindGame(GameId game) {
    const bool isFastGame = IsOn(_settings.FastGameMode);
    _requestedGameId = game;
    _requestedMaxScore = _configRepository->GetGameWinScore(game) / (isFastGame ? 10 : 1);
    _searchProperties = DominoesRoomProperties::Matchmaking(
        IsSolo() ? GameId::None : game, _gameRepository->RoomVersion(), IsSolo() ? 0 : _requestedMaxScore);
    _searchStart = Clock::Instance().RealSinceStart();
    if (!IsSolo()) SearchOnlineGameHandlerFunction(_analytics).Execute(game);
    if (!_pausedAt) PerformMatchmaking(Opponents() != OnlineGameMode::Offline).Forget();
}

Task<> MatchmakingModel::PerformMatchmaking(bool isOnlineAllowed) {
    if (_tokensRoot.IsDisposed()) co_return Log::Info("create room canceled!");
    try {
        auto token = BeginRoomRequest();
        const auto search = FindAvailableRoom(isOnlineAllowed, token);
        co_await WhenAny({search, Wait(LongestRoomSearch, token)});
        token.ThrowIfCancelled();
        if (search.IsCompletedSuccessfully()) co_return co_await WaitForStart(token);

        Log::PublicWarning("photonAuthTimer expired => starting bot match");
        _missingServer.Set(_gameRepository->FindMissingServer());
        if (search.IsFaulted()) Log::PublicWarning(search.Failure());
        token = BeginRoomRequest();
        _gameRepository->Disconnect();
        co_await Delay(ReconnectPause, token);
        _gameRepository->Connect();
        co_await FindAvailableRoom(false, token);
    } catch (const OperationCancelled&) {
        Log::Info("create room canceled!");
    }
}

Task<> MatchmakingModel::FindAvailableRoom(bool isOnlineAllowed, CancellationToken token) {
    _gameRepository->SetFastBotMode(IsSolo());
    const auto room = co_await RunWithToken(_gameRepository->CreateRoom(isOnlineAllowed, _searchProperties, ""), token);
    if (isOnlineAllowed) _missingServer.Set(_gameRepository->FindMissingServer());
    if (room.IsUnreachable) co_await RunWithToken(_gameRepository->CreateRoom(false, _searchProperties, ""), token);
}

CancellationToken MatchmakingModel::BeginRoomRequest() {
    CancelRoomRequest();
    _hasMissedNews = false;
    _lastRoom = DominoesRoom::Unreachable();
    _roomRequest = _tokensRoot.CreateLinkedTokenSource();
    _roomDisposables.Add(_gameRepository->GetRoomState().Subscribe(Bind(this, &MatchmakingModel::OnRoomChanged)));
    return _roomRequest->Token();
}

void MatchmakingModel::CancelRoomRequest() {
    _roomDisposables.Clear();
    if (_roomRequest) _roomRequest->Release();
    _roomRequest.reset();
}

void MatchmakingModel::StartBotMatch() {
    if (_isSearchCompleted) return;
    _lastRoom = DominoesRoom::Unreachable();
    _gameRepository->SwitchRoomOffline();
}

void MatchmakingModel::PauseGameSearch() {
    if (_pausedAt) return Log::Info("Game search has already been paused");
    _pausedAt = Clock::Instance().UtcNow();
    if (_isSearchCompleted) return Log::Info("Search already completed");
    CancelRoomRequest();
    _gameRepository->Disconnect();
    _onSearchPaused.Accept();
}

// Whoever was away for long isn't sent to others again.
void MatchmakingModel::ResumeGameSearch() {
    if (!_pausedAt) return Log::Info("Game search is already running");
    const auto pause = Clock::Instance().UtcNow() - *std::exchange(_pausedAt, std::nullopt);
    if (_isSearchCompleted) return Log::Info("Search already completed");
    const bool wasShort = pause < TimeSpan::FromSeconds(_configRepository->GetOnlineOfflineGameSearchTimer());
    _gameRepository->Connect();
    PerformMatchmaking(wasShort && Opponents() != OnlineGameMode::Offline).Forget();
}

// The room that was found. Once the table is open it is left alone.

void MatchmakingModel::OnRoomChanged(const DominoesRoom& room) {
    if (_isSearchCompleted) {
        const auto isOpponent = [](const DominoesPlayer& player) { return !player.IsMe && player.IsOnline; };
        if (room.IsOnline && std::ranges::none_of(room.Players, isOpponent)) CallGameOff().Forget();
        return;
    }
    const bool isCut = _gameRepository->IsLinkCut();
    _hasMissedNews |= isCut;
    const auto before = std::exchange(_lastRoom, room);
    if (isCut || room.IsUnreachable) return;
    // The room went with its server, which may be back already, or somebody has left it, and nobody else is sent there.
    const bool isSpoilt = before.IsOnline && (!room.IsOnline || room.CurrentPlayers < before.CurrentPlayers);
    // The others didn't find this room meanwhile, and wait in theirs.
    const bool isForgotten = _hasMissedNews && room.IsOnline && !room.IsFilled;
    if (isSpoilt || isForgotten || (room.IsMaster && IsOpponentAway(room))) return SearchOn().Forget();
    if (room.IsFilled && room.IsMaster) return StartGame(room);
    if (!room.IsFilled && !room.IsOnline)
        FillWithBots(room.MaxPlayers - room.CurrentPlayers, _roomRequest->Token()).Forget();
}

// The opponent was only being shown, and has gone before the table has opened.
Task<> MatchmakingModel::CallGameOff() {
    CancelRoomRequest();
    _isSearchCompleted = false;
    _players.ForgetOpponent();
    _gameStarted.Set(GameEvent::None());
    _onGameCalledOff.Accept();
    co_await NextFrame();
    if (_tokensRoot.IsDisposed()) co_return;
    _gameRepository->Disconnect();  // and forgets what was dealt
    _gameRepository->Connect();
    co_await SearchOn();
}

// Somebody who has vanished before the game began isn't waited for. All hear of them before their room is left.
Task<> MatchmakingModel::SearchOn() {
    CancelRoomRequest();
    co_await NextFrame();
    if (_isSearchCompleted || _tokensRoot.IsDisposed()) co_return;
    if (_pausedAt) co_return _gameRepository->Disconnect();
    _gameRepository->LeaveCurrentRoom();
    PerformMatchmaking(HasTimeLeft()).Forget();
}

// However often others leave again, or the link breaks, the computer plays in the end. One whole wait and one long
// outage fit in.
bool MatchmakingModel::HasTimeLeft() const {
    const double passed = Clock::Instance().RealSinceStart() - _searchStart;
    return passed < GetWaitForPlayersTime().TotalSeconds() + LongestOutage;
}

void MatchmakingModel::StartGame(const DominoesRoom& room) {
    _isSearchCompleted = true;
    _gameRepository->SetRoomClosed(true);
    std::ignore = _gameRepository->CreateGame(_requestedGameId, _requestedMaxScore);
    const auto error = _gameRepository->StartGame();
    if (error != ErrorVariant::None) Log::PublicWarning("the game can't start: " + EnumName(error));
    if (IsSolo()) return;
    const auto game = room.Properties.ActiveGameId;
    SearchOnlineCompleteHandlerFunction(_analytics).Execute(game, room.IsOnline);
}

void MatchmakingModel::OnGameStarted(const GameEvent& event) {
    _isSearchCompleted = true;
    _gameStarted.Set(event);
    _gameCreationSource.TrySetResult();
}

// Not every master does what a master does; then this player looks for another one. Whoever is cut off may have begun
// already, and has some more time.
Task<> MatchmakingModel::WaitForStart(CancellationToken token) {
    if (_lastRoom.IsMaster) co_return;
    co_await Wait(LongestWaitForStart, token);
    if (IsOpponentAway(_lastRoom)) co_await Wait(LongestWaitForStart, token);
    if (!_isSearchCompleted) SearchOn().Forget();
}

Task<> MatchmakingModel::FillWithBots(int count, CancellationToken token) {
    for (int i = 0; i < count; ++i) {
        const auto bot = co_await (IsSolo() ? _gameRepository->GetDefaultBot() : _gameRepository->GetRandomBot());
        const bool isSameRoom = !token.IsCancelled() && !_gameRepository->IsRoomUnreachable();
        if (isSameRoom && !_gameRepository->IsRoomFilled()) _gameRepository->AddBotPlayer(bot);
    }
}

}  // namespace Tavrinomek::Common
