// How much a player has played and won.
#pragma once

#include "base/DateTime.h"

namespace Tavrinomek::Common {

enum class GameStatisticsType { None = 0, Overall = 1, AllFives = 2, Draw = 3, Block = 4 };

struct GameStatistics {
    GameStatisticsType StatisticsType = GameStatisticsType::None;
    int GamesPlayed = 0;
    int GamesWon = 0;
    int GamesLost = 0;
    int RoundsPlayed = 0;
    int RoundsWon = 0;
    int RoundsLost = 0;
    int TotalScore = 0;
    TimeSpan TimeInGame;
};

}  // namespace Tavrinomek::Common
