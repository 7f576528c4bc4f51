#include "core/async/MainThreadDispatcher.h"

#include "base/FrameLoop.h"
#include "base/Guard.h"

namespace Tavrinomek::Core {

void MainThreadDispatcher::Post(std::function<void()> action) {
    if (!action) return;
    auto& loop = FrameLoop::Instance();
    if (loop.IsMainThread())
        Guarded("MainThreadDispatcher", action);
    else
        loop.Post(std::move(action));
}

}  // namespace Tavrinomek::Core
