#include "ui/views/DicePinView.h"

#include "core/text/Localization.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(DicePinView)

// While it leaves, it keeps its last sign.
void DicePinView::SetState(PinState state) {
    const bool isShown = state != PinState::None;
    _selfButton->SetInteractable(isShown);
    SetVisible(isShown);
    if (!isShown) return;
    _selected->SetActive(state == PinState::Selected);
    _question->SetActive(state == PinState::Question);
    _rejected->SetActive(state == PinState::Rejected);
}

void DicePinView::SetScore(int score) {
    _scoreText->SetText("+" + ToReadableNumber(score));
    const bool isNew = std::exchange(_lastScore, score) != score;
    if (isNew && _onScoreChangedAnimation) _onScoreChangedAnimation->Play();
}

}  // namespace Tavrinomek::Common
