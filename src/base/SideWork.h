// Work that would hold up the frames is done beside the game, on threads of its own:
//
//     const auto picture = co_await WorkBeside([file] { return Decode(file); });
//
// The function must leave alone what belongs to the main thread. It takes along what it needs, by value. The game's end
// waits for it, so one that takes long asks now and then whether it is still needed.
#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

#include "base/FrameLoop.h"
#include "base/Task.h"

namespace Engine {

class SideThreads {
public:
    static SideThreads& Instance();

    SideThreads();
    ~SideThreads();  // ends what is under way, and drops the rest

    int Count() const { return int(_threads.size()); }
    void Add(std::function<void()> work);

private:
    void Run();

    std::mutex _lock;
    std::condition_variable _hasNews;
    std::deque<std::function<void()>> _waiting;
    std::atomic<bool> _isOver = false;
    std::vector<std::thread> _threads;
};

// Whether the game ends while this work is done beside it, so that nobody needs the result any more.
bool IsSideWorkOver();
void ThrowIfSideWorkIsOver();  // OperationCancelled

// Ends in a frame after the function has returned, with its result or with what it has thrown.
template <class Work>
Task<std::invoke_result_t<Work&>> WorkBeside(Work work) {
    using Result = std::invoke_result_t<Work&>;
    // Made and let go of on the main thread; the other one only passes it through.
    struct Job {
        Work Function;
        TaskCompletionSource<Result> Source;
    };
    auto job = std::make_shared<Job>(std::move(work), TaskCompletionSource<Result>());
    const auto task = job->Source.GetTask();
    SideThreads::Instance().Add([job = std::move(job)]() mutable {
        std::function<void()> finish;
        try {
            finish = [job, result = job->Function()] { job->Source.TrySetResult(result); };
        } catch (...) {
            finish = [job, failure = std::current_exception()] { job->Source.TrySetException(failure); };
        }
        job.reset();
        FrameLoop::Instance().Post(std::move(finish));
    });
    return task;
}

// Does many small pieces of work, several at a time, and returns when all are done. `helpers` other threads join in as
// soon as they are free; the calling one has the number -1.
void ShareWork(int pieces, int helpers, const std::function<void(int piece, int helper)>& work);

}  // namespace Engine
