/*
 * Runs the phases of each frame in order. The phase for posted work first runs the actions from
 * Post, then its steps, then the coroutines. Only the posted actions have a lock; Resume, Free and
 * AddStep change their lists without one and belong on the thread that runs the frames.
 */
#include "base/FrameLoop.h"

#include "base/Clock.h"
#include "base/Coroutine.h"
#include "base/Guard.h"
#include "base/Singletons.h"

namespace Engine {

FrameLoop& FrameLoop::Instance() { return Singletons::Get<FrameLoop>(); }

FrameLoop::FrameLoop() : _mainThread(std::this_thread::get_id()) {}

FrameLoop::~FrameLoop() {
    _resumable.clear();
    FreeCoroutine::DestroyAll();
}

void FrameLoop::RunFrame(double realSeconds) {
    // Comes first, so that every phase of the frame sees the same new time.
    Clock::Instance().Advance(realSeconds);
    ++_frameCount;
    for (int phase = 0; phase < int(FramePhase::Count); ++phase) {
        _phase = FramePhase(phase);
        if (_phase == FramePhase::Posted) RunPosted();
        // By index: a step may add another one.
        for (size_t i = 0; i < _steps[phase].size(); ++i) Guarded("frame", _steps[phase][i]);
        if (_phase == FramePhase::Posted) ResumeCoroutines();
    }
}

void FrameLoop::RunFor(double realSeconds) {
    constexpr double frame = 1.0 / 60;
    // A time of 0.04 s makes two full frames and one of about 0.0067 s. The small limit keeps a
    // rounding error from adding a frame of almost no length.
    for (double rest = realSeconds; rest > 1e-9; rest -= frame) RunFrame(std::min(rest, frame));
}

void FrameLoop::AddStep(FramePhase phase, std::function<void()> step) { _steps[int(phase)].push_back(std::move(step)); }

void FrameLoop::Post(std::function<void()> action) {
    const std::lock_guard guard(_postedLock);
    _posted.push_back(std::move(action));
}

void FrameLoop::Resume(std::coroutine_handle<> coroutine) { _resumable.push_back(coroutine); }

void FrameLoop::Free(std::coroutine_handle<> coroutine) { _unreachable.push_back(coroutine); }

void FrameLoop::RunPosted() {
    std::vector<std::function<void()>> actions;
    {
        const std::lock_guard guard(_postedLock);
        // Taken out under the lock but run without it, so an action may itself call Post; what it
        // posts waits for the next frame.
        actions.swap(_posted);
    }
    for (const auto& action : actions) Guarded("posted action", action);
}

void FrameLoop::ResumeCoroutines() {
    // A task that ends here lets others go on; they follow in the same phase, so that a chain of tasks takes one frame.
    while (!_resumable.empty()) {
        // A resumed coroutine may call Resume, and growing the list while walking it would break
        // the loop.
        const auto batch = std::exchange(_resumable, {});
        for (const auto coroutine : batch) coroutine.resume();
    }
    while (!_unreachable.empty()) {
        const auto batch = std::exchange(_unreachable, {});
        for (const auto coroutine : batch) coroutine.destroy();
    }
}

}  // namespace Engine
