// Runs the routines of animations and views: at a step a frame, also while their object is hidden, and until their
// owner is destroyed.
#pragma once

#include "platform/scene/Component.h"

namespace Tavrinomek::Core {

class AnimationsCouroutineHandler {
public:
    static RoutineHandle StartAnimationCoroutine(Component& owner, Routine routine);
};

}  // namespace Tavrinomek::Core
