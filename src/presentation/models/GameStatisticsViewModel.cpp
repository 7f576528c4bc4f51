#include "presentation/models/GameStatisticsViewModel.h"

#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "game/DominoesVariants.h"

namespace Tavrinomek::Common {

StatisticsVariant StatisticsVariantMapper::Map(GameStatisticsType type) {
    switch (type) {
        case GameStatisticsType::AllFives: return StatisticsVariant::AllFives;
        case GameStatisticsType::Draw: return StatisticsVariant::Draw;
        case GameStatisticsType::Block: return StatisticsVariant::Block;
        default: return StatisticsVariant::Overview;
    }
}

std::string GameStatisticsHeaderMapper::Map(GameStatisticsType type) {
    if (type == GameStatisticsType::Overall) return ToText(StringId::App_Header_Overview);
    if (type == GameStatisticsType::None) return ToText(StringId::None);
    return ToText(FindVariant(&DominoesVariant::Statistics, type).ShortName);
}

GameStatisticsViewModel GameStatisticsViewModelMapper::Map(const GameStatistics& statistics) {
    return {.Variant = StatisticsVariantMapper::Map(statistics.StatisticsType),
            .Header = GameStatisticsHeaderMapper::Map(statistics.StatisticsType),
            .GamesPlayed = statistics.GamesPlayed,
            .GamesWon = statistics.GamesWon,
            .GamesLost = statistics.GamesLost,
            .RoundsPlayed = statistics.RoundsPlayed,
            .RoundsWon = statistics.RoundsWon,
            .RoundsLost = statistics.RoundsLost,
            .TotalScore = statistics.TotalScore,
            .TimeInGame = BeautifulTimeSpan(statistics.TimeInGame)};
}

}  // namespace Tavrinomek::Common
