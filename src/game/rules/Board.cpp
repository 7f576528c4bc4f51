/*
 * Lays tiles on the board, counts its open ends and marks which tiles in the hands fit there. A
 * real move and a forecast share one helper: the move edits the game's own board, the forecast a
 * copy whose ends it then counts. The marks follow from board, round and active player, so these
 * must be set before the hands are marked.
 */
#include "game/rules/Board.h"

#include "game/DominoesVariants.h"

namespace Tavrinomek::Common {

namespace {

int OpenPoints(const BoardDice& dice) {
    // A double isn't counted by its empty slots: they would give 5 for a 5-5 with one neighbour
    // and still 10 for a spinner with two. It counts 10 up to its first neighbour and 0 from the
    // second on.
    if (dice.IsDouble()) return dice.ConnectionsCount() < 2 ? dice.SideSum() : 0;
    int points = 0;
    for (const int side : dice.EmptySlots()) points += side;
    return points;
}

int OpenPoints(const std::vector<BoardDice>& board) {
    int points = 0;
    for (const auto& dice : board) points += OpenPoints(dice);
    return points;
}

void Lay(std::vector<BoardDice>& board, bool hasSpinner, const Dice& dice, const Dice& target) {
    const auto isSpinner = [](const BoardDice& other) { return other.IsSpinner; };
    BoardDice placed{dice};
    placed.IsSpinner = hasSpinner && dice.IsDouble() && std::ranges::none_of(board, isSpinner);

    // An opening tile has the none tile as target, finds no neighbour and stands alone. Both links
    // are made before push_back, which may move the board's tiles and leave the iterator dangling.
    const auto neighbour = std::ranges::find(board, target);
    if (neighbour != board.end()) {
        placed.ConnectedDices.push_back(*neighbour);
        neighbour->ConnectedDices.push_back(dice);
    }
    board.push_back(std::move(placed));
}

UpToFour<DiceConnection> FindConnections(const GameState& game, const std::vector<BoardDiceEmptySlots>& slots,
                                         const Dice& dice) {
    UpToFour<DiceConnection> connections;
    for (const auto& slot : slots)
        if (slot.Takes(dice)) connections.push_back({slot.Target, CalcPlacementScore(game, dice, slot.Target)});
    return connections;
}

}  // namespace

void PlaceDiceToBoard(GameState& game, const Dice& dice, const Dice& target) {
    Lay(game.BoardDices.Edit(), VariantOf(game.Game).CountsFives, dice, target);
}

int CalcAllFivesPoints(const GameState& game) { return OpenPoints(game.BoardDices); }

int CalcPlacementScore(const GameState& game, const Dice& dice, const Dice& target) {
    if (!VariantOf(game.Game).CountsFives) return -1;
    if (!game.FindBoardDice(target)) return 0;
    std::vector<BoardDice> board;
    board.reserve(game.BoardDices.size() + 1);
    board = game.BoardDices.Items();
    Lay(board, true, dice, target);
    // The bare count, not the score: 5-6 laid against a lone 3-5 leaves 3 and 6 open, which gives
    // 9.
    return OpenPoints(board);
}

void InvalidatePlayersDices(GameState& game) {
    const auto slots = game.GetBoardEmptySlots();
    const bool mustOpenWithHighestDouble = VariantOf(game.Game).CountsFives && game.Round == 1;

    for (auto& hand : game.PlayersHands.Edit()) {
        const auto highestDouble = hand.FindMaxDouble();
        hand.IsActiveHand = !hand.OwnerId.empty() && hand.OwnerId == game.ActivePlayerId;
        hand.IsFirstMove = hand.IsActiveHand && slots.empty() && game.Round == 1;
        for (auto& dice : hand.Dices) {
            const bool mayOpen = !mustOpenWithHighestDouble || !hand.IsFirstMove || dice == highestDouble;
            dice.CanBePlaced = hand.IsActiveHand && mayOpen && IsDiceCanBePlacedOnBoard(slots, dice);
            // Filled for waiting players too, whose tiles fit somewhere but can't be placed yet.
            dice.Connections = FindConnections(game, slots, dice);
        }
    }
}

}  // namespace Tavrinomek::Common
