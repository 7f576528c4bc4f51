/*
 * Ends a transition and lets a routine wait for that end without itself keeping the operation
 * open.
 */
#include "app/scenes/SceneTransition.h"

#include "base/Guard.h"

namespace Tavrinomek::Core {

TransitionOperation TransitionOperation::Completed() {
    TransitionOperation operation;
    operation.Complete();
    return operation;
}

TransitionOperation::operator Wait() && {
    _completion.reset();
    return Wait::Until([ended = _ended] { return ended.IsCompleted(); });
}

void TransitionOperation::Completion::Complete() {
    // Only the first call tells the listeners.
    if (Ended.TrySetResult()) Guarded("end of a transition", [this] { Listeners.Accept(); });
}

}  // namespace Tavrinomek::Core
