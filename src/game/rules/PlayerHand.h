// The tiles that a player holds.
#pragma once

#include "game/Nullable.h"
#include "game/rules/Dice.h"

namespace Tavrinomek::Common {

struct PlayerHand : Nullable {
    std::string OwnerId;
    std::vector<PlayerDice> Dices;
    bool IsFirstMove = false;   // this hand opens the first round
    bool IsActiveHand = false;  // its owner is to move

    PlayerHand() = default;
    explicit PlayerHand(std::string ownerId, const std::vector<Dice>& dices = {});
    static PlayerHand None() { return MakeNone<PlayerHand>(); }

    void AddDice(const Dice& dice);
    void AddDices(const std::vector<Dice>& dices);
    void RemoveDice(const Dice& dice);
    bool HasDice(const Dice& dice) const;

    // The highest double, or the first tile of a hand without doubles.
    std::optional<Dice> FindMaxDouble() const;
    // The tile with the lowest sum of sides, the first of equal ones.
    std::optional<Dice> FindMin() const;
    int SideSum() const;  // of all tiles
};

// The argument of the table's notice that a hand has changed.
struct PlayerHandChangedEventArgs {
    std::string PlayerId;
    bool IsMainPlayerHand = false;
};

}  // namespace Tavrinomek::Common
