#include "platform/canvas/Canvas.h"

#include "platform/scene/Fields.h"
#include "platform/scene/SceneChanges.h"

namespace Engine {

ENGINE_COMPONENT(Canvas)
ENGINE_COMPONENT(CanvasGroup)
ENGINE_COMPONENT(Mask)
ENGINE_COMPONENT(ScrolledContent)

void Canvas::SetSortingOrder(int order) {
    _sortingOrder = order;
    SceneChanges::Instance().HasNewTree = true;
}

void Canvas::SetHasOwnOrder(bool hasOwnOrder) {
    _hasOwnOrder = hasOwnOrder;
    SceneChanges::Instance().HasNewTree = true;
}

void Canvas::SetIgnoresMasks(bool ignoresMasks) {
    _ignoresMasks = ignoresMasks;
    SceneChanges::Instance().HasNewTree = true;
}

void CanvasGroup::SetOpacity(float opacity) {
    if (opacity == _opacity) return;
    _opacity = opacity;
    SceneChanges::Instance().HasNewLook = true;
}

void Mask::SetCorners(Corners corners) {
    _corners = corners;
    SceneChanges::Instance().HasNewLook = true;
}

void Mask::SetFade(Margins fade) {
    _fade = fade;
    SceneChanges::Instance().HasNewLook = true;
}

void Mask::SetHidden(Margins hidden) {
    const Margins before = FadedEnds();
    _hidden = hidden;
    if (FadedEnds() != before) SceneChanges::Instance().HasNewLook = true;
}

Margins Mask::FadedEnds() const {
    return {std::min(_fade.Left, _hidden.Left), std::min(_fade.Top, _hidden.Top), std::min(_fade.Right, _hidden.Right),
            std::min(_fade.Bottom, _hidden.Bottom)};
}

}  // namespace Engine
