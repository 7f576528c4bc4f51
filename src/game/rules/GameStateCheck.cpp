/*
 * Decides whether a loaded game can be continued, by running a list of checks from the simplest
 * facts to the most dependent ones. The early checks establish the variant, the two players and
 * their hands and scores; later ones compare tiles, replay the board and ask the rules whether a
 * move is possible. The first check that fails supplies the text to return. The game itself is
 * never changed, since the board is rebuilt in a separate state.
 */
#include "game/rules/GameStateCheck.h"

#include "core/time/Dates.h"
#include "game/DominoesVariants.h"
#include "game/rules/Board.h"
#include "game/rules/RoundEnd.h"

namespace Tavrinomek::Common {

namespace {

constexpr int MaxNumber = 1'000'000;         // of rounds and points; sums of them stay far from the limit of an int
constexpr float MaxSeconds = 1'000'000'000;  // about thirty years

bool IsCount(int number) { return 0 <= number && number <= MaxNumber; }
bool IsTime(float seconds) { return std::abs(seconds) <= MaxSeconds; }  // false for "not a number"

bool IsPlayer(const GameState& game, const std::string& id) {
    return std::find(game.PlayersIds.begin(), game.PlayersIds.end(), id) != game.PlayersIds.end();
}

// One entry for each player, in their order.
template <class Entries>
bool IsForEveryPlayer(const GameState& game, const Entries& entries) {
    const auto isTheirs = [](const auto& entry, const std::string& id) { return entry.OwnerId == id; };
    // With both ends given, std::equal compares the lengths too, so a missing or an extra entry
    // fails just as a wrong owner or a wrong order does.
    return std::equal(entries.begin(), entries.end(), game.PlayersIds.begin(), game.PlayersIds.end(), isTheirs);
}

bool AreScores(const GameState& game, const std::vector<PlayerScore>& scores) {
    const auto isScore = [](const PlayerScore& score) { return IsCount(score.Score); };
    return IsForEveryPlayer(game, scores) && std::all_of(scores.begin(), scores.end(), isScore);
}

bool HasKnownVariant(const GameState& game) { return VariantOf(game.Game).Game != GameId::None; }

bool HasPlayers(const GameState& game) {
    // The set drops repeated ids: "a", "a" leaves one, which is not the number of seats. The empty
    // id is refused because it means "nobody" in ActivePlayerId.
    const std::set<std::string> ids(game.PlayersIds.begin(), game.PlayersIds.end());
    return ids.size() == GameState::Seats && ids.size() == game.PlayersIds.size() && !ids.contains("");
}

bool HasHandsAndScores(const GameState& game) {
    return IsForEveryPlayer(game, game.PlayersHands) && AreScores(game, game.PlayersTotalScore) &&
           AreScores(game, game.PlayersRoundScore);
}

bool HasBoneyard(const GameState& game) { return game.Boneyard.size() == GameState::BoneyardSlots; }

bool HasEveryDiceOnce(const GameState& game) {
    // Gathers the tiles of the board, both hands and the boneyard in one list, so that a tile
    // lying in two places is counted twice. Empty boneyard slots are left out, because many of
    // them may hold the same none tile.
    std::vector<Dice> dices(game.BoardDices.begin(), game.BoardDices.end());
    for (const auto& hand : game.PlayersHands) dices.insert(dices.end(), hand.Dices.begin(), hand.Dices.end());
    for (const auto& dice : game.Boneyard)
        if (!dice.IsNone()) dices.push_back(dice);
    const auto isThereOnce = [&](const Dice& dice) {
        return dice.IsOfTheSet() && std::count(dices.begin(), dices.end(), dice) == 1;
    };
    return std::all_of(dices.begin(), dices.end(), isThereOnce);
}

// Laying the same tiles again must lead to the same board.
bool HasJoinedBoard(const GameState& game) {
    GameState replay;
    replay.Game = game.Game;
    for (const auto& dice : game.BoardDices) {
        const bool isOpening = replay.BoardDices.empty();
        // Relies on the order of laying: the first connection of a later tile must be the tile it
        // was laid against, which the replay already holds. With 6-6 and then 6-2, the first has
        // no target and the second finds 6-6 with an open 6. A tile without connections gets the
        // none tile as its target and is refused below.
        const Dice target = isOpening ? Dice::None() : dice.FirstConnectedDice().value_or(Dice::None());
        const auto* neighbour = replay.FindBoardDice(target);
        // Tested before placing, so that PlaceDiceToBoard gets a target that is on the replayed
        // board and has an open end for this tile.
        const bool fits = neighbour && BoardDiceEmptySlots{*neighbour, neighbour->EmptySlots()}.Takes(dice);
        if (!isOpening && !fits) return false;
        PlaceDiceToBoard(replay, dice, target);
    }
    const auto isSame = [](const BoardDice& one, const BoardDice& other) {
        return one.IsSpinner == other.IsSpinner && one.ConnectedDices == other.ConnectedDices;
    };
    // The tiles themselves needn't be compared, since the replay laid the very same ones in the
    // same order. What can differ is the stored links and spinner marks, such as a link to a tile
    // that was never joined there.
    return std::equal(game.BoardDices.begin(), game.BoardDices.end(), replay.BoardDices.begin(), isSame);
}

bool HasRoundActions(const GameState& game) {
    const auto isFine = [&](const PlayerAction& action) {
        // The target only has to be present, not to be a real tile, because the move that opens a
        // round stores the none tile there.
        const bool hasDices = action.ActionDice && action.TargetDice && action.ActionDice->IsOfTheSet();
        return IsPlayer(game, action.InstigatorId) && (action.ActionVariant == PlayerActionId::Pass || hasDices);
    };
    return std::all_of(game.RoundActions.begin(), game.RoundActions.end(), isFine);
}

bool HasRoundResults(const GameState& game) {
    const auto isFine = [&](const RoundResult& result) {
        return IsCount(result.Round) && IsTime(result.RoundEndTime) && IsCount(result.WinnerScore) &&
               IsPlayer(game, result.WinnerId) && IsPlayer(game, result.FirstMovePlayerId) &&
               AreScores(game, result.PlayersRoundScore) && AreScores(game, result.PlayerTotalScore) &&
               AreScores(game, result.PlayerDicesScore);
    };
    return std::all_of(game.RoundResults.begin(), game.RoundResults.end(), isFine);
}

bool HasNumbersInRange(const GameState& game) {
    // The start must not lie beyond the last moment that a DateTime can hold.
    const int64_t latest = ToUnixTimestamp(DateTime::MaxValue());
    // Rounds count from 1, so this also refuses a state that was never begun, with round 0, and
    // GameState::Empty(), with round -1.
    return game.Round >= 1 && IsCount(game.Round) && IsCount(game.MaxScore) && IsTime(game.GameStartTime) &&
           game.GameStartTimeUnix >= 0 && game.GameStartTimeUnix <= latest;
}

bool CanGoOn(const GameState& game) {
    if (game.GameRunningState != TriggerState::Active) return false;
    const bool isBetweenRounds = game.RoundRunningState == TriggerState::Idle;
    // The next round is still to be started, so nobody may be on the move yet and the hands don't
    // matter.
    if (isBetweenRounds) return game.ActivePlayerId.empty();
    // Stricter than the test for a blocked board: if the active player can neither lay nor draw,
    // the game is refused even when the opponent could lay a tile.
    const bool canMove = game.IsPlayerHasValidDice(game.ActivePlayerId) || game.IsBoneyardAvailable();
    // IsRoundOver looks up the score of each player and would throw for one without an entry, so
    // HasHandsAndScores has to run earlier.
    return game.RoundRunningState == TriggerState::Active && IsPlayer(game, game.ActivePlayerId) &&
           IsPlayer(game, game.FirstMovePlayerId) && canMove && !IsRoundOver(game);
}

}  // namespace

std::optional<std::string> FindGameStateFault(const GameState& game) {
    // Each check relies on the ones before it.
    const std::pair<bool (*)(const GameState&), const char*> checks[] = {
        {HasKnownVariant, "its variant is unknown"},
        {HasPlayers, "it has no two players"},
        {HasHandsAndScores, "a player has no hand or no score"},
        {HasBoneyard, "its boneyard has not all slots"},
        {HasEveryDiceOnce, "a tile is there twice or doesn't exist"},
        {HasJoinedBoard, "its board doesn't hold together"},
        {HasRoundActions, "a move is incomplete"},
        {HasRoundResults, "a round has no proper result"},
        {HasNumbersInRange, "a number is out of range"},
        {CanGoOn, "it is over, or nobody can move"},
    };
    for (const auto& [isFine, fault] : checks)
        if (!isFine(game)) return fault;
    return std::nullopt;
}

}  // namespace Tavrinomek::Common
