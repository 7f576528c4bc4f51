#include "ui/table/HandWeightView.h"

#include "ui/Flight.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(HandWeightView)

void HandWeightView::SetWeight(int weight) {
    _weight->SetText(std::to_string(weight));
    _weightPlaceholder->SetActive(weight >= 0);
    _dominoPlaceholder->SetActive(weight < 0);
}

Vector3 HandWeightView::PlaceBeside() const { return MiddleOf(Rect(), {Rect().Size().X, 0}); }

}  // namespace Tavrinomek::Common
