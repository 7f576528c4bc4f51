// Figures with their names: the statistics of a player and of a game that has ended.
#pragma once

#include <optional>

#include "platform/canvas/Label.h"
#include "presentation/models/GameStatisticsViewModel.h"
#include "ui/View.h"

namespace Tavrinomek::Common {

class GameStatisticItemView : public View {
public:
    void SetKeyAndValue(const std::string& key, const std::string& value) {
        _keyTextView->SetText(key);
        _valueTextView->SetText(value);
    }

private:
    Handle<Label> _keyTextView;
    Handle<Label> _valueTextView;

    BOOST_DESCRIBE_CLASS(GameStatisticItemView, (View), (), (), (_keyTextView, _valueTextView))
};

// All figures of one game, or of all games together.
class GameStatisticsSectionView : public View {
public:
    void SetModel(const std::optional<GameStatisticsViewModel>& statistics);  // hides itself without one

private:
    Handle<Label> _header;
    std::vector<Handle<GameStatisticItemView>> _valuesViews;

    BOOST_DESCRIBE_CLASS(GameStatisticsSectionView, (View), (), (), (_header, _valuesViews))
};

// The three figures that matter most: games played, won and lost.
class PlayerStatisticsOverviewView : public View {
public:
    void SetModel(const std::optional<GameStatisticsViewModel>& statistics);  // hides itself without one

private:
    std::vector<Handle<GameStatisticItemView>> _sections;

    BOOST_DESCRIBE_CLASS(PlayerStatisticsOverviewView, (View), (), (), (_sections))
};

}  // namespace Tavrinomek::Common
