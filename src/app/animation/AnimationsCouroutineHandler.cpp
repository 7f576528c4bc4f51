#include "app/animation/AnimationsCouroutineHandler.h"

namespace Tavrinomek::Core {

Engine::RoutineHandle AnimationsCouroutineHandler::StartAnimationCoroutine(Engine::Component& owner,
                                                                           Engine::Routine routine) {
    return Engine::StartRoutine(
        std::move(routine), [owner = Engine::Handle(owner)] { return bool(owner); },
        Engine::RoutinePace::OneStepAFrame);
}

}  // namespace Tavrinomek::Core
