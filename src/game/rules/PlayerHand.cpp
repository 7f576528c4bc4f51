/*
 * Keeps a player's tiles in the order they were added, and that order settles ties in the
 * searches.
 */
#include "game/rules/PlayerHand.h"

namespace Tavrinomek::Common {

PlayerHand::PlayerHand(std::string ownerId, const std::vector<Dice>& dices) : OwnerId(std::move(ownerId)) {
    // OwnerId is set by now, which matters because AddDice copies it into each tile.
    AddDices(dices);
}

void PlayerHand::AddDice(const Dice& dice) { Dices.push_back({dice, OwnerId}); }

void PlayerHand::AddDices(const std::vector<Dice>& dices) {
    for (const auto& dice : dices) AddDice(dice);
}

// Does nothing if the tile isn't in the hand.
void PlayerHand::RemoveDice(const Dice& dice) { std::erase(Dices, dice); }

bool PlayerHand::HasDice(const Dice& dice) const { return std::find(Dices.begin(), Dices.end(), dice) != Dices.end(); }

std::optional<Dice> PlayerHand::FindMaxDouble() const {
    if (Dices.empty()) return std::nullopt;
    const Dice* best = nullptr;
    for (const auto& dice : Dices)
        if (dice.IsDouble() && (!best || dice.SideSum() > best->SideSum())) best = &dice;
    return best ? *best : Dices.front();
}

std::optional<Dice> PlayerHand::FindMin() const {
    const auto bySum = [](const Dice& one, const Dice& other) { return one.SideSum() < other.SideSum(); };
    const auto least = std::min_element(Dices.begin(), Dices.end(), bySum);
    // An empty hand has no lowest tile, so callers must check before they use the value.
    if (least == Dices.end()) return std::nullopt;
    return *least;
}

int PlayerHand::SideSum() const {
    int sum = 0;
    for (const auto& dice : Dices) sum += dice.SideSum();
    return sum;
}

}  // namespace Tavrinomek::Common
