#include "ui/HideableView.h"

#include "app/animation/TransitionAnimation.h"

namespace Tavrinomek::Common {

void HideableView::SetVisible(bool visible) {
    if (std::exchange(_visible, visible) == visible) return;
    AnimationsUtils::StartTransition(_enterAnimation, _exitAnimation, visible);
}

}  // namespace Tavrinomek::Common
