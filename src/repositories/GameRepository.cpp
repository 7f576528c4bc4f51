#include "repositories/GameRepository.h"

#include "core/Collections.h"
#include "core/Libraries.h"
#include "core/Log.h"
#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "core/time/Dates.h"
#include "game/commands/DominoesGameService.h"
#include "game/rooms/PrivateTable.h"
#include "game/saves/GamesSavesStorage.h"
#include "game/saves/SerializableGameStateMapper.h"
#include "storage/mappers/RoomMappers.h"

namespace Tavrinomek::Common {

namespace {

constexpr int PlayersInRoom = 2;
constexpr int NoRoundLimit = 0;

DominoesPlayer MapPlayer(const PhotonPlayer& player) { return DominoesPlayerMapper::Map(player); }

TableFriend MapFriend(const PrivateTable::Companion& companion) {
    return {companion.Place, companion.Player.IsUnknown() ? DominoesPlayer::None() : MapPlayer(companion.Player)};
}

RoomProperties PropertiesOf(const DominoesPlayer& player) {
    return SerializableDominoesPlayerProperties{.FirebasePlayerId = player.FirebasePlayerId,
                                                .FirebaseUserId = player.FirebaseUserId,
                                                .Avatar = player.Avatar,
                                                .Country = player.Country,
                                                .DominoesStyle = player.DicesStyle,
                                                .ApplicationStyle = player.ApplicationStyle,
                                                .RegistrationDate = ToUnixTimestamp(player.RegistrationDate)}
        .ToRoomProperties();
}

BotsLibrary ReadBots() { return ReadLibrary<BotsLibrary>(BotsLibrary::LibResName); }

// Who reads or writes a save wants to know why it didn't work, also when the caller goes on without it.
template <class Action>
auto LoggingFailures(Action action) {
    try {
        return action();
    } catch (...) {
        Log::Error(std::current_exception());
        throw;
    }
}

}  // namespace

GameRepository::GameRepository() : GameRepository(PhotonGameServer::Instance().shared_from_this()) {}

GameRepository::GameRepository(std::shared_ptr<PhotonGameServer> photonServer)
    : _photonServer(std::move(photonServer)),
      _dominoesGameService(_photonServer->GetService<DominoesGameService>()),
      _privateTable(_photonServer->GetService<PrivateTable>()),
      _roomState(_photonServer->GetRoomStateObservable().Map(DominoesRoomMapper::Map)),
      _playersState(_photonServer->GetRoomStateObservable().Map(
          [](const PhotonRoom& room) { return MapTo(room.Players, MapPlayer); })),
      _localPlayersState(_photonServer->GetLocalPlayerStateObservable().Map(MapPlayer)),
      _friendState(_privateTable->Friend().Map(MapFriend)) {}

bool GameRepository::IsRoomOnline() const { return _photonServer->IsRoomOnline(); }
bool GameRepository::IsRoomUnreachable() const { return _photonServer->IsRoomUnreachable(); }
bool GameRepository::IsRoomFilled() const { return _photonServer->IsRoomFilled(); }

bool GameRepository::IsRoomLobby() const {
    if (!IsRoomOnline()) return false;
    return DominoesRoomMapper::Map(_photonServer->GetRoom()).Properties.RoomType == DominoesRoomType::Lobby;
}

void GameRepository::Connect() { _photonServer->StartServer(); }
void GameRepository::Disconnect() { _photonServer->StopServer(); }

Task<DominoesRoom> GameRepository::CreateRoom(bool online, DominoesRoomProperties properties, std::string roomId) {
    const CreateOrJoinRoomForm form{
        .RoomId = roomId,
        .Online = online,
        .PrivateRoom = properties.RoomType == DominoesRoomType::Lobby,
        .MaxPlayers = PlayersInRoom,
        .Properties = SerializableDominoesRoomPropertiesMapper::Map(properties).ToRoomProperties()};
    co_return DominoesRoomMapper::Map(co_await _photonServer->CreateRoom(form));
}

std::optional<std::string> GameRepository::FindMissingServer() const { return _photonServer->FindMissingServer(); }
bool GameRepository::IsLinkCut() const { return _photonServer->IsLinkCut(); }
void GameRepository::LeaveCurrentRoom() { _photonServer->LeaveCurrentRoom(); }
void GameRepository::SwitchRoomOffline() { _photonServer->SwitchRoomOffline(); }
void GameRepository::SetRoomClosed(bool closed) { _photonServer->SetRoomClosed(closed); }
void GameRepository::GiveSeatAway() { _photonServer->GiveSeatAway(); }
std::string GameRepository::CreateRoomId() const { return _privateTable->CreateId(); }
std::string GameRepository::FindWayHere() const { return _photonServer->FindWayHere(); }
std::string GameRepository::GetClientId() const { return _photonServer->GetClientId(); }

std::string GameRepository::FindPrivateTable() const { return _privateTable->Id(); }
void GameRepository::ForgetPrivateTable() { _privateTable->Forget(); }
void GameRepository::ShowScreen(TableScreen screen) { _privateTable->ShowScreen(screen); }

void GameRepository::SetPlayerProperties(const DominoesPlayer& player) {
    _photonServer->SetPlayerData(player.Name, PropertiesOf(player));
}

void GameRepository::AddBotPlayer(const DominoesPlayer& botPlayer) {
    _photonServer->AddBotPlayer({botPlayer.Id, botPlayer.Name, PropertiesOf(botPlayer)});
}

void GameRepository::ReplacePlayersWithBots(const std::map<std::string, DominoesPlayer>& players) {
    std::map<std::string, AddBotPlayerForm> bots;
    for (const auto& [id, bot] : players) bots[id] = {.Name = bot.Name, .Properties = PropertiesOf(bot)};
    _photonServer->ReplacePlayersWithBots(bots);
}

Task<DominoesPlayer> GameRepository::GetRandomBot() {
    co_return DominoesPlayerMapper::Map(GetRandomElement(ReadBots().Bots));
}

Task<DominoesPlayer> GameRepository::GetDefaultBot() {
    co_return DominoesPlayerMapper::Map(ReadBots().DefaultBot, ToText(StringId::Opponent));
}

const ISource<GameState>& GameRepository::GetGameState() const {
    return _dominoesGameService->GetGameStateObservalbe();
}

const ISource<GameEvent>& GameRepository::OnGameEvent() const {
    return _dominoesGameService->GetGameEventsObservable();
}

const IProperty<GameState>& GameRepository::LastEnd() const { return _dominoesGameService->LastEnd(); }

ErrorVariant GameRepository::CreateGame(GameId game, int maxScore) {
    return _dominoesGameService->CreateGame(game, NoRoundLimit, maxScore);
}

void GameRepository::ReCreateGame() { std::ignore = _dominoesGameService->ReCreateGame(); }
ErrorVariant GameRepository::StartGame() { return _dominoesGameService->StartGame(); }
ErrorVariant GameRepository::StartRound() { return _dominoesGameService->StartRound(); }

ErrorVariant GameRepository::CompleteMove(const std::string& playerId) {
    return _dominoesGameService->CompleteMove(playerId);
}

ErrorVariant GameRepository::CompleteMove(const std::string& playerId, const Dice& dice, const Dice& connectTo) {
    return _dominoesGameService->CompleteMove(playerId, dice, connectTo);
}

ErrorVariant GameRepository::PickBoneyardDice(const std::string& playerId, const Dice& dice) {
    return _dominoesGameService->PickBoneyardDice(playerId, dice);
}

std::string GameRepository::GetMatchId() const { return _dominoesGameService->MatchId(); }
Task<bool> GameRepository::Delivery() const { return _photonServer->Delivery(); }

void GameRepository::SetMaxDoubles(int maxDoubles) { _dominoesGameService->SetMaxDoubles(maxDoubles); }
void GameRepository::SetFastBotMode(bool fastBotMode) { _dominoesGameService->SetFastBotMode(fastBotMode); }

void GameRepository::SaveGame(const GameState& game) {
    LoggingFailures([&] { GamesSavesStorage::SaveGame(game.Game, SerializableGameStateMapper::Map(game)); });
}

std::optional<GameState> GameRepository::GetGameSave(GameId game) {
    return LoggingFailures([&]() -> std::optional<GameState> {
        const auto save = GamesSavesStorage::GetGameSave(game);
        if (!save) return std::nullopt;
        return SerializableGameStateMapper::Map(*save);
    });
}

void GameRepository::DeleteGameSave(GameId game) { GamesSavesStorage::DeleteGameSave(game); }
void GameRepository::SetGameState(const GameState& game) { _dominoesGameService->SetGameState(game); }

void GameRepository::SetLoggingEnabled(bool enabled) { _dominoesGameService->SetLoggingEnabled(enabled); }
std::vector<LogMessage> GameRepository::GetLog() const { return _dominoesGameService->GetLog(); }

}  // namespace Tavrinomek::Common
