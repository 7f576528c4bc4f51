/*
 * Compares tiles, finds the sides on which they meet and tells which sides of a board tile are
 * still open.
 */
#include "game/rules/Dice.h"

namespace Tavrinomek::Common {

int Dice::GetCommonSide(const Dice& other) const {
    if (other.HasSide(SideA)) return SideA;
    return other.HasSide(SideB) ? SideB : -1;
}

int Dice::GetOppositeSide(const Dice& other) const {
    // For 3-5 against 5-6 the common side is 5 and the opposite one 3. A double gives the same
    // number for both.
    if (other.HasSide(SideA)) return SideB;
    return other.HasSide(SideB) ? SideA : -1;
}

int Dice::CompareTo(const Dice& other) const {
    // So 0-0 beats 5-6, and only between two doubles or two other tiles does the sum decide.
    if (IsDouble() != other.IsDouble()) return IsDouble() ? 1 : -1;
    return SideSum() - other.SideSum();
}

std::string Dice::ToString() const { return fmt::format("Dice({}; {})", SideA, SideB); }

std::optional<DiceConnection> PlayerDice::FirstConnection() const {
    if (Connections.empty()) return std::nullopt;
    return Connections.front();
}

std::unordered_map<Dice, int> PlayerDice::ConnectionsDictionary() const {
    std::unordered_map<Dice, int> scores;
    for (const auto& connection : Connections) scores[connection.Target] = connection.Score;
    return scores;
}

std::optional<Dice> BoardDice::FirstConnectedDice() const {
    if (ConnectedDices.empty()) return std::nullopt;
    return ConnectedDices.front();
}

UpToFour<int> BoardDice::EmptySlots() const {
    if (!HasEmptySlot()) return {};
    // Past the check above, such a tile has exactly one neighbour, so the side turned away from it
    // is the open one.
    const bool isEndOfLine = !IsSpinner && !IsSingle();
    if (isEndOfLine) return {GetOppositeSide(ConnectedDices.front())};
    return {SideA, SideB};
}

bool BoardDiceEmptySlots::Takes(const Dice& dice) const {
    return std::any_of(EmptySlots.begin(), EmptySlots.end(), [&](int side) { return dice.HasSide(side); });
}

}  // namespace Tavrinomek::Common
