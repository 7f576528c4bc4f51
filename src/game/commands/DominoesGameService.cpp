#include "game/commands/DominoesGameService.h"

#include "base/EnumName.h"
#include "base/Json.h"
#include "base/Log.h"
#include "base/Random.h"
#include "base/UniqueId.h"
#include "core/Log.h"
#include "core/async/Async.h"
#include "game/commands/FairPlay.h"

namespace Tavrinomek::Common {

namespace {

constexpr auto Processing = DominoesGameModel::CommandExecutionVariant::Processing;

// What no client of the game sends: a text that is no command, or a deal that can't be played.
bool IsBadMessage(const std::exception& failure) {
    return dynamic_cast<const JsonError*>(&failure) || dynamic_cast<const std::invalid_argument*>(&failure);
}

}  // namespace

DominoesGameService::~DominoesGameService() {
    for (const auto& agent : _aiAgents) agent->Dispose();
}

// Requests.

ErrorVariant DominoesGameService::CreateGame(GameId game, int maxRounds, int maxScore) {
    const auto error = _gameModel.FindCreateGameError(game, Processing);
    if (error != ErrorVariant::None) return Refuse(GameCommandId::CreateGame, error);
    return PostGameCommand(CreateGameCommand{
        {GameCommandId::CreateGame, _server->GetClientId()}, GameCommandMapper::Apply(game), maxRounds, maxScore});
}

ErrorVariant DominoesGameService::ReCreateGame() {
    const bool isLost = _gameModel.GetGameVariant() == GameId::None;
    const auto game = isLost ? _gameBefore : _gameModel.TakeDataSnapshot();
    const auto error = _gameModel.FindCreateGameError(game.Game, Processing);
    if (error != ErrorVariant::None) return error;
    _server->ClearCache(GameServiceDataCode);
    return CreateGame(game.Game, game.MaxRound, game.MaxScore);
}

ErrorVariant DominoesGameService::StartGame() {
    std::vector<std::string> playersIds;
    for (const auto& player : _server->GetCurrentPlayers()) playersIds.push_back(player.Id);
    const auto error = _gameModel.FindStartGameError(playersIds, Processing);
    if (error != ErrorVariant::None) return Refuse(GameCommandId::StartGame, error);
    const auto deal = _gameModel.BuildInitialGameData(playersIds);
    return PostGameCommand(StartGameCommand{
        {GameCommandId::StartGame, _server->GetClientId()},
        {playersIds, GameCommandMapper::Apply(deal.Boneyard), GameCommandMapper::Apply(deal.PlayersDices)}});
}

ErrorVariant DominoesGameService::StartRound() {
    const auto error = _gameModel.FindStartRoundError(Processing);
    if (error != ErrorVariant::None) return Refuse(GameCommandId::StartRound, error);
    // A round whose tiles this player has seen in an outage keeps them. It may be asked for while the last tile of the
    // round before is being laid, which is still missing then.
    for (const auto& missing : FindMissingCommands()) {
        const auto command = DeserializeGameCommand(missing);
        if (const auto* round = std::get_if<StartRoundCommand>(&command)) return PostGameCommand(*round);
    }
    const auto deal = _gameModel.BuildInitialRoundData();
    return PostGameCommand(
        StartRoundCommand{{GameCommandId::StartRound, _server->GetClientId()},
                          {GameCommandMapper::Apply(deal.Boneyard), GameCommandMapper::Apply(deal.PlayersDices)}});
}

ErrorVariant DominoesGameService::CompleteMove(const std::string& playerId, const Dice& dice, const Dice& connectTo) {
    const auto error = _gameModel.FindCompleteMoveError(playerId, dice, connectTo);
    if (error != ErrorVariant::None) return Refuse(GameCommandId::CompleteMove, error);
    return PostGameCommand(CompleteMoveCommand{
        {GameCommandId::CompleteMove, playerId}, GameCommandMapper::Apply(dice), GameCommandMapper::Apply(connectTo)});
}

ErrorVariant DominoesGameService::PickBoneyardDice(const std::string& playerId, const Dice& dice) {
    const auto error = _gameModel.FindPickBoneyardDiceError(playerId, dice);
    if (error != ErrorVariant::None) return Refuse(GameCommandId::PickBoneyardDice, error);
    // Chance plays here and not on every device for itself.
    const Dice drawn = dice.IsNone() ? _gameModel.GetRandomBoneyardDice().value() : dice;
    return PostGameCommand(
        PickBoneyardDiceCommand{{GameCommandId::PickBoneyardDice, playerId}, GameCommandMapper::Apply(drawn)});
}

ErrorVariant DominoesGameService::PickRandomBoneyardDice(const std::string& playerId) {
    return PickBoneyardDice(playerId, Dice::None());
}

ErrorVariant DominoesGameService::PickSequentialBoneyardDice(const std::string& playerId) {
    return PickBoneyardDice(playerId, _gameModel.GetSequentialBoneyardDice().value_or(Dice::None()));
}

template <class Command>
ErrorVariant DominoesGameService::PostGameCommand(const Command& command) {
    const std::string name = EnumName(command.command);
    const std::string json = ToJson(command);
    Log("PostGameCommand " + name, "True", json);
    _server->PostData(GameServiceDataCode, json, true);
    Log("PostGameCommandResult " + name, "True", json);
    return ErrorVariant::None;
}

ErrorVariant DominoesGameService::Refuse(GameCommandId command, ErrorVariant error) {
    Log("PostGameCommand " + EnumName(command), "False", EnumName(error));
    Log("PostGameCommandResult " + EnumName(command), "False", EnumName(error));
    return error;
}

// Commands that arrive.

void DominoesGameService::OnReceiveData(const PhotonMessage& message) {
    if (message.Code == LostGameDataCode) return OnLostGame(message);
    if (message.Code != GameServiceDataCode) return;
    Log::Message("HandleRemoteGameCommand: " + message.Data);
    Log("HandleRemoteGameCommand", "", message.Data);
    try {
        const auto command = DeserializeGameCommand(message.Data);
        const std::string me = _server->GetClientId();
        const auto before = _gameModel.TakeDataSnapshot();
        if (IsOfOthers(command, me, before)) return;
        const bool isRepeated = _myEarlierCommands.starts_with(message.Data + '\n');
        if (!isRepeated && !IsFair(command, message, me, _server->GetRoom(), before))
            throw JsonError("a game command that its sender may not give");
        const bool isMine = message.SenderId == me;
        if (!isMine && IsRewritten(message.Data)) throw JsonError("a lost game that has taken another course");
        std::visit([this](const auto& any) { Execute(any); }, command);
        _commands.push_back(message.Data);
        if (isRepeated) _myEarlierCommands.erase(0, message.Data.size() + 1);
        const bool isNothingMissing = IsDealt() && FindMissingCommands().empty();
        if (isNothingMissing && EverybodyTakesPart(_lostGame.End)) _lostGame = {};
        if (std::holds_alternative<StartGameCommand>(command)) _lastEnd.Set(GameState::Empty());
        const bool isOver = _gameModel.TakeDataSnapshot().GameRunningState == TriggerState::Idle;
        if (isOver) KeepEnd(isMine);
    } catch (const std::exception& failure) {
        _serviceLogger.Add(*_server, "HandleRemoteGameCommand", std::string("Error: ") + failure.what(),
                           [&] { return Describe(failure); });
        if (!IsBadMessage(failure)) throw;
        Log::PublicWarning(failure);
        return;
    }
    Log("HandleRemoteGameCommandResult", "", message.Data);
}

// For whoever comes later. And this player's own last move may not have reached their friend.
void DominoesGameService::KeepEnd(bool isMine) {
    const auto game = _gameModel.TakeDataSnapshot();
    _lastEnd.Set(game);
    if (!isMine || !_server->GetRoom().IsOfFriends()) return;
    _endedGame = {_commands, game};
    _hasEndArrived = _isCutOff ? TaskFromResult(false) : _server->Delivery();
}

void DominoesGameService::Execute(const CreateGameCommand& command) {
    _gameModel.CreateGame(GameCommandMapper::Apply(command.game), command.maxRounds, command.maxScore);
    _commands.clear();
}

void DominoesGameService::Execute(const StartGameCommand& command) {
    _matchId = UniqueIdOf(ToJson(command));
    _gameModel.StartGame(command.data.playersIds, GameCommandMapper::Apply(command.data.boneyardDices),
                         GameCommandMapper::Apply(command.data.playersDices));
}

void DominoesGameService::Execute(const StartRoundCommand& command) {
    _gameModel.StartRound(GameCommandMapper::Apply(command.data.boneyardDices),
                          GameCommandMapper::Apply(command.data.playersDices));
}

void DominoesGameService::Execute(const CompleteMoveCommand& command) {
    _gameModel.CompleteMove(command.instigatorId, GameCommandMapper::Apply(command.actionDice),
                            GameCommandMapper::Apply(command.connectToDice));
}

void DominoesGameService::Execute(const PickBoneyardDiceCommand& command) {
    _gameModel.PickBoneyardDice(command.instigatorId, GameCommandMapper::Apply(command.boneyardDice));
}

// The room.

void DominoesGameService::OnServerStart() {
    Log("ServerStart");
    FlushGame();
    Log("ServerStartResult");
}

void DominoesGameService::OnServerShutdown() {
    Log("ServerShutdown");
    FlushGame();
    Log("ServerShutdownResult");
}

void DominoesGameService::OnLocalPlayerChanged(const PhotonPlayer&) { _gameModel.SetMaster(_server->IsMaster()); }

void DominoesGameService::OnRoomChanged(const PhotonRoom& room) {
    Log("RoomChanged");
    _gameModel.SetMaster(_server->IsMaster());
    const bool isOnline = !room.IsUnreachable && room.IsOnline;
    const bool wasOnline = std::exchange(_isRoomOnline, isOnline);
    const bool isLost = room.IsOfFriends() && wasOnline && !isOnline && !room.IsUnreachable;
    _isCutOff = !isOnline && (_isCutOff || isLost);
    for (const auto& player : room.Players) {
        Agent& agent = GetAgent(player);
        agent.SetAutopilot(player.IsBot);
        agent.SetRandomPickingMode(!player.IsMe && Random::Instance().Value() < 0.5f);
    }
    for (const auto& agent : _aiAgents)
        if (!room.FindPlayer(agent->PlayerId())) agent->Dispose();
    std::erase_if(_aiAgents, [](const auto& agent) { return !agent->IsActive(); });
    const bool hasJoinedOthers = isOnline && !wasOnline && !_server->IsMaster();
    if (hasJoinedOthers && !_lostGame.Commands.empty() && EverybodyTakesPart(_lostGame.End)) OfferLostGame();
    Log("RoomChangedResult");
}

// A lost game.

void DominoesGameService::FlushGame() {
    const auto game = _gameModel.TakeDataSnapshot();
    const bool isUnderWay = game.GameRunningState == TriggerState::Active;
    const bool isEndMissed = !_endedGame.Commands.empty() && !GetResult(_hasEndArrived, false);
    const bool isCutOff = std::exchange(_isCutOff, false);
    if (isEndMissed)
        _lostGame = _endedGame;  // for the others it goes on, whatever was begun here since
    else if (isCutOff && isUnderWay)
        _lostGame = {std::move(_commands), game};
    _endedGame = {};
    _commands.clear();
    if (game.Game != GameId::None) _gameBefore = game;
    _gameModel.Flush();
    _lastEnd.Set(GameState::Empty());
}

// Whoever joins says which game they have lost. What they did there, which nobody else may do in their name, stays in
// the room, so that they can also come back without remembering the game.
void DominoesGameService::OfferLostGame() {
    std::string commands = _lostGame.Commands[1] + '\n';
    for (const auto& command : _lostGame.Commands)
        if (IsMyMove(command)) commands += command + '\n';
    _server->PostData(LostGameDataCode, commands, true);
}

void DominoesGameService::OnLostGame(const PhotonMessage& message) {
    if (!_server->GetRoom().IsOfFriends()) return;
    const bool isOffer = !message.Data.empty();
    const bool isMine = message.SenderId == _server->GetClientId();
    if (isMine && isOffer) _myEarlierCommands = message.Data;
    if (!isMine && !isOffer) RepeatLostMoves();
    if (isMine || !isOffer || !_server->IsMaster()) return;

    const bool isPlaying = _gameModel.TakeDataSnapshot().GameRunningState == TriggerState::Active;
    const bool isSameGame = _lostGame.IsStartedBy(message.Data.substr(0, message.Data.find('\n')));
    if (!isPlaying && isSameGame && EverybodyTakesPart(_lostGame.End)) {
        _server->ClearCache(GameServiceDataCode);
        for (const auto& command : std::exchange(_lostGame, {}).Commands)
            _server->PostData(GameServiceDataCode, command, true);
    }
    _server->PostData(LostGameDataCode, "", false);  // now they have heard everything
}

// Moves that were made when the connection had gone never reached the others. If their turn is still open, they count.
void DominoesGameService::RepeatLostMoves() {
    const auto missing = FindMissingCommands();
    _lostGame = {};
    for (const auto& command : missing) {
        if (!IsMyMove(command)) return;
        _server->PostData(GameServiceDataCode, command, true);
    }
}

// How the lost game went on, if it is played here again. Nothing is missing once it has taken another course.
std::vector<std::string> DominoesGameService::FindMissingCommands() const {
    const auto [known, next] = std::ranges::mismatch(_commands, _lostGame.Commands);
    if (!IsDealt() || known != _commands.end()) return {};
    return {next, _lostGame.Commands.end()};
}

// Nobody changes what a lost game was when the friend last did something. What this player has done since then, a deal
// as well as a move, may never have reached them.
bool DominoesGameService::IsRewritten(const std::string& command) const {
    const auto missing = FindMissingCommands();
    const auto isOfFriend = [me = _server->GetClientId()](const std::string& next) {
        return FromJson<GameCommand>(ParseJson(next)).instigatorId != me;
    };
    return std::ranges::any_of(missing, isOfFriend) && command != missing.front();
}

bool DominoesGameService::IsMyMove(const std::string& command) const {
    const auto isMine = [this]<class Command>(const Command& any) {
        return std::derived_from<Command, MoveCommand> && any.instigatorId == _server->GetClientId();
    };
    return std::visit(isMine, DeserializeGameCommand(command));
}

// Computer players.

Agent& DominoesGameService::GetAgent(const PhotonPlayer& player) {
    if (auto* agent = FindAgent(player.Id)) return *agent;
    auto& agent = *_aiAgents.emplace_back(Agent::Create(player.Id, *this, _gameModel));
    agent.SetMissChance(player.IsMe ? 100 : Random::Instance().Range(50, 100));
    agent.SetThinkingMode(player.IsMe ? AgentMode::Undefined : AgentMode::HumanBehaviour);
    agent.SetFastThinkMode(player.IsBot && _fastBotMode);
    return agent;
}

Agent* DominoesGameService::FindAgent(const std::string& playerId) const {
    const auto found =
        std::ranges::find_if(_aiAgents, [&](const auto& agent) { return agent->PlayerId() == playerId; });
    return found == _aiAgents.end() ? nullptr : found->get();
}

ErrorVariant DominoesGameService::CompleteMove(const std::string& playerId) {
    auto* agent = FindAgent(playerId);
    return agent ? agent->CompleteMove() : ErrorVariant::PlayerNotRegistered;
}

void DominoesGameService::SetFastBotMode(bool isFast) {
    _fastBotMode = isFast;
    for (const auto& agent : _aiAgents) agent->SetFastThinkMode(isFast);
}

void DominoesGameService::SetGameState(const GameState& state) {
    if (EverybodyTakesPart(state)) _gameModel.SetGameState(state);
}

bool DominoesGameService::EverybodyTakesPart(const GameState& game) const {
    const auto takesPart = [&](const PhotonPlayer& player) { return game.FindHand(player.Id) != nullptr; };
    return std::ranges::all_of(_server->GetCurrentPlayers(), takesPart);
}

void DominoesGameService::Log(const std::string& call, const std::string& result, const std::string& details) {
    _serviceLogger.Add(*_server, call, result,
                       [&] { return (details.empty() ? "" : details + "\n") + _gameModel.GetLog().ToString(); });
}

}  // namespace Tavrinomek::Common
