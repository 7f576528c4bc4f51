#include "app/scenes/SceneTransition.h"

#include "platform/base/Guard.h"

namespace Tavrinomek::Core {

TransitionOperation TransitionOperation::Completed() {
    TransitionOperation operation;
    operation.Complete();
    return operation;
}

TransitionOperation::operator Engine::Wait() && {
    _completion.reset();
    return Engine::Wait::Until([ended = _ended] { return ended.IsCompleted(); });
}

void TransitionOperation::Completion::Complete() {
    if (Ended.TrySetResult()) Engine::Guarded("end of a transition", [this] { Listeners.Accept(); });
}

}  // namespace Tavrinomek::Core
