#include "core/async/MainThreadDispatcher.h"

#include "base/FrameLoop.h"
#include "base/Guard.h"

namespace Tavrinomek::Core {

void MainThreadDispatcher::Post(std::function<void()> action) {
    if (!action) return;
    auto guarded = [action = std::move(action)] { Guarded("MainThreadDispatcher", action); };
    auto& loop = FrameLoop::Instance();
    if (loop.IsMainThread())
        guarded();
    else
        loop.Post(std::move(guarded));
}

}  // namespace Tavrinomek::Core
