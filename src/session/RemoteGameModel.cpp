#include "session/RemoteGameModel.h"

#include "base/Clock.h"
#include "base/EnumName.h"
#include "base/flow/Combine.h"
#include "core/Log.h"
#include "core/async/Async.h"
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
                                LookAtOpponent(room);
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
    _players.KeepOpponent(_opponentPlayerId);
    _opponent = OpponentWatch(_mainPlayerId);
    _opponent.Follow(game);
    _gameState.Set(game);
    _presence.Set(_opponent.Presence());
    _connected.Set(true);
    DealWhatWasMissed();
    WatchTime().Forget();
}

// The course of the game.

void RemoteGameModel::HandleGameEvent(const GameEvent& event) {
    Log("HandleGameEvent", EnumName(event.Id));
    _opponent.Follow(event.DataSnapshot);
    _gameState.Set(event.DataSnapshot);
    if (event.Id == GameEventId::RoundOver && _roomState.Get().IsMaster) StartRound();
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

bool RemoteGameModel::IsBetweenRounds() const {
    const auto game = _gameState.Get();
    return game.GameRunningState == TriggerState::Active && game.RoundRunningState != TriggerState::Active;
}

// Lost players.

void RemoteGameModel::OnPlayersConnectionChanged(const DominoesRoom& room) {
    Log::Info("OnPlayersConnectionChanged");
    Log("PlayersConnectionChanged");
    const bool isRunning = _gameState.Get().GameRunningState == TriggerState::Active;
    if (isRunning && std::ranges::any_of(room.Players, IsLost)) ReplaceDisconnedtedPlayersWithBots().Forget();
}

void RemoteGameModel::LookAtOpponent(const DominoesRoom& room) {
    _opponent.Look(room,
                   {.IsCut = _gameRepository->IsLinkCut(), .HasDelivered = _gameRepository->Delivery().IsCompleted()});
    if (_opponent.Presence() != _presence.Get()) _presence.Set(_opponent.Presence());
    if (_opponent.IsFreeToLeave() != _isFreeToLeave.Get()) _isFreeToLeave.Set(_opponent.IsFreeToLeave());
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
        _opponent.LetPass(std::min(Clock::Instance().RealSinceStart() - before, LongestStepOfTime));
        LookAtOpponent(_roomState.Get());
    }
}

// A bot plays on under the name of whoever has left, or under its own when this device has no network.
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
    _opponent.GiveUp();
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
