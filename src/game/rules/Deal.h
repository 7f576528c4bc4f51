// How a round begins: the tiles are dealt by one player's device and set up alike on all, and the rules say who opens.
#pragma once

#include "game/rules/GameState.h"

namespace Tavrinomek::Common {

constexpr int DefaultDicesCount = 7;  // of a dealt hand

struct InitialRoundData {
    std::vector<Dice> Boneyard;
    std::vector<PlayerHand> PlayersDices;
};

// The 28 tiles, the highest first.
std::vector<Dice> BuildFullSet();

// Deals a round of that number. In the first one every hand gets a double, later in All Fives only the opener's.
// Beyond that no hand gets more than `maxDoubles`.
InitialRoundData DealRound(const GameState& game, const std::vector<std::string>& playersIds, int round,
                           int maxDoubles);

// Throws std::invalid_argument unless every player has one hand with tiles and no tile is there twice.
void CheckDeal(const std::vector<std::string>& playersIds, const InitialRoundData& deal);

// Puts the dealt tiles on the table and starts the next round.
void SetUpRound(GameState& game, const InitialRoundData& deal);

int FindNextRound(const GameState& game);

// Who opens the next round.
std::string FindActivePlayerId(const GameState& game);

// Whose turn follows; the first seat after somebody who isn't in the game.
std::string FindNextPlayerId(const GameState& game, const std::string& playerId);

}  // namespace Tavrinomek::Common
