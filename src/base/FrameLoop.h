// The heartbeat of the game: one frame after another, each in the same phases. One thread runs it, and with it the
// whole game; other threads hand their work over with Post.
#pragma once

#include <coroutine>
#include <cstdint>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

namespace Engine {

enum class FramePhase {
    Input,       // window events, keys, pointer
    Posted,      // posted actions, delays, HTTP and sockets, then all tasks that may go on
    FirstFrame,  // first-frame hooks of new components
    Update,
    Routines,  // routines that are due
    AfterUpdate,
    Layout,  // sizes that follow from content, then those who follow the sizes
    Draw,
    EndOfFrame,  // routines that wait for the end of the frame
    Present,     // shows the picture and waits for the next frame's time
    Count
};

class FrameLoop {
public:
    static FrameLoop& Instance();

    FrameLoop();
    ~FrameLoop();

    // Runs one frame, as if so many seconds had passed since the last one.
    void RunFrame(double realSeconds);

    // Runs frames of a sixtieth of a second until so much time has passed. For tests.
    void RunFor(double realSeconds);

    int64_t FrameCount() const { return _frameCount; }
    FramePhase CurrentPhase() const { return _phase; }

    // Calls `step` in that phase of every frame, in the order of adding.
    void AddStep(FramePhase phase, std::function<void()> step);

    // Runs the action in the next frame. From any thread, first in, first out.
    void Post(std::function<void()> action);

    bool IsMainThread() const { return std::this_thread::get_id() == _mainThread; }

    // Lets a waiting coroutine go on in the next phase for posted work, which may be the current one.
    void Resume(std::coroutine_handle<> coroutine);

    // Frees a waiting coroutine that nothing can wake any more, in the next phase for posted work.
    void Free(std::coroutine_handle<> coroutine);

private:
    void RunPosted();
    void ResumeCoroutines();

    std::deque<std::function<void()>> _steps[int(FramePhase::Count)];  // stays in place when one is added
    std::thread::id _mainThread;
    int64_t _frameCount = 0;
    FramePhase _phase = FramePhase::Input;
    std::vector<std::coroutine_handle<>> _resumable;
    std::vector<std::coroutine_handle<>> _unreachable;

    std::mutex _postedLock;
    std::vector<std::function<void()>> _posted;
};

}  // namespace Engine
