#include "ui/table/HandWeightView.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(HandWeightView)

void HandWeightView::SetWeight(int weight) {
    _weight->SetText(std::to_string(weight));
    _weightPlaceholder->SetActive(weight >= 0);
    _dominoPlaceholder->SetActive(weight < 0);
}

Vector3 HandWeightView::PlaceBeside() const {
    const Engine::Rect area = Rect().LocalRect();
    return Rect().ToCanvas().Apply(area.Center() + Vector2(area.Width, 0)) / UIRect::PixelsPerUnit;
}

}  // namespace Tavrinomek::Common
