#include "session/LobbyModel.h"

#include "core/Log.h"
#include "domain/analytics/AnalyticsManager.h"
#include "domain/analytics/GameFlowFunctions.h"
#include "game/rooms/PhotonRoom.h"
#include "repositories/ConfigRepository.h"
#include "repositories/FirebaseRepository.h"
#include "repositories/GameRepository.h"
#include "repositories/PlayersRepository.h"
#include "session/OpenGames.h"
#include "session/PlayerRegistration.h"
#include "storage/stores/SessionDataRepository.h"
#include "storage/stores/SettingsRepository.h"

namespace Tavrinomek::Common {

namespace {

constexpr TimeSpan LongestWaitForLink = TimeSpan::Of(0, 0, 0, 3);

}  // namespace

LobbyModel::LobbyModel()
    : LobbyModel(std::make_shared<GameRepository>(), std::make_shared<ConfigRepository>(),
                 std::make_shared<PlayersRepository>(), std::make_shared<FirebaseRepository>(),
                 std::make_shared<AnalyticsManager>(), SettingsRepository::Instance(),
                 SessionDataRepository::Instance()) {}

LobbyModel::LobbyModel(std::shared_ptr<IGameRepository> game, std::shared_ptr<IConfigRepository> config,
                       std::shared_ptr<IPlayersRepository> players, std::shared_ptr<IFirebaseRepository> links,
                       std::shared_ptr<IAnalyticsManager> analytics, SettingsRepository& settings,
                       SessionDataRepository& session)
    : _gameRepository(std::move(game)),
      _configRepository(std::move(config)),
      _playersRepository(std::move(players)),
      _firebaseRepository(std::move(links)),
      _analytics(std::move(analytics)),
      _settings(settings),
      _session(session) {}

void LobbyModel::Connect() {
    _disposables.Clear();
    _matchBefore = _gameRepository->GetMatchId();
    const auto& rooms = _gameRepository->GetRoomState();
    const auto starts = _gameRepository->OnGameEvent().Filter(
        [](const GameEvent& event) { return event.Id == GameEventId::GameStart; });
    // A lobby without a connection is no lobby.
    const auto lostRooms = rooms.Filter([](const DominoesRoom& room) { return !room.IsUnreachable && !room.IsOnline; });
    _disposables.Add(_gameRepository->GetGameState().Subscribe(
                         Bind(this, [this](const Common::GameState& game) { _gameState.Set(game); })),
                     rooms.Subscribe(Bind(this, &LobbyModel::OnRoomChanged)),
                     lostRooms.Subscribe(Bind(this, [this] { _gameRepository->Disconnect(); })),
                     starts.Subscribe(Bind(this, &LobbyModel::OnGameStarted)));
    _players.Follow(this, *_gameRepository, _disposables);
    _disposables.Add(_gameRepository->GetFriendState().Subscribe(Bind(this, &LobbyModel::OnFriendChanged)));
    _gameRepository->Connect();
    _gameRepository->ShowScreen(TableScreen::Lobby);
    // Whoever hears of an end knows the players already.
    _disposables.Add(_gameRepository->LastEnd().Subscribe(
        Bind(this, [this](const Common::GameState& game) { _lastEnd.Set(game); })));
}

void LobbyModel::OnRoomChanged(const DominoesRoom& room) {
    if (room.IsMaster && IsGameOfOthers(room, _gameState.Get())) _gameRepository->ReCreateGame();
    _activeRoom.Set(room);
}

// Whoever is still coming in hears of starts long ago, too. What counts for them is how the game stands then. And after
// an outage a game is repeated for a friend, whose end this player may have read.
void LobbyModel::OnGameStarted(const GameEvent& start) {
    const std::string match = _gameRepository->GetMatchId();
    const bool isRead = match == _matchBefore && !OpenGames::Contains(match);
    if (!isRead && _connectingState.Get() != OperationState::InProgress) _gameStarted.Set(start);
}

// A game that its host has started while the friend was leaving was never played.
void LobbyModel::OnFriendChanged(const TableFriend& tableFriend) {
    if (_activeRoom.Get().IsMaster && tableFriend.HasLeft() && IsUntouched(_gameState.Get()))
        _gameRepository->ReCreateGame();
    _friend.Set(tableFriend);
}

std::string LobbyModel::FindLostTable() const { return _gameRepository->FindPrivateTable(); }

void LobbyModel::Login() { RegisterPlayer(_playersRepository, _gameRepository, _settings, GameMode::Lobby).Forget(); }

void LobbyModel::Disconnect() {
    _disposables.Clear();
    _tokensRoot.Release();
    _firebaseRepository->FollowDynamicLink(_gameRepository->FindPrivateTable());  // that led to this table
    _gameRepository->ForgetPrivateTable();
    _gameRepository->Disconnect();
    _gameStarted.Set(GameEvent::None());
    _activeRoom.Set(DominoesRoom::Unreachable());
    _players.Forget();
}

Task<OperationResult> LobbyModel::CreateOrJoinLobby(std::string inviteRoomId) {
    if (!inviteRoomId.empty()) _firebaseRepository->FollowDynamicLink(inviteRoomId);
    if (_connectingState.Get() == OperationState::InProgress) {
        Log::Warning("already connecting to lobby");
        co_return OperationResult::Error;
    }
    if (!inviteRoomId.empty() && IsIn(inviteRoomId)) {
        Log::Warning("request to join current room -> return success");
        co_return OperationResult::Success;
    }
    _connectingState.Set(OperationState::InProgress);
    auto result = OperationResult::Error;
    try {
        result = co_await EnterRoom(inviteRoomId, _tokensRoot.Token());
    } catch (const OperationCancelled&) {
        Log::Info("Create room canceled");
    } catch (const std::exception& failure) {
        Log::Error(failure);
    }
    _connectingState.Set(OperationState::Completed);
    co_return result;
}

// Another way to the room where the player already is changes nothing, unless the one they came by is cut.
bool LobbyModel::IsIn(const std::string& roomId) const {
    const std::string current = _activeRoom.Get().Id;
    return roomId == current || (NameOfRoom(roomId) == NameOfRoom(current) && !_gameRepository->IsLinkCut());
}

Task<OperationResult> LobbyModel::EnterRoom(std::string inviteRoomId, CancellationToken token) {
    const bool isInvited = !inviteRoomId.empty();
    if (!_gameRepository->IsRoomUnreachable()) {
        _gameRepository->ShowScreen(TableScreen::Elsewhere);  // whoever stays there reads it
        _gameRepository->Disconnect();
        co_await Delay(0.35, token);
    }
    _gameRepository->Connect();
    _gameRepository->ShowScreen(TableScreen::Lobby);
    co_await Delay(0.1, token);

    // The room carries the link that leads there, so that the guest can invite too.
    const std::string roomId = isInvited ? inviteRoomId : _gameRepository->CreateRoomId();
    const bool isSameTable = NameOfRoom(roomId) == NameOfRoom(_gameRepository->FindPrivateTable());
    const auto link = co_await RunWithToken(CreateInviteLink(roomId), token);
    const auto properties = DominoesRoomProperties::Lobby(_gameRepository->RoomVersion(), link);
    const auto room = co_await RunWithToken(_gameRepository->CreateRoom(true, properties, roomId), token);
    if (room.IsUnreachable) co_return OperationResult::ServerError;

    const bool isGoingOn = _gameState.Get().GameRunningState == TriggerState::Active;
    if (isGoingOn) _gameStarted.Set(GameEvent::StartGameEvent("", _gameState.Get()));
    if (room.IsMaster && isSameTable && !HasGame()) _gameRepository->ReCreateGame();  // what was chosen there stays
    if (room.IsMaster && !HasGame())
        std::ignore = CreateGame(GameId::AllFives, _configRepository->GetGameWinScore(DominoesGameId::AllFives));
    _session.WinnerGameScoreMultiplier.Set(1);
    if (isInvited) LobbyInviteAcceptHandlerFunction(_analytics).Execute();
    co_return OperationResult::Success;
}

// A room without a link is still a room: the player can ask for the link again.
Task<std::string> LobbyModel::CreateInviteLink(std::string roomId) {
    DynamicLinkPayload invitation;
    invitation.LinkType = DynamicLinkType::LobbyInvite;
    invitation.LobbyRoomId = std::move(roomId);
    const auto link = _firebaseRepository->CreateDynamicLink(invitation);
    co_await Timeout(link, LongestWaitForLink);
    co_return GetResult(link, {}).value_or("");
}

Task<std::string> LobbyModel::GetInviteLink() {
    if (_activeRoom.Get().IsUnreachable) co_return "";
    _gameRepository->GiveSeatAway();  // whoever is invited now shall find one
    const std::string wayHere = _gameRepository->FindWayHere();
    co_return co_await CreateInviteLink(wayHere.empty() ? _activeRoom.Get().Id : wayHere);
}

bool LobbyModel::IsOnlyNearby() const {
    return !_activeRoom.Get().IsUnreachable && _gameRepository->FindWayHere().empty();
}

bool LobbyModel::HasMoved() const {
    const std::string wayHere = _gameRepository->FindWayHere();
    return !wayHere.empty() && wayHere != _activeRoom.Get().Id;
}

std::optional<std::string> LobbyModel::FindMissingServer() const { return _gameRepository->FindMissingServer(); }

ErrorVariant LobbyModel::CreateGame(GameId game, int gameScore) { return _gameRepository->CreateGame(game, gameScore); }

// Until now the room has kept the last game, for a friend who missed its end.
ErrorVariant LobbyModel::StartGame() {
    const bool isRunning = _gameState.Get().GameRunningState == TriggerState::Active;
    if (!isRunning) _gameRepository->ReCreateGame();
    return _gameRepository->StartGame();
}

}  // namespace Tavrinomek::Common
