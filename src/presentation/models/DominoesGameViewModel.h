// A variant of the game as the screens show it and pass it on, until somebody plays it.
#pragma once

#include <string>
#include <vector>

#include "game/Nullable.h"
#include "game/records/DominoesGame.h"

namespace Tavrinomek::Common {

struct DominoesGameViewModel : Nullable {
    DominoesGameId Id = DominoesGameId::None;
    std::string Name;
    std::string ShortName;
    std::string Description;
    bool LoadSavedGame = false;
    int Cost = 0;
    Common::GameMode GameMode = Common::GameMode::None;

    static DominoesGameViewModel None() { return MakeNone<DominoesGameViewModel>(); }
};

struct DominoesGameViewModelMapper {
    static DominoesGameViewModel Map(const DominoesGame& dominoesGame, GameMode gameMode = GameMode::Online);
    static std::vector<DominoesGameViewModel> Map(const std::vector<DominoesGame>& dominoesGames);
};

}  // namespace Tavrinomek::Common
