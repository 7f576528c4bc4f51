// What the one who has opened a private room can choose: the game, and the score that wins it.
#pragma once

#include "presentation/models/DominoesGameViewModel.h"

namespace Tavrinomek::Common {

struct SelectableDominoesGameViewModel {
    DominoesGameViewModel DominoesGame;
    bool IsSelected = false;
};

struct LobbyWinScoreViewModel : Nullable {
    int Value = 0;
    std::string Name;

    static LobbyWinScoreViewModel None() { return MakeNone<LobbyWinScoreViewModel>(); }
};

struct SelectableLobbyWinScoreViewModel {
    LobbyWinScoreViewModel WinScore;
    bool IsSelected = false;
};

}  // namespace Tavrinomek::Common
