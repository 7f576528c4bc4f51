#include "platform/canvas/Canvas.h"

#include "platform/scene/Fields.h"
#include "platform/scene/SceneChanges.h"

namespace Engine {

ENGINE_COMPONENT(Canvas)
ENGINE_COMPONENT(CanvasGroup)
ENGINE_COMPONENT(Mask)

void Canvas::SetSortingOrder(int order) {
    _sortingOrder = order;
    SceneChanges::Instance().HasNewTree = true;
}

void Canvas::SetHasOwnOrder(bool hasOwnOrder) {
    _hasOwnOrder = hasOwnOrder;
    SceneChanges::Instance().HasNewTree = true;
}

void CanvasGroup::SetOpacity(float opacity) {
    if (opacity == _opacity) return;
    _opacity = opacity;
    SceneChanges::Instance().HasNewLook = true;
}

}  // namespace Engine
