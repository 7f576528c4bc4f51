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

// It is lifted, gathers speed, and lands with a knock. The sides change while nothing but the edge is seen.
Routine AdPrizeCardView::TurnOver(bool isFaceUp) {
    constexpr float lift = 0.14f;
    UIRect& card = _cardContent->Rect();
    for (float time = 0; time < SecondsToTurn;) {
        co_await Wait::Frame();
        time += Clock::Instance().DeltaTime();
        const float progress = Clamp01(time / SecondsToTurn);
        const float turned = progress * progress * (3 - 2 * progress);
        const bool isOverTheEdge = turned >= 0.5f;
        _cardFace->SetActive(isFaceUp == isOverTheEdge);
        _cardBack->SetActive(isFaceUp != isOverTheEdge);
        card.SetLocalRotation({0, 180 * (isOverTheEdge ? turned - 1 : turned), 0});
        const float size = 1 + lift * std::sin(progress * std::numbers::pi_v<float>);
        card.SetLocalScale({size, size, 1});
    }
    PlayAudio(AudioId::DiceSfx);
}

void AdPrizeCardView::SetSelected(bool isSelected) {
    constexpr float selectedSize = 1.13f;
    for (const auto& part : _highlighting) part->SetActive(isSelected);
    if (isSelected) Object().SetAsLastSibling();
    const Vector3 start = Rect().LocalScale();
    const Vector3 end = isSelected ? Vector3(selectedSize, selectedSize, 1) : Vector3(1, 1, 1);
    _growth.Stop();
    _growth = StartContinuesAction(0.3f, 0, [=, this](float progress) {
        Rect().SetLocalScale(Lerp(start, end, 1 - (1 - progress) * (1 - progress)));
    });
}

}  // namespace Tavrinomek::Common
