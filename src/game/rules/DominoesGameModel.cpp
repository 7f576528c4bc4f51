/*
 * Runs one game as a series of checked steps. An operation first asks the matching error finder,
 * then works on a copy of the state and collects events, and at last hands both over to be
 * published; an exception before that leaves the current game untouched. Moves and draws share the
 * same tail: the step is recorded, then the turn is resolved, which may add a pass or the end of
 * the round to the same batch. Creating a game must come before starting it, and later rounds can
 * start only while the game runs and no round does.
 */
#include "game/rules/DominoesGameModel.h"

#include "base/Clock.h"
#include "base/EnumName.h"
#include "base/Singletons.h"
#include "core/Collections.h"
#include "core/Log.h"
#include "core/time/Dates.h"
#include "game/DominoesVariants.h"
#include "game/rules/Board.h"
#include "game/rules/GameStateCheck.h"
#include "game/rules/RoundEnd.h"

namespace Tavrinomek::Common {

namespace {

// Held as a singleton, so one limit serves all engines; a change takes effect with the next deal.
struct DealLimits {
    int MaxDoubles = 3;
};

void Demand(ErrorVariant error) {
    if (error != ErrorVariant::None) throw DesyncException(error);
}

GameState NoGame() {
    GameState game;
    game.Boneyard = std::vector<Dice>(GameState::BoneyardSlots, Dice::None());
    return game;
}

// Whoever is seated stays, with empty hands and no points.
void ClearGameData(GameState& game) {
    // Built from the seated ids, so a new list of players must be in place before this is called.
    // Variant and limits of the game are kept.
    std::vector<PlayerHand> hands;
    std::vector<PlayerScore> scores;
    for (const auto& id : game.PlayersIds) {
        hands.emplace_back(id);
        scores.push_back({id, 0});
    }
    game.PlayersHands = std::move(hands);
    game.PlayersTotalScore = scores;
    game.PlayersRoundScore = std::move(scores);
    game.BoardDices = {};
    game.RoundActions = {};
    game.RoundResults = {};
    game.Round = 0;
    game.ActivePlayerId.clear();
    game.FirstMovePlayerId.clear();
}

std::vector<Dice> FindValidBoneyardDices(const GameState& game) {
    return Filter(game.Boneyard.Items(), [](const Dice& dice) { return !dice.IsNone(); });
}

// The reference points into the given state and is good only while its hands stay as they are. The
// throw hits a working copy, so the engine's own game isn't harmed.
PlayerHand& EditHand(GameState& game, const std::string& playerId) {
    for (auto& hand : game.PlayersHands.Edit())
        if (hand.OwnerId == playerId) return hand;
    throw std::out_of_range("no hand of player \"" + playerId + "\"");
}

// Lays the tile and returns what that brought.
PlayerActionResult LayDice(GameState& game, const Dice& dice, const Dice& target) {
    // Hand and score are found by the active player, so the turn may pass on only after this
    // function.
    EditHand(game, game.ActivePlayerId).RemoveDice(dice);
    PlaceDiceToBoard(game, dice, target);

    // The tile just laid is the last one on the board.
    PlayerActionResult result{.SpinnerPlaced = game.BoardDices.back().IsSpinner, .ActivePlayerChanged = true};
    // An opening 5-5 shows 10 and scores 10. With 5-6 laid against it the ends show 10 + 6 = 16,
    // which scores nothing; with 0-5 instead they show 10 again and score.
    if (VariantOf(game.Game).CountsFives) result.MoveScore = CalcMoveScore(CalcAllFivesPoints(game));
    if (result.MoveScore == 0) return result;
    for (auto& score : game.PlayersRoundScore.Edit())
        if (score.OwnerId == game.ActivePlayerId) score.Score += result.MoveScore;
    return result;
}

void RecordMove(GameState& game, PlayerAction action, std::vector<GameEvent>& events) {
    const bool isDraw = action.ActionVariant == PlayerActionId::PickDice;
    // Draws go out as events but aren't kept among the actions of the round.
    if (!isDraw) game.RoundActions.Edit().push_back(action);
    // The marks must be renewed before the event is made from the state, and the next active
    // player must be set before that.
    InvalidatePlayersDices(game);
    events.push_back(GameEvent::PlayerMoveEvent(action.InstigatorId, game, action));
}

}  // namespace

std::string DominoesGameModelLogDetails::ToString() const {
    return fmt::format(
        "DominoesGameModel log details:\n"
        "gameState: {}\n"
        "roundState: {}\n"
        "gameVariant: {}\n"
        "maxScore: {}\n"
        "maxRounds: {}\n"
        "round: {}\n"
        "gameStartTime: {}\n"
        "activePlayerId: {}\n"
        "firstMovePlayerId: {}",
        EnumName(State.GameRunningState), EnumName(State.RoundRunningState), EnumName(State.Game), State.MaxScore,
        State.MaxRound, State.Round, State.GameStartTime, State.ActivePlayerId, State.FirstMovePlayerId);
}

DominoesGameModel::DominoesGameModel() : _game(NoGame()) {}

void DominoesGameModel::CreateGame(GameId variant, int maxRounds, int maxScore) {
    Demand(FindCreateGameError(variant, CommandExecutionVariant::Execution));
    GameState game = _game;
    ClearGameData(game);
    game.Game = variant;
    game.MaxRound = maxRounds;
    game.MaxScore = maxScore;
    game.GameRunningState = TriggerState::None;
    game.RoundRunningState = TriggerState::None;
    Publish(game, {GameEvent::CreateGameEvent(GameManagerInstigatorId, game)});
}

void DominoesGameModel::StartGame(const std::vector<std::string>& playersIds, const std::vector<Dice>& boneyard,
                                  const std::vector<PlayerHand>& hands) {
    Demand(FindStartGameError(playersIds, CommandExecutionVariant::Execution));
    const InitialRoundData deal{boneyard, hands};
    // Both checks stand before the first change, so a refused deal leaves even the clock offset
    // alone.
    CheckDeal(playersIds, deal);

    // Drops the offset of a restored game before the start time is read.
    _gameTimeOffset = 0;
    GameState game = _game;
    // The ids go in first, since clearing builds hands and scores from them. Clearing also drops
    // the old results, so the setup below begins with round 1.
    game.PlayersIds = playersIds;
    ClearGameData(game);
    game.GameStartTime = GetTime();
    game.GameStartTimeUnix = ToUnixTimestamp(Clock::Instance().LocalNow());
    SetUpRound(game, deal);
    Publish(game, {GameEvent::StartGameEvent(GameManagerInstigatorId, game)});
}

void DominoesGameModel::StartRound(const std::vector<Dice>& boneyard, const std::vector<PlayerHand>& hands) {
    Demand(FindStartRoundError(CommandExecutionVariant::Execution));
    const InitialRoundData deal{boneyard, hands};
    CheckDeal(_game.PlayersIds, deal);

    GameState game = _game;
    // Past results and total scores stay, and the new round gets the number after the last result.
    SetUpRound(game, deal);
    Publish(game, {GameEvent::StartRoundEvent(GameManagerInstigatorId, game)});
}

void DominoesGameModel::CompleteMove(const std::string& playerId, const std::optional<Dice>& dice,
                                     const std::optional<Dice>& target) {
    Demand(FindCompleteMoveError(playerId, dice, target));
    GameState game = _game;
    Events events;
    // The check above has refused missing tiles, so both can be dereferenced.
    const auto result = LayDice(game, *dice, *target);
    // At the end of a round nobody is active, so the marks made next let no tile be placed. The
    // qualified name is needed because the member of the same name hides the free function.
    game.ActivePlayerId = Common::IsRoundOver(game) ? "" : FindNextPlayerId(game, playerId);
    RecordMove(game, PlayerAction::DropDiceAction(playerId, *dice, *target, result), events);
    ResolveTurn(game, events);
    Publish(std::move(game), std::move(events));
}

void DominoesGameModel::PickBoneyardDice(const std::string& playerId, const std::optional<Dice>& dice) {
    Demand(FindPickBoneyardDiceError(playerId, dice));
    // From here on the tile is a definite one, so the recorded action names what was really drawn.
    const Dice drawn = dice->IsNone() ? *GetRandomBoneyardDice() : *dice;
    GameState game = _game;
    Events events;
    // The search can't fail: the tile was either checked to be there or picked from the same
    // boneyard. Its slot is emptied, not removed, so the other tiles keep their places. The turn
    // stays with the player.
    auto& slots = game.Boneyard.Edit();
    *std::find(slots.begin(), slots.end(), drawn) = Dice::None();
    EditHand(game, playerId).AddDice(drawn);
    RecordMove(game, PlayerAction::PickDiceAction(playerId, drawn, {}), events);
    ResolveTurn(game, events);
    Publish(std::move(game), std::move(events));
}

// Works on the caller's copy and adds to its events, so what follows from a move is published
// together with it.
void DominoesGameModel::ResolveTurn(GameState& game, Events& events) const {
    if (Common::IsRoundOver(game)) {
        EndRound(game, GetTime());
        // Read only after the round has been closed, because that is what may turn the game idle.
        const bool isGameOver = game.GameRunningState == TriggerState::Idle;
        events.push_back(GameEvent::EndRoundEvent(isGameOver, GameManagerInstigatorId, game));
        return;
    }
    const bool canGoOn = game.IsPlayerHasValidDice(game.ActivePlayerId) || game.IsBoneyardAvailable();
    if (canGoOn) return;
    // Remembered before the turn moves on: the pass is recorded under the player who passes, while
    // the marks are made for the next one.
    const std::string passing = game.ActivePlayerId;
    game.ActivePlayerId = FindNextPlayerId(game, passing);
    RecordMove(game, PlayerAction::PassAction(passing, {.ActivePlayerChanged = true}), events);
}

void DominoesGameModel::Publish(GameState game, Events events) {
    // The new state is stored before anybody is told, so a receiver that asks the engine during an
    // event sees the state after the whole batch, not after that one step.
    _game = std::move(game);
    _gameStatePublisher.Accept(_game);
    for (auto& event : events) _gameEventsEmitter.Accept(std::move(event));
}

float DominoesGameModel::GetTime() const { return float(Clock::Instance().SinceStart() + _gameTimeOffset); }

ErrorVariant DominoesGameModel::FindCreateGameError(GameId game, CommandExecutionVariant variant) const {
    // Only the player who is about to send the request must be the master; on arrival it is
    // carried out on every device.
    const bool isAllowed = variant == CommandExecutionVariant::Execution || _isMasterServer;
    if (!isAllowed) return ErrorVariant::NotMasterServer;
    return game == GameId::None ? ErrorVariant::GameAlreadyStarted : ErrorVariant::None;
}

ErrorVariant DominoesGameModel::FindStartGameError(const std::vector<std::string>& playersIds,
                                                   CommandExecutionVariant variant) const {
    if (_game.Game == GameId::None) return ErrorVariant::PlayerNotRegistered;
    if (playersIds.size() < 2) return ErrorVariant::NotAllPlayersConnected;
    const bool isAllowed = variant == CommandExecutionVariant::Execution || _isMasterServer;
    if (!isAllowed) return ErrorVariant::NotMasterServer;
    // Only a running game stands in the way, so after a finished one the same variant can be
    // started again without creating it anew.
    return _game.GameRunningState == TriggerState::Active ? ErrorVariant::GameAlreadyStarted : ErrorVariant::None;
}

ErrorVariant DominoesGameModel::FindStartRoundError(CommandExecutionVariant variant) const {
    const bool isAllowed = variant == CommandExecutionVariant::Execution || _isMasterServer;
    if (!isAllowed) return ErrorVariant::NotMasterServer;
    if (_game.RoundRunningState == TriggerState::Active) return ErrorVariant::RoundAlreadyStarted;
    return _game.GameRunningState == TriggerState::Active ? ErrorVariant::None : ErrorVariant::GameNotStartedYet;
}

ErrorVariant DominoesGameModel::FindCompleteMoveError(const std::string& playerId, const std::optional<Dice>& dice,
                                                      const std::optional<Dice>& target) const {
    if (_game.RoundRunningState != TriggerState::Active) return ErrorVariant::RoundNotStartedYet;
    if (_game.GameRunningState != TriggerState::Active) return ErrorVariant::GameNotStartedYet;
    if (!dice || !target) return ErrorVariant::DiceIsNull;
    if (playerId.empty() || playerId != _game.ActivePlayerId) return ErrorVariant::PlayerIsNotActive;

    const bool isOpening = target->IsNone();
    // A quick test against both sides of the target; whether the matching side is still open is
    // decided at the end.
    if (!isOpening && !dice->HasCommonSide(*target)) return ErrorVariant::DicesHasNoCommonSide;
    const auto* hand = _game.FindHand(playerId);
    if (!hand || !hand->HasDice(*dice)) return ErrorVariant::PlayerHasNoRequiredDice;
    if (_game.FindBoardDice(*dice)) return ErrorVariant::BoardAlreadyHasRequiredDice;
    if (isOpening) return _game.BoardDices.empty() ? ErrorVariant::None : ErrorVariant::BoardHasNoValidSlot;

    const auto* neighbour = _game.FindBoardDice(*target);
    if (!neighbour) return ErrorVariant::BoardHasNotRequiredDice;
    // If 3-5 already has a neighbour on its 5, only its 3 is open: 5-5 shares a side with it but
    // is refused here, while 1-3 fits.
    const bool fits = BoardDiceEmptySlots{*neighbour, neighbour->EmptySlots()}.Takes(*dice);
    return fits ? ErrorVariant::None : ErrorVariant::DiceHasNoEmptySlots;
}

ErrorVariant DominoesGameModel::FindPickBoneyardDiceError(const std::string& playerId,
                                                          const std::optional<Dice>& dice) const {
    if (_game.GameRunningState != TriggerState::Active) return ErrorVariant::GameNotStartedYet;
    if (_game.RoundRunningState != TriggerState::Active) return ErrorVariant::RoundNotStartedYet;
    if (playerId.empty() || playerId != _game.ActivePlayerId) return ErrorVariant::PlayerIsNotActive;
    if (!_game.IsBoneyardAvailable()) return ErrorVariant::BoneyardIsNotAvailable;
    if (_game.IsPlayerHasValidDice(playerId)) return ErrorVariant::PlayerHasValidDice;
    if (!dice) return ErrorVariant::DiceIsNull;
    const bool isThere = std::find(_game.Boneyard.begin(), _game.Boneyard.end(), *dice) != _game.Boneyard.end();
    // The none tile passes as a request for any tile.
    return dice->IsNone() || isThere ? ErrorVariant::None : ErrorVariant::BoneyardHasNoRequiredDice;
}

InitialRoundData DominoesGameModel::BuildInitialGameData(const std::vector<std::string>& playersIds) const {
    // For round 1 the deal doesn't look at the current game, so results of an earlier one have no
    // influence.
    return DealRound(_game, playersIds, 1, Singletons::Get<DealLimits>().MaxDoubles);
}

InitialRoundData DominoesGameModel::BuildInitialRoundData() const {
    // Takes the number from the same function as the setup, so the deal follows the rules of the
    // round that will start.
    return DealRound(_game, _game.PlayersIds, FindNextRound(_game), Singletons::Get<DealLimits>().MaxDoubles);
}

std::optional<Dice> DominoesGameModel::GetRandomBoneyardDice() const {
    const auto dices = FindValidBoneyardDices(_game);
    if (dices.empty()) return std::nullopt;
    return GetRandomElement(dices);
}

std::optional<Dice> DominoesGameModel::GetSequentialBoneyardDice() const {
    // Takes the first filled slot, so devices with the same boneyard get the same tile without
    // exchanging it. The tile stays there until it is drawn.
    const auto dices = FindValidBoneyardDices(_game);
    if (dices.empty()) return std::nullopt;
    return dices.front();
}

void DominoesGameModel::SetMaxDoubles(int count) { Singletons::Get<DealLimits>().MaxDoubles = count; }

void DominoesGameModel::SetGameState(const GameState& state) {
    if (const auto fault = FindGameStateFault(state)) {
        Log::PublicWarning("The saved game is not restored: " + *fault);
        return;
    }
    // Lets the game's time go on from its saved start: with a start at 100 and the clock at 20 the
    // offset is 80, so at 30 the time is 110.
    _gameTimeOffset = state.GameStartTime - Clock::Instance().SinceStart();
    GameState game = state;
    // The marks are worked out anew from the restored board and turn, whatever the saved hands
    // say. No events go out, only the state.
    InvalidatePlayersDices(game);
    Publish(std::move(game), {});
}

void DominoesGameModel::Flush() {
    // Whoever is set as master stays so, and no event tells of the change.
    _game = NoGame();
    _gameStatePublisher.Accept(GameState::Empty());
}

bool DominoesGameModel::IsRoundOver() const { return Common::IsRoundOver(_game); }

bool DominoesGameModel::IsPlayerCanDropDice(const std::string& playerId) const {
    return !playerId.empty() && playerId == _game.ActivePlayerId && _game.IsPlayerHasValidDice(playerId);
}

bool DominoesGameModel::IsPlayerMustPickBoneyardDice(const std::string& playerId) const {
    return _game.IsPlayerMustPickBoneyardDice(playerId);
}

bool DominoesGameModel::HasSpinner() const {
    // The mark stays on the tile once laid, so this holds from the first double until the board is
    // cleared.
    const auto isSpinner = [](const BoardDice& dice) { return dice.IsSpinner; };
    return std::any_of(_game.BoardDices.begin(), _game.BoardDices.end(), isSpinner);
}

bool DominoesGameModel::SpinnerAllowed() const { return VariantOf(_game.Game).CountsFives; }

}  // namespace Tavrinomek::Common
