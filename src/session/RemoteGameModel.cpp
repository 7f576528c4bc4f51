#include "session/RemoteGameModel.h"

#include "base/Clock.h"
#include "base/EnumName.h"
#include "base/flow/Combine.h"
#include "core/Log.h"
#include "core/async/Async.h"
#include "domain/settings/ConfigModel.h"
#include "game/records/GameLogDetails.h"
#include "repositories/GameRepository.h"
#include "repositories/HostRepository.h"

namespace Tavrinomek::Common {

namespace {

constexpr TimeSpan LongestWaitForHost = TimeSpan::Of(0, 0, 0, 1);  // a dead link answers nothing for half a minute

// A game against a stranger doesn't wait for anybody; a friend comes back.
bool IsMatchmakingRoomHasIdlePlayers(const DominoesRoom& room) {
    const bool isTable =
        !room.IsUnreachable && room.IsFilled && room.Properties.RoomType == DominoesRoomType::Matchmaking;
    return isTable && (!room.IsOnline || !std::ranges::all_of(room.Players, &DominoesPlayer::IsOnline));
}

// A bot has no connection that could be lost.
bool IsLost(const DominoesPlayer& player) { return !player.IsOnline && !player.IsBot; }

}  // namespace

RemoteGameModel::RemoteGameModel()
    : RemoteGameModel(std::make_shared<GameRepository>(), std::make_shared<HostRepository>()) {}

RemoteGameModel::RemoteGameModel(std::shared_ptr<IGameRepository> game, std::shared_ptr<IHostRepository> host)
    : _gameRepository(std::move(game)), _hostRepository(std::move(host)) {}

void RemoteGameModel::Connect() {
    if (_connected.Get()) return Log::Warning("Already connected!");
    _disposables.Clear();
    _players.Follow(this, *_gameRepository, _disposables);
    const auto& rooms = _gameRepository->GetRoomState();
    const auto& players = _gameRepository->GetPlayersState();

    using Table = std::pair<Common::GameState, std::vector<DominoesPlayer>>;
    const auto games = _gameRepository->GetGameState().Filter([](const auto& game) { return !game.IsEmpty(); });
    const auto opponents = players.Filter([](const auto& room) { return room.size() > 1; });
    const auto tables =
        CombineLatest([](const auto& game, const auto& room) { return Table(game, room); }, games, opponents);
    const auto events = _gameRepository->OnGameEvent().Filter([this] { return _connected.Get(); });

    _disposables.Add(
        tables.Once().Subscribe(Bind(this, [this](const Table& table) { OnConnected(table.first, table.second); })),
        events.Subscribe(Bind(this, &RemoteGameModel::HandleGameEvent)),
        rooms.Filter([](const DominoesRoom& room) { return !room.IsUnreachable; })
            .Subscribe(Bind(this,
                            [this](const DominoesRoom& room) {
                                _roomState.Set(room);
                                if (!_connected.Get()) return;
                                FollowOpponent(room);
                                DealWhatWasMissed();
                            })),
        rooms.Filter(IsMatchmakingRoomHasIdlePlayers)
            .Subscribe(Bind(this, &RemoteGameModel::OnPlayersConnectionChanged)),
        _gameRepository->GetFriendState().Subscribe(
            Bind(this, [this](const TableFriend& tableFriend) { _friend.Set(tableFriend); })));
    _gameRepository->Connect();
    if (_gameRepository->IsRoomLobby()) _gameRepository->ShowScreen(TableScreen::Table);
}

void RemoteGameModel::Disconnect() {
    _disposables.Clear();
    _gameRepository->Disconnect();
    _connected.Set(false);
}

std::string RemoteGameModel::FindPrivateTable() const { return _gameRepository->FindPrivateTable(); }

// Whoever hears of the connection finds everything in place.
void RemoteGameModel::OnConnected(const Common::GameState& game, const std::vector<DominoesPlayer>& players) {
    for (const auto& player : players) (player.IsMe ? _mainPlayerId : _opponentPlayerId) = player.Id;
    _gameState.Set(game);
    _awaitedSince = Clock::Instance().RealSinceStart();
    _presence.Set(OpponentPresence::AtTable);
    _connected.Set(true);
    DealWhatWasMissed();
    WatchTime().Forget();
}

// The course of the game.

void RemoteGameModel::HandleGameEvent(const GameEvent& event) {
    Log("HandleGameEvent", EnumName(event.Id));
    _gameState.Set(event.DataSnapshot);
    const bool isMyMove = event.InstigatorAction && event.InstigatorAction->InstigatorId == _mainPlayerId;
    if (!isMyMove) _awaitedSince = Clock::Instance().RealSinceStart();
    if (event.Id == GameEventId::RoundStart) _awaitedSince += RoundResultTime;
    _wait.BeginTurn();
    const bool isMaster = _roomState.Get().IsMaster;
    if (event.Id == GameEventId::RoundOver) {
        if (isMaster)
            StartRound();
        else
            WaitForNextRound().Forget();
    }
    if (event.Id == GameEventId::GameOver && _gameRepository->IsRoomLobby()) InvalidateGame();
    _onGameEvent.Accept(event);
}

void RemoteGameModel::StartRound() {
    Log("StartRound");
    std::ignore = _gameRepository->StartRound();
}

// The round may have ended while this player was in the lobby, or when the former master had gone.
void RemoteGameModel::DealWhatWasMissed() {
    const auto room = _roomState.Get();
    if (IsBetweenRounds() && room.IsMaster && room.IsFilled) StartRound();
}

// Friends play again in the same room.
void RemoteGameModel::InvalidateGame() {
    if (!_roomState.Get().IsMaster) return;
    Log::PublicInfo("Remote Game Model: InvalidateGame Called!");
    _gameRepository->ReCreateGame();
}

bool RemoteGameModel::IsBetweenRounds() const {
    const auto game = _gameState.Get();
    return game.GameRunningState == TriggerState::Active && game.RoundRunningState != TriggerState::Active;
}

// A master who deals no next round is given up like an opponent who doesn't move.
Task<> RemoteGameModel::WaitForNextRound() {
    const int round = _gameState.Get().Round;
    const double limit = ConfigModel::GetGameWaitTurnTimer().TotalSeconds();
    for (double waited = 0; waited < limit;) {
        co_await Delay(1);
        if (!IsGameWaiting()) ++waited;
    }
    const bool isStillWaiting = _connected.Get() && IsBetweenRounds() && _gameState.Get().Round == round;
    const bool isOnlineGame = _gameRepository->IsRoomOnline() && !_gameRepository->IsRoomLobby();
    if (isStillWaiting && isOnlineGame) GoOfflineMode();
}

// Lost players.

void RemoteGameModel::OnPlayersConnectionChanged(const DominoesRoom& room) {
    Log::Info("OnPlayersConnectionChanged");
    Log("PlayersConnectionChanged");
    const bool isRunning = _gameState.Get().GameRunningState == TriggerState::Active;
    if (isRunning && std::ranges::any_of(room.Players, IsLost)) ReplaceDisconnedtedPlayersWithBots().Forget();
}

void RemoteGameModel::FollowOpponent(const DominoesRoom& room) {
    const bool isGameOver = _gameState.Get().GameRunningState == TriggerState::Idle;
    if (isGameOver || IsSeparated()) return;
    const auto presence = FindPresence(room);
    if (presence != _presence.Get()) _presence.Set(presence);
    const bool isTogether = presence == OpponentPresence::AtTable || presence == OpponentPresence::Away;
    const bool isFree = !isTogether || _wait.IsOver();
    if (isFree != _isFreeToLeave.Get()) _isFreeToLeave.Set(isFree);
}

OpponentPresence RemoteGameModel::FindPresence(const DominoesRoom& room) const {
    const auto opponent = std::ranges::find(room.Players, false, &DominoesPlayer::IsMe);
    const bool isThere = opponent != room.Players.end() && !IsLost(*opponent);
    const bool isFriend = room.Properties.RoomType == DominoesRoomType::Lobby;
    if (!isThere) {
        if (!room.IsOnline && !_hasGivenUpOpponent) return OpponentPresence::Cut;
        if (isFriend) return OpponentPresence::Away;
        return HasTimeRunOut() ? OpponentPresence::HasGivenUp : OpponentPresence::Replaced;
    }
    if (_gameRepository->IsLinkCut())
        return _opponentsWait.HasPausesLeft() ? OpponentPresence::Unheard : OpponentPresence::Overdue;
    if (opponent->IsAway) return _wait.HasPausesLeft() ? OpponentPresence::Away : OpponentPresence::Missing;
    return OpponentPresence::AtTable;
}

bool RemoteGameModel::IsGameWaiting() const {
    const auto presence = _presence.Get();
    return presence == OpponentPresence::Away || presence == OpponentPresence::Unheard;
}

// Only strangers are held to a time. It also runs when nothing is heard.
Task<> RemoteGameModel::WatchTime() {
    constexpr double glance = 0.25;
    const auto isGoingOn = [this] {
        return _connected.Get() && !IsSeparated() && _gameRepository->IsRoomOnline() && !_gameRepository->IsRoomLobby();
    };
    while (isGoingOn()) {
        const double before = Clock::Instance().RealSinceStart();
        co_await Delay(glance);
        CountWaiting(Clock::Instance().RealSinceStart() - before);
        FollowOpponent(_roomState.Get());
    }
}

void RemoteGameModel::CountWaiting(double seconds) {
    const auto game = _gameState.Get();
    const auto presence = _presence.Get();
    const bool isAwaited = game.GameRunningState == TriggerState::Active && game.ActivePlayerId != _mainPlayerId;
    if (presence == OpponentPresence::Away) _wait.AddAbsence(seconds);
    if (presence == OpponentPresence::Unheard) _opponentsWait.AddAbsence(seconds);
    if (presence == OpponentPresence::AtTable && isAwaited) _wait.AddTurn(seconds);
    if (IsGameWaiting()) _awaitedSince += seconds;
}

// The opponent has heard of nothing that hasn't reached the room.
bool RemoteGameModel::HasTimeRunOut() const {
    const bool isAwaited =
        _gameState.Get().ActivePlayerId == _mainPlayerId || !_gameRepository->Delivery().IsCompleted();
    const double waited = Clock::Instance().RealSinceStart() - _awaitedSince;
    return isAwaited && waited >= ConfigModel::GetGameCompleteTurnTimer().TotalSeconds();
}

// A bot takes over the profile of whoever has left. Without a network nobody would believe that, so that it comes with
// a face of its own.
Task<> RemoteGameModel::ReplaceDisconnedtedPlayersWithBots() {
    const auto reachability = _hostRepository->GetHostReachability();
    co_await Timeout(reachability, LongestWaitForHost);
    const bool isHostReachable = GetResult(reachability, false);
    DominoesPlayer bot;
    if (!isHostReachable) bot = co_await _gameRepository->GetDefaultBot();
    if (_gameRepository->IsRoomUnreachable()) co_return;

    std::map<std::string, DominoesPlayer> bots;
    for (const auto& player : _roomState.Get().Players)
        if (IsLost(player)) bots[player.Id] = isHostReachable ? player : bot;
    if (bots.empty()) co_return;  // somebody was quicker
    for (const auto& [id, replacement] : bots) Log::Message("Replace player " + id + " - " + replacement.Name);
    Log("ReplacePlayersWithBots");
    _gameRepository->ReplacePlayersWithBots(bots);
}

// Moves.

ErrorVariant RemoteGameModel::PlaceDiceOnBoard(const Dice& dice, const Dice& connectTo) {
    Log("PlayerAction", EnumName(PlayerActionId::DropDice), dice.ToString() + "-" + connectTo.ToString());
    return _gameRepository->CompleteMove(_mainPlayerId, dice, connectTo);
}

ErrorVariant RemoteGameModel::PickBoneyardDice(const Dice& dice) {
    Log("PlayerAction", EnumName(PlayerActionId::PickDice), dice.ToString() + "-" + Dice::None().ToString());
    return _gameRepository->PickBoneyardDice(_mainPlayerId, dice);
}

void RemoteGameModel::CompleteMove() {
    Log("AutoCompleteMove");
    std::ignore = _gameRepository->CompleteMove(_mainPlayerId);
}

void RemoteGameModel::RestartGame() {
    _gameRepository->ReCreateGame();
    std::ignore = _gameRepository->StartGame();
}

void RemoteGameModel::GoOfflineMode() {
    Log("PlayerGoOffline");
    _hasGivenUpOpponent = true;
    _gameRepository->SwitchRoomOffline();
}

// The log.

void RemoteGameModel::SetLoggingEnabled(bool isEnabled) {
    _isLogging = isEnabled;
    _gameRepository->SetLoggingEnabled(isEnabled);
}

std::vector<LogMessage> RemoteGameModel::GetGameServiceLog() const { return _gameRepository->GetLog(); }

void RemoteGameModel::Log(const std::string& call, const std::string& extra, const std::string& actionData) {
    if (!_isLogging) return;
    const GameLogDetails details{_roomState.Get(), _gameState.Get(), _gameRepository->IsRoomUnreachable(),
                                 _gameRepository->IsRoomLobby()};
    _log.emplace_back(fmt::format("RemoteGameModel [master {}]: {}{}{}", details.Room.IsMaster ? "True" : "False", call,
                                  extra.empty() ? "" : " - ", extra),
                      (actionData.empty() ? "" : "action data: " + actionData + "\n") + details.ToString());
}

}  // namespace Tavrinomek::Common
