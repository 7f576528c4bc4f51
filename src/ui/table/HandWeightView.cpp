#include "ui/table/HandWeightView.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(HandWeightView)

void HandWeightView::SetWeight(int weight) {
    _weight->SetText(std::to_string(weight));
    _weightPlaceholder->SetActive(weight >= 0);
    _dominoPlaceholder->SetActive(weight < 0);
}

}  // namespace Tavrinomek::Common
