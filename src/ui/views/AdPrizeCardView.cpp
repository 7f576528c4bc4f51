#include "ui/views/AdPrizeCardView.h"

#include "base/Clock.h"
#include "platform/scene/Fields.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(AdPrizeCardView)

void AdPrizeCardView::OnCreateView() {
    AbstractButton::OnCreateView();
    _home = Rect().AnchoredPosition();
}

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
    constexpr float selectedSize = 1.05f;  // clear of its neighbours
    for (const auto& part : _highlighting) part->SetActive(isSelected);
    if (isSelected) Object().SetAsLastSibling();
    Glide({.Place = _home, .Size = isSelected ? selectedSize : 1}, 0.3f);
}

void AdPrizeCardView::GlideTo(const UIRect& place) {
    Glide({place.AnchoredPosition(), place.LocalRotation().Z, place.LocalScale().X}, 0.35f);
}

void AdPrizeCardView::Glide(const Pose& end, float seconds) {
    const Pose start{Rect().AnchoredPosition(), Rect().LocalRotation().Z, Rect().LocalScale().X};
    _motion.Stop();
    _motion = StartContinuesAction(seconds, 0, [=, this](float progress) {
        const float gone = 1 - (1 - progress) * (1 - progress);
        const float size = Lerp(start.Size, end.Size, gone);
        Rect().SetAnchoredPosition(Lerp(start.Place, end.Place, gone));
        Rect().SetLocalRotation({0, 0, Lerp(start.Turn, end.Turn, gone)});
        Rect().SetLocalScale({size, size, 1});
    });
}

}  // namespace Tavrinomek::Common
