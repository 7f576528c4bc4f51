/*
 * Passes the end of a task on to the coroutines that wait for it. A settled task hands its waiters
 * to the frame loop to be resumed, an abandoned one hands them over to be freed. Waits for time
 * and frames share one list, and a step of the frame loop completes those that are due or
 * cancelled.
 */
#include "base/Task.h"

#include "base/Clock.h"
#include "base/FrameLoop.h"
#include "base/Log.h"
#include "base/Singletons.h"

namespace Engine {

namespace Detail {

void TaskStateBase::AddWaiter(std::coroutine_handle<> waiter) {
    if (_firstWaiter)
        _moreWaiters.push_back(waiter);
    else
        _firstWaiter = waiter;
}

void TaskStateBase::RemoveWaiter(std::coroutine_handle<> waiter) {
    if (_firstWaiter == waiter)
        _firstWaiter = nullptr;
    else
        std::erase(_moreWaiters, waiter);
}

void TaskStateBase::Fail(std::exception_ptr failure) {
    // Stored before the task settles, so that whoever sees it as failed also finds the failure.
    _failure = std::move(failure);
    Settle(Status::Failed);
    if (_forgotten) LogFailure(*_forgotten);
}

void TaskStateBase::LogFailure(std::source_location forgotten) {
    _forgotten = forgotten;
    // Without a failure only the place is kept, and Fail calls this again. Cancellation is not
    // logged.
    if (!_failure || IsCancellation(_failure)) return;
    const std::string_view file = forgotten.file_name();
    WriteLog(LogLevel::Error, fmt::format("task that {}:{} let go: {}", file.substr(file.rfind('/') + 1),
                                          forgotten.line(), Engine::Describe(_failure)));
}

void TaskStateBase::Settle(Status status) {
    _status = status;
    if (FreeCoroutine::IsDestroyingAll()) return;
    if (_firstWaiter) FrameLoop::Instance().Resume(std::exchange(_firstWaiter, nullptr));
    if (_moreWaiters.empty()) return;
    for (const auto waiter : std::exchange(_moreWaiters, {})) FrameLoop::Instance().Resume(waiter);
}

void TaskStateBase::Abandon() {
    if (FreeCoroutine::IsDestroyingAll()) return;
    // Later, since the source may be let go by one of the objects that the waiting coroutine keeps alive.
    if (_firstWaiter) FrameLoop::Instance().Free(std::exchange(_firstWaiter, nullptr));
    for (const auto waiter : std::exchange(_moreWaiters, {})) FrameLoop::Instance().Free(waiter);
}

bool IsCancellation(const std::exception_ptr& failure) {
    if (!failure) return false;
    try {
        std::rethrow_exception(failure);
    } catch (const OperationCancelled&) {
        return true;
    } catch (...) {
        return false;
    }
}

}  // namespace Detail

namespace {

// The waits for time and frames that are under way, looked through once a frame.
class Delays {
public:
    Delays() {
        FrameLoop::Instance().AddStep(FramePhase::Posted, [this] { CompleteDue(); });
    }

    Task<> Add(double seconds, CancellationToken token) {
        // Even a wait of 0 seconds lasts until the next frame: added in frame 10, it can end in
        // frame 11 at the earliest.
        const int64_t nextFrame = FrameLoop::Instance().FrameCount() + 1;
        _waits.push_back({Clock::Instance().RealSinceStart() + seconds, nextFrame, std::move(token), {}});
        return _waits.back().Source.GetTask();
    }

private:
    struct Wait {
        double Due;
        int64_t FirstFrame;
        CancellationToken Token;
        TaskCompletionSource<> Source;
    };

    void CompleteDue() {
        const double now = Clock::Instance().RealSinceStart() + 1e-9;
        // Completing a wait returns true, which also removes it from the list.
        std::erase_if(_waits, [&](const Wait& wait) {
            if (wait.Token.IsCancelled()) return wait.Source.TrySetCancelled();
            return wait.Due <= now && wait.FirstFrame <= FrameLoop::Instance().FrameCount() &&
                   wait.Source.TrySetResult();
        });
    }

    std::vector<Wait> _waits;
};

// The parameters are taken by value, because the coroutine needs them after its caller has
// returned.
Task<> Report(Task<> task, TaskCompletionSource<size_t> first, size_t position) {
    co_await task.Settled();
    first.TrySetResult(position);
}

}  // namespace

Task<> CompletedTask() { co_return; }

Task<> Delay(double seconds, CancellationToken token) {
    if (token.IsCancelled()) {
        TaskCompletionSource<> cancelled;
        cancelled.TrySetCancelled();
        return cancelled.GetTask();
    }
    if (seconds <= 0) return CompletedTask();
    return Singletons::Get<Delays>().Add(seconds, std::move(token));
}

// Goes past Delay, which for 0 seconds returns a task that has already ended.
Task<> NextFrame() { return Singletons::Get<Delays>().Add(0, {}); }

Task<> WhenAll(std::vector<Task<>> tasks) {
    // Waits for all before looking at any result, so no task is still running when a failure is
    // thrown. The first failure is the first in the list, not in time.
    for (const auto& task : tasks) co_await task.Settled();
    for (const auto& task : tasks) task.Result();
}

Task<size_t> WhenAny(std::vector<Task<>> tasks) {
    TaskCompletionSource<size_t> first;
    // Report runs at once for a task that has ended, so among several of those the lowest position
    // wins.
    for (size_t i = 0; i < tasks.size(); ++i) Report(tasks[i], first, i).Forget();
    return first.GetTask();
}

}  // namespace Engine
