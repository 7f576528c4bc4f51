// What a round has brought to both players, in three figures each.
#pragma once

#include "platform/canvas/Label.h"
#include "ui/View.h"

namespace Tavrinomek::Common {

class RoundResultView : public View {
public:
    struct RoundValuesCollection {
        void SetValues(int onHand, int roundScore, int totalScore) const;

        Handle<Label> OnHand;
        Handle<Label> RoundScore;
        Handle<Label> TotalScore;
        BOOST_DESCRIBE_CLASS(RoundValuesCollection, (), (OnHand, RoundScore, TotalScore), (), ())
    };

    const RoundValuesCollection& LeftPlayer() const { return _leftPlayer; }
    const RoundValuesCollection& RightPlayer() const { return _rightPlayer; }

private:
    RoundValuesCollection _leftPlayer;
    RoundValuesCollection _rightPlayer;

    BOOST_DESCRIBE_CLASS(RoundResultView, (View), (), (), (_leftPlayer, _rightPlayer))
};

class DetailedRoundResultView : public RoundResultView {
public:
    void SetTitle(const std::string& title) { _title->SetText(title); }

private:
    Handle<Label> _title;

    BOOST_DESCRIBE_CLASS(DetailedRoundResultView, (RoundResultView), (), (), (_title))
};

}  // namespace Tavrinomek::Common
