#include "presentation/models/TableViewModels.h"

#include <tuple>

namespace Tavrinomek::Common {

namespace {

auto Look(const BoardDiceViewModel& dice) {
    return std::tuple(dice.IsScoringHintVisible, dice.PlayerHasConfirmedDice, dice.Score, dice.SelectionState,
                      dice.IsConnectable, dice.NextDice.SideA, dice.NextDice.SideB, dice.HasEmptySlot,
                      dice.IsSpinnerVisible, dice.IsPinVisible);
}

auto Look(const PlayerDiceViewModel& dice) {
    return std::tuple(dice.CanBePlacedOnBoard, dice.IsInteractable, dice.IsVisible, dice.IsLocked, dice.SelectionState);
}

auto Look(const BoneyardDiceViewModel& dice) {
    return std::tuple(dice.Dice.SideA, dice.Dice.SideB, dice.IsLocked, dice.SelectionState);
}

}  // namespace

bool BoardDiceViewModel::IsViewStateEquals(const BoardDiceViewModel& other) const { return Look(*this) == Look(other); }
bool PlayerDiceViewModel::IsViewStateEquals(const PlayerDiceViewModel& other) const {
    return Look(*this) == Look(other);
}
bool BoneyardDiceViewModel::IsViewStateEquals(const BoneyardDiceViewModel& other) const {
    return Look(*this) == Look(other);
}

}  // namespace Tavrinomek::Common
