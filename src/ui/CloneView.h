// Makes a view by the example of another one, which a scene file keeps out of sight for that.
#pragma once

#include "platform/scene/SceneObject.h"

namespace Tavrinomek::Common {

template <class ViewClass>
ViewClass& CloneView(const Handle<ViewClass>& example, SceneObject& parent) {
    SceneObject& object = example->Object().Clone(parent);
    object.SetActive(true);
    return *object.Find<ViewClass>();
}

}  // namespace Tavrinomek::Common
