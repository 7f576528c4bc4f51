// The domino tile, called a dice everywhere in the game: by itself, on the board and in a hand.
#pragma once

#include <optional>
#include <string>
#include <unordered_map>

#include <boost/container/static_vector.hpp>

namespace Tavrinomek::Common {

// No tile has more neighbours than four, and no board more ends.
template <class T>
using UpToFour = boost::container::static_vector<T, 4>;

// Two tiles are the same when their sides are, in order. Every tile of a game keeps its low side first.
struct Dice {
    static constexpr int MaxSide = 6;

    int SideA = -1;
    int SideB = -1;

    static Dice None() { return {}; }

    bool IsNone() const { return SideA < 0 || SideB < 0; }
    bool IsOfTheSet() const { return 0 <= SideA && SideA <= SideB && SideB <= MaxSide; }  // one of the 28
    bool IsDouble() const { return SideA == SideB; }
    int SideSum() const { return SideA + SideB; }
    bool HasSide(int value) const { return SideA == value || SideB == value; }
    bool HasSides(int a, int b) const { return SideA == a && SideB == b; }
    bool HasCommonSide(const Dice& other) const { return other.HasSide(SideA) || other.HasSide(SideB); }

    // The side on which the two tiles meet, and the end of this one that then stays free; −1 when they can't meet.
    int GetCommonSide(const Dice& other) const;
    int GetOppositeSide(const Dice& other) const;

    // Negative, zero or positive: any double is higher than any other tile, then the sum of the sides counts.
    int CompareTo(const Dice& other) const;

    std::string ToString() const;  // "Dice(3; 5)"

    friend bool operator==(const Dice& one, const Dice& other) { return one.HasSides(other.SideA, other.SideB); }
};

// A place where a tile of a hand could be laid now.
struct DiceConnection {
    Dice Target;     // the board tile to lay it against
    int Score = -1;  // All Fives: what the open ends would count afterwards; −1 in the other variants
};

struct PlayerDice : Dice {
    std::string OwnerId;
    UpToFour<DiceConnection> Connections;  // one for each board tile that it fits
    bool CanBePlaced = false;              // its owner may lay it now

    static PlayerDice None() { return {}; }

    std::optional<DiceConnection> FirstConnection() const;
    std::unordered_map<Dice, int> ConnectionsDictionary() const;  // the score by target
};

struct BoardDice : Dice {
    UpToFour<Dice> ConnectedDices;  // the tiles laid against this one, the one it was laid against first
    bool IsSpinner = false;         // the one double of a board that takes four neighbours

    static BoardDice None() { return {}; }

    std::optional<Dice> FirstConnectedDice() const;
    bool IsSingle() const { return ConnectedDices.empty(); }
    int ConnectionsCount() const { return int(ConnectedDices.size()); }
    int MaxConnectionsCount() const { return IsSpinner ? 4 : 2; }
    bool HasEmptySlot() const { return ConnectionsCount() < MaxConnectionsCount(); }

    // The sides that are still open; a double without neighbours and the spinner name theirs twice.
    UpToFour<int> EmptySlots() const;
};

// Where a board tile is open, each side named once.
struct BoardDiceEmptySlots {
    Dice Target;
    UpToFour<int> EmptySlots;

    bool Takes(const Dice& dice) const;
};

}  // namespace Tavrinomek::Common

template <>
struct std::hash<Tavrinomek::Common::Dice> {
    size_t operator()(const Tavrinomek::Common::Dice& dice) const { return size_t(dice.SideA * 31 + dice.SideB); }
};
