/*
 * Checks waiting with a time limit or a token, reading a result without waiting, and handing work
 * to the main thread. The tests settle the tasks themselves and run frames by hand, since whatever
 * waits for a task goes on only when a frame runs.
 */
#include "core/async/Async.h"

#include <thread>

#include <gtest/gtest.h>

#include "base/FrameLoop.h"
#include "base/Log.h"
#include "core/async/MainThreadDispatcher.h"

namespace Tavrinomek::Core {
namespace {

const auto Failure = std::make_exception_ptr(std::runtime_error("failed"));

TEST(Async, ATimeoutEndsWithTheTaskOrTheTime) {
    const TaskCompletionSource<int> endless, failing;
    const auto byTime = Timeout(endless.GetTask(), TimeSpan::FromSeconds(1));
    const auto byFailure = Timeout(failing.GetTask(), TimeSpan::FromSeconds(1));
    failing.TrySetException(Failure);
    FrameLoop::Instance().RunFor(0.5);
    // A timeout only tells that the waiting is over, so a task that failed also ends it
    // successfully.
    EXPECT_TRUE(byFailure.IsCompletedSuccessfully());
    EXPECT_FALSE(byTime.IsCompleted());
    // 0.5 and 0.6 seconds make 1.1, just past the limit of one second. The task itself stays open.
    FrameLoop::Instance().RunFor(0.6);
    EXPECT_TRUE(byTime.IsCompletedSuccessfully());
    EXPECT_FALSE(endless.IsCompleted());
}

TEST(Async, AWaitEndsWithItsToken) {
    DisposableCancellationTokenSource handle;
    auto inner = handle.CreateLinkedTokenSource();
    const TaskCompletionSource<int> work, failing;
    const auto cancelled = RunWithToken(work.GetTask(), inner.Token());
    const auto withResult = RunWithToken(failing.GetTask(), handle.Token());
    // Without its result the task also loses its failure, so this wait succeeds where the one
    // above is faulted.
    const auto withoutResult = RunWithToken(WithoutResult(failing.GetTask()), handle.Token());
    failing.TrySetException(Failure);
    FrameLoop::Instance().RunFrame(0.1);
    EXPECT_TRUE(withoutResult.IsCompletedSuccessfully());
    EXPECT_TRUE(withResult.IsFaulted());
    EXPECT_FALSE(cancelled.IsCompleted());

    handle.Release();
    // A second release does nothing. The first has already cancelled the linked source too, so the
    // result that arrives on the next line comes too late.
    handle.Release();
    work.TrySetResult(1);
    FrameLoop::Instance().RunFrame(0.1);
    EXPECT_TRUE(cancelled.IsCancelled());
    // A cancelled token goes before a task that is already complete.
    EXPECT_TRUE(RunWithToken(CompletedTask(), inner.Token()).IsCancelled());
    EXPECT_TRUE(handle.IsDisposed());
    EXPECT_THROW(handle.Token(), std::logic_error);
}

TEST(Async, TheResultOfATaskWithoutWaiting) {
    const TaskCompletionSource<int> work;
    EXPECT_EQ(GetResult(work.GetTask(), 7), 7);
    work.TrySetResult(1);
    EXPECT_EQ(GetResult(work.GetTask(), 7), 1);
}

TEST(MainThreadDispatcher, RunsOnTheMainThread) {
    const LogCapture log;
    FrameLoop::Instance();
    std::vector<bool> onMainThread;
    const auto note = [&] {
        onMainThread.push_back(FrameLoop::Instance().IsMainThread());
        throw std::runtime_error("thrown by the action");
    };
    // On the main thread the action runs before Post returns. What it throws goes to the log, and
    // an empty action is passed over without an error.
    MainThreadDispatcher::Post(note);
    MainThreadDispatcher::Post(nullptr);
    EXPECT_EQ(onMainThread.size(), 1u);
    // From another thread the action waits for the next frame. Joining first makes sure that it
    // has been posted by then.
    std::thread([&] { MainThreadDispatcher::Post(note); }).join();
    EXPECT_EQ(onMainThread.size(), 1u);
    FrameLoop::Instance().RunFrame(0.1);
    EXPECT_EQ(onMainThread, (std::vector<bool>{true, true}));
    EXPECT_EQ(log.Count(LogLevel::Error), 2);
}

}  // namespace
}  // namespace Tavrinomek::Core
