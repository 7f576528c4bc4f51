// For tests that wait for something real, such as an answer over loopback. Frames run until it is there; no time passes
// in them.
#pragma once

#include <chrono>
#include <stdexcept>
#include <thread>

#include "base/FrameLoop.h"
#include "base/Task.h"

namespace Engine {

// Whether the condition came to hold; gives up after twenty seconds on the wall.
template <class Condition>
bool RunUntil(Condition&& condition) {
    const auto deadline = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    while (!condition()) {
        if (std::chrono::steady_clock::now() > deadline) return false;
        FrameLoop::Instance().RunFrame(0);
        std::this_thread::yield();
    }
    return true;
}

// The task once it has ended, with a result or a failure.
template <class T>
const Task<T>& Complete(const Task<T>& task) {
    if (!RunUntil([&] { return task.IsCompleted(); })) throw std::runtime_error("the task doesn't end");
    return task;
}

template <class T>
T Await(const Task<T>& task) {
    return Complete(task).Result();
}

}  // namespace Engine
