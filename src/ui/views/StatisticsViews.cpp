#include "ui/views/StatisticsViews.h"

#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "ui/views/TimerView.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(GameStatisticItemView)
ENGINE_COMPONENT(GameStatisticsSectionView)
ENGINE_COMPONENT(PlayerStatisticsOverviewView)

namespace {

struct Figure {
    StringId Name;
    std::string Value;
};

// What doesn't find a place is left out, and so are places without a figure.
void ShowFigures(const std::vector<Handle<GameStatisticItemView>>& places, const std::vector<Figure>& figures) {
    for (size_t i = 0; i < places.size(); ++i) {
        const bool hasFigure = i < figures.size();
        places[i]->Object().SetActive(hasFigure);
        if (hasFigure) places[i]->SetKeyAndValue(ToText(figures[i].Name), figures[i].Value);
    }
}

}  // namespace

void GameStatisticsSectionView::SetModel(const std::optional<GameStatisticsViewModel>& statistics) {
    Object().SetActive(statistics.has_value());
    if (!statistics) return;
    using enum StringId;
    std::vector<Figure> figures{{Game_Statistics_GamesPlayed, ToReadableNumber(statistics->GamesPlayed)},
                                {Game_Statistics_GamesWon, ToReadableNumber(statistics->GamesWon)},
                                {Game_Statistics_GamesLost, ToReadableNumber(statistics->GamesLost)},
                                {Game_Statistics_RoundsPlayed, ToReadableNumber(statistics->RoundsPlayed)},
                                {Game_Statistics_RoundsWon, ToReadableNumber(statistics->RoundsWon)},
                                {Game_Statistics_RoundsLost, ToReadableNumber(statistics->RoundsLost)},
                                {Game_Statistics_TotalScore, ToReadableNumber(statistics->TotalScore)}};
    if (statistics->TimeInGame.Duration() > TimeSpan())
        figures.push_back({Game_Statistics_TimeInGame, ToCountdownText(statistics->TimeInGame)});
    ShowFigures(_valuesViews, figures);
    _header->SetText(statistics->Header);
}

void PlayerStatisticsOverviewView::SetModel(const std::optional<GameStatisticsViewModel>& statistics) {
    Object().SetActive(statistics.has_value());
    if (!statistics) return;
    using enum StringId;
    ShowFigures(_sections, {{App_ProfileCard_Header_StatsGames, ToReadableNumber(statistics->GamesPlayed)},
                            {App_ProfileCard_Header_StatsWon, ToReadableNumber(statistics->GamesWon)},
                            {App_ProfileCard_Header_StatsLost, ToReadableNumber(statistics->GamesLost)}});
}

}  // namespace Tavrinomek::Common
