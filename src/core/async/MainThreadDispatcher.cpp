#include "core/async/MainThreadDispatcher.h"

#include "platform/base/FrameLoop.h"
#include "platform/base/Guard.h"

namespace Tavrinomek::Core {

void MainThreadDispatcher::Post(std::function<void()> action) {
    if (!action) return;
    auto guarded = [action = std::move(action)] { Engine::Guarded("MainThreadDispatcher", action); };
    auto& loop = Engine::FrameLoop::Instance();
    if (loop.IsMainThread())
        guarded();
    else
        loop.Post(std::move(guarded));
}

}  // namespace Tavrinomek::Core
