// The way from another thread back into the game.
#pragma once

#include <functional>

namespace Tavrinomek::Core {

class MainThreadDispatcher {
public:
    // Runs the action on the main thread: at once when called there, else in the next frame. What it throws is logged.
    static void Post(std::function<void()> action);
};

}  // namespace Tavrinomek::Core
