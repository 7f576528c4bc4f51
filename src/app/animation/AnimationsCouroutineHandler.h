// Runs the routines of animations and views: at a step a frame, also while their object is hidden, and until their
// owner is destroyed.
#pragma once

#include "platform/scene/Component.h"

namespace Tavrinomek::Core {

class AnimationsCouroutineHandler {
public:
    static Engine::RoutineHandle StartAnimationCoroutine(Engine::Component& owner, Engine::Routine routine);
};

}  // namespace Tavrinomek::Core
