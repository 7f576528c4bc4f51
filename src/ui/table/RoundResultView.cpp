#include "ui/table/RoundResultView.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(RoundResultView)
ENGINE_COMPONENT(DetailedRoundResultView)

void RoundResultView::RoundValuesCollection::SetValues(int onHand, int roundScore, int totalScore) const {
    OnHand->SetText(std::to_string(onHand));
    RoundScore->SetText((roundScore > 0 ? "+" : "") + std::to_string(roundScore));
    TotalScore->SetText(std::to_string(totalScore));
}

}  // namespace Tavrinomek::Common
