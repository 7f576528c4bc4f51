// What a finished round has brought to both players, as the dialogs after a round and after a game show it.
#pragma once

#include <string>

#include "base/DateTime.h"
#include "presentation/models/PlayerViewModels.h"

namespace Tavrinomek::Common {

struct PlayerRoundResultViewModel {
    DominoesPlayerViewModel Player;
    int TotalScore = 0;  // after the round
    int RoundScore = 0;
    int HandScore = 0;  // the pips left in the hand
};

struct RoundResultViewModel {
    PlayerRoundResultViewModel MainPlayer;
    PlayerRoundResultViewModel OpponentPlayer;
    std::string Title;
    std::string WinCondition;
    TimeSpan WaitTimerDuration;  // after which the dialog closes by itself
};

}  // namespace Tavrinomek::Common
