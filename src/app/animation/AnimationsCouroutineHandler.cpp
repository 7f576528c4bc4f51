#include "app/animation/AnimationsCouroutineHandler.h"

namespace Tavrinomek::Core {

RoutineHandle AnimationsCouroutineHandler::StartAnimationCoroutine(Component& owner, Routine routine) {
    return StartRoutine(
        std::move(routine), [owner = Handle(owner)] { return bool(owner); }, RoutinePace::OneStepAFrame);
}

}  // namespace Tavrinomek::Core
