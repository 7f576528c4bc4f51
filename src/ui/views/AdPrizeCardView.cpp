#include "ui/views/AdPrizeCardView.h"

#include "base/Clock.h"
#include "platform/scene/Fields.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(AdPrizeCardView)

void AdPrizeCardView::SetFaceUp(bool isFaceUp) {
    if (std::exchange(_isFaceUp, isFaceUp) == isFaceUp) return;
    _flip.Stop();
    _flip = StartRoutine(TurnOver(isFaceUp));
}

// The sides change while nothing but the edge is seen.
Routine AdPrizeCardView::TurnOver(bool isFaceUp) {
    co_await Rotate(0, 90);
    _cardFace->SetActive(isFaceUp);
    _cardBack->SetActive(!isFaceUp);
    co_await Rotate(-90, 0);
}

Routine AdPrizeCardView::Rotate(float from, float to) {
    constexpr float duration = 0.14f;
    for (float time = 0; time < duration;) {
        co_await Wait::Frame();
        time += Clock::Instance().DeltaTime();
        _cardContent->Rect().SetLocalRotation({0, Lerp(from, to, Clamp01(time / duration)), 0});
    }
}

void AdPrizeCardView::SetSelected(bool isSelected) {
    constexpr float selectedSize = 1.13f;
    _highlighting->SetActive(isSelected);
    if (isSelected) Object().SetAsLastSibling();
    const Vector3 start = Rect().LocalScale();
    const Vector3 end = isSelected ? Vector3(selectedSize, selectedSize, 1) : Vector3(1, 1, 1);
    _growth.Stop();
    _growth = StartContinuesAction(0.3f, 0, [=, this](float progress) {
        Rect().SetLocalScale(Lerp(start, end, 1 - (1 - progress) * (1 - progress)));
    });
}

}  // namespace Tavrinomek::Common
