// What is played in a private lobby, and up to which score: the choices of its host.
#pragma once

#include <string>

#include "presentation/models/DominoesGameViewModel.h"

namespace Tavrinomek::Common {

struct LobbySettingsDialogViewModel {
    DominoesGameId SelectedGameModeId = DominoesGameId::None;
    int SelectedWinScore = 0;
};

struct LobbyWinScoreViewModel : Nullable {
    int Value = 0;
    std::string Name;

    static LobbyWinScoreViewModel None() { return MakeNone<LobbyWinScoreViewModel>(); }
};

struct SelectableDominoesGameViewModel {
    DominoesGameViewModel DominoesGame;
    bool IsSelected = false;
};

struct SelectableLobbyWinScoreViewModel {
    LobbyWinScoreViewModel WinScore;
    bool IsSelected = false;
};

struct LobbySettingsDialogResult {
    DominoesGameViewModel SelectedGame = DominoesGameViewModel::None();
    LobbyWinScoreViewModel SelectedWinScore = LobbyWinScoreViewModel::None();

    bool IsNone() const { return SelectedGame.IsNone() || SelectedWinScore.IsNone(); }
};

}  // namespace Tavrinomek::Common
