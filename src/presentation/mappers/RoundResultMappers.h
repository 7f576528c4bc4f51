// Turns the rounds of a game into what the dialogs after a round and after a game show.
#pragma once

#include <vector>

#include "game/rules/GameState.h"
#include "presentation/models/RoundResultViewModel.h"

namespace Tavrinomek::Common {

struct PlayerRoundResultViewModelMapper {
    static PlayerRoundResultViewModel Map(const RoundResult& roundResult, const DominoesPlayer& player);
};

struct RoundResultViewModelMapper {
    // One for every finished round.
    static std::vector<RoundResultViewModel> Map(const GameState& game, const DominoesPlayer& mainPlayer,
                                                 const DominoesPlayer& opponentPlayer);

    static RoundResultViewModel MapLast(const GameState& game, const DominoesPlayer& mainPlayer,
                                        const DominoesPlayer& opponentPlayer);
};

}  // namespace Tavrinomek::Common
