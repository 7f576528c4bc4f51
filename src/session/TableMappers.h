// Turns what the table holds into what it shows: which tiles can be touched, where the picked one could go, and how it
// is marked there.
#pragma once

#include "presentation/models/TableViewModels.h"
#include "session/LocalGameModel.h"

namespace Tavrinomek::Common {

struct BoardDiceViewModelMapper {
    static std::vector<BoardDiceViewModel> Map(const LocalGameModel& table);
};

struct BoneyardViewModelMapper {
    static BoneyardViewModel Map(const LocalGameModel& table);
};

// Both throw std::out_of_range for somebody who has no hand.
struct PlayerHandViewModelMapper {
    static PlayerHandViewModel Map(const LocalGameModel& table, const std::string& playerId);
    static PlayerHandViewModel MapResult(const LocalGameModel& table, const std::string& playerId);  // all face up
};

// The short name of a variant; empty for no variant.
struct DominoesGameNameMapper {
    static std::string Map(GameId game);
};

}  // namespace Tavrinomek::Common
