// A player's score. It jumps and counts up to a higher one. Places that its digits don't need yet show faint zeros, up
// to the length of the largest score.
#pragma once

#include "platform/canvas/Label.h"
#include "ui/View.h"

namespace Tavrinomek::Common {

class GameScoreView : public View {
public:
    int CurrentScore() const { return _currentScore; }
    void SetScore(int score);
    void SetMaxScore(int maxScore);
    void SetPlaceholderColor(Color color);

private:
    void OnCreateView() override { ShowScore(0); }
    void ShowScore(int score);

    Handle<Label> _target;
    Color _placeholderColor;
    int _maxScore = 0;  // 0: no zeros
    int _currentScore = 0;
    int _shownScore = 0;
    RoutineHandle _counting;

    BOOST_DESCRIBE_CLASS(GameScoreView, (View), (), (), (_target, _placeholderColor, _maxScore))
};

}  // namespace Tavrinomek::Common
