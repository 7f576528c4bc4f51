// For tests that wait for something real, such as an answer over loopback. Frames run until it is there; no time passes
// in them.
#pragma once

#include <ctime>
#include <stdexcept>
#include <thread>

#include "base/FrameLoop.h"
#include "base/Task.h"

namespace Engine {

// That this program has worked. A machine that is busy with something else doesn't make it more.
inline double SecondsOfWork() {
    timespec time{};
    clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

// Whether the condition came to hold; gives up after twenty seconds of work.
template <class Condition>
bool RunUntil(Condition&& condition) {
    const double end = SecondsOfWork() + 20;
    while (!condition()) {
        if (SecondsOfWork() > end) return false;
        FrameLoop::Instance().RunFrame(0);
        std::this_thread::yield();
    }
    return true;
}

// For what comes with time: a frame takes a fiftieth of a second, and it gives up after a minute of them.
template <class Condition>
bool PassTimeUntil(Condition&& condition) {
    constexpr double frame = 0.02;
    for (double passed = 0; passed < 60; passed += frame) {
        if (condition()) return true;
        FrameLoop::Instance().RunFrame(frame);
    }
    return false;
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
