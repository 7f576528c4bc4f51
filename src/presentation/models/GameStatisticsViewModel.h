// One section of somebody's statistics: all games, or those of one variant.
#pragma once

#include <string>

#include "core/time/BeautifulTimeSpan.h"
#include "game/records/GameStatistics.h"

namespace Tavrinomek::Common {

enum class StatisticsVariant { Overview = 0, AllFives = 1, Block = 2, Draw = 3 };

struct GameStatisticsViewModel {
    StatisticsVariant Variant = StatisticsVariant::Overview;
    std::string Header;
    int GamesPlayed = 0;
    int GamesWon = 0;
    int GamesLost = 0;
    int RoundsPlayed = 0;
    int RoundsWon = 0;
    int RoundsLost = 0;
    int TotalScore = 0;
    BeautifulTimeSpan TimeInGame;
};

struct StatisticsVariantMapper {
    static StatisticsVariant Map(GameStatisticsType type);
};
struct GameStatisticsHeaderMapper {
    static std::string Map(GameStatisticsType type);
};
struct GameStatisticsViewModelMapper {
    static GameStatisticsViewModel Map(const GameStatistics& statistics);
};

}  // namespace Tavrinomek::Common
