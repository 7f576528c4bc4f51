#include "game/rules/Board.h"

#include "game/DominoesVariants.h"

namespace Tavrinomek::Common {

namespace {

int OpenPoints(const BoardDice& dice) {
    if (dice.IsDouble()) return dice.ConnectionsCount() < 2 ? dice.SideSum() : 0;
    int points = 0;
    for (const int side : dice.EmptySlots()) points += side;
    return points;
}

UpToFour<DiceConnection> FindConnections(const GameState& game, const std::vector<BoardDiceEmptySlots>& slots,
                                         int points, const Dice& dice) {
    UpToFour<DiceConnection> connections;
    for (const auto& slot : slots)
        if (slot.Takes(dice)) connections.push_back({slot.Target, CalcPlacementScore(game, points, dice, slot.Target)});
    return connections;
}

}  // namespace

void PlaceDiceToBoard(GameState& game, const Dice& dice, const Dice& target) {
    auto& board = game.BoardDices.Edit();
    const auto isSpinner = [](const BoardDice& other) { return other.IsSpinner; };
    BoardDice placed{dice};
    placed.IsSpinner =
        VariantOf(game.Game).CountsFives && dice.IsDouble() && std::none_of(board.begin(), board.end(), isSpinner);

    const auto neighbour = std::find(board.begin(), board.end(), target);
    if (neighbour != board.end()) {
        placed.ConnectedDices.push_back(*neighbour);
        neighbour->ConnectedDices.push_back(dice);
    }
    board.push_back(std::move(placed));
}

int CalcAllFivesPoints(const GameState& game) {
    int points = 0;
    for (const auto& dice : game.BoardDices) points += OpenPoints(dice);
    return points;
}

int CalcPlacementScore(const GameState& game, int currentPoints, const Dice& dice, const Dice& target) {
    if (!VariantOf(game.Game).CountsFives) return -1;
    const auto* neighbour = game.FindBoardDice(target);
    if (!neighbour) return 0;

    const int newEnd = dice.IsDouble() ? dice.SideSum() : dice.GetOppositeSide(target);
    // The first tile of a round, if a double, still shows both halves after the first tile laid against it.
    const bool staysOpen = neighbour->IsDouble() && neighbour->IsSingle();
    if (staysOpen) return currentPoints + newEnd;
    const int covered = neighbour->IsDouble() ? OpenPoints(*neighbour) : neighbour->GetCommonSide(dice);
    return currentPoints - covered + newEnd;
}

void InvalidatePlayersDices(GameState& game) {
    const auto slots = game.GetBoardEmptySlots();
    const int points = CalcAllFivesPoints(game);
    const bool mustOpenWithHighestDouble = VariantOf(game.Game).CountsFives && game.Round == 1;

    for (auto& hand : game.PlayersHands.Edit()) {
        const auto highestDouble = hand.FindMaxDouble();
        hand.IsActiveHand = !hand.OwnerId.empty() && hand.OwnerId == game.ActivePlayerId;
        hand.IsFirstMove = hand.IsActiveHand && slots.empty() && game.Round == 1;
        for (auto& dice : hand.Dices) {
            const bool mayOpen = !mustOpenWithHighestDouble || !hand.IsFirstMove || dice == highestDouble;
            dice.CanBePlaced = hand.IsActiveHand && mayOpen && IsDiceCanBePlacedOnBoard(slots, dice);
            dice.Connections = FindConnections(game, slots, points, dice);
        }
    }
}

}  // namespace Tavrinomek::Common
