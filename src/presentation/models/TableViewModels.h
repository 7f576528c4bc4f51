// The tiles as the table shows them: on the board, in the hands and in the boneyard.
//
// A tile keeps its place on the table as long as it is the same one (==); it is only drawn anew when it looks different
// (IsViewStateEquals).
#pragma once

#include <string>
#include <vector>

#include "game/rules/Dice.h"

namespace Tavrinomek::Common {

// Of a tile in a hand or in the boneyard.
enum class DiceSelectionState { None = 0, Selected = 1, Confirmed = 2 };

// Of a board tile, against which the player could lay the tile that they have picked.
enum class BoardDiceSelectionState {
    None = 0,
    Rejected = 1,  // they have chosen another place
    Question = 2,  // they may choose this one
    Selected = 3   // they have chosen it
};

struct BoardDiceViewModel {
    BoardDice Dice;
    bool IsScoringHintVisible = false;
    bool IsPinVisible = false;
    bool IsSpinnerVisible = false;  // the spinner is highlighted
    bool HasEmptySlot = false;
    int Score = 0;               // that the picked tile would make here
    bool IsConnectable = false;  // the picked tile fits here
    Common::Dice NextDice;       // the picked tile, or else one of the hand, that could be laid here now
    bool PlayerHasConfirmedDice = false;
    BoardDiceSelectionState SelectionState = BoardDiceSelectionState::None;

    bool IsViewStateEquals(const BoardDiceViewModel& other) const;
    friend bool operator==(const BoardDiceViewModel& a, const BoardDiceViewModel& b) { return a.Dice == b.Dice; }
};

struct PlayerDiceViewModel {
    PlayerDice Dice;
    bool CanBePlacedOnBoard = false;
    bool IsVisible = false;       // face up
    bool IsLocked = false;        // shown as one that can't be played now
    bool IsInteractable = false;  // the player may pick and drag it
    DiceSelectionState SelectionState = DiceSelectionState::None;

    bool IsViewStateEquals(const PlayerDiceViewModel& other) const;
    friend bool operator==(const PlayerDiceViewModel& a, const PlayerDiceViewModel& b) { return a.Dice == b.Dice; }
};

struct PlayerHandViewModel {
    std::string OwnerId;
    std::vector<PlayerDiceViewModel> PlayerDices;
};

// A slot of the boneyard; it may be empty.
struct BoneyardDiceViewModel {
    int Id = 0;  // its place in the boneyard
    Common::Dice Dice;
    DiceSelectionState SelectionState = DiceSelectionState::None;
    bool IsLocked = false;  // the player may not draw now

    bool IsEmpty() const { return Dice.IsNone(); }
    bool IsViewStateEquals(const BoneyardDiceViewModel& other) const;
    friend bool operator==(const BoneyardDiceViewModel& a, const BoneyardDiceViewModel& b) { return a.Id == b.Id; }
};

struct BoneyardViewModel {
    bool IsAvailable = false;
    std::vector<BoneyardDiceViewModel> BoneyardDices;
};

}  // namespace Tavrinomek::Common
