/*
 * Runs queued functions on a few threads of its own. Add appends a function and wakes a thread,
 * and Run takes them out in order. The destructor sets a flag that ends the loops and that running
 * work can read through a thread-local pointer.
 */
#include "base/SideWork.h"

#include "base/Cancellation.h"
#include "base/Singletons.h"

namespace Engine {

namespace {

thread_local const std::atomic<bool>* isOverHere = nullptr;  // none on other threads

}  // namespace

bool IsSideWorkOver() { return isOverHere && *isOverHere; }

void ThrowIfSideWorkIsOver() {
    if (IsSideWorkOver()) throw OperationCancelled();
}

SideThreads& SideThreads::Instance() { return Singletons::Get<SideThreads>(); }

SideThreads::SideThreads() {
    FrameLoop::Instance();  // outlives the threads, which tell it their results
    // Six hardware threads give 3, sixteen give 4, and an unknown number, reported as 0, gives 1.
    const unsigned count = std::clamp(std::thread::hardware_concurrency() / 2, 1u, 4u);
    for (unsigned i = 0; i < count; ++i) _threads.emplace_back([this] { Run(); });
}

SideThreads::~SideThreads() {
    {
        // Without the lock, a thread that has just found the flag unset could fall asleep after
        // the notification and never end.
        const std::lock_guard guard(_lock);
        _isOver = true;
    }
    _hasNews.notify_all();
    for (auto& thread : _threads) thread.join();
}

void SideThreads::Add(std::function<void()> work) {
    {
        const std::lock_guard guard(_lock);
        _waiting.push_back(std::move(work));
    }
    _hasNews.notify_one();
}

void SideThreads::Run() {
    isOverHere = &_isOver;
    for (std::unique_lock guard(_lock);;) {
        _hasNews.wait(guard, [&] { return _isOver || !_waiting.empty(); });
        if (_isOver) return;
        const auto work = std::move(_waiting.front());
        _waiting.pop_front();
        guard.unlock();
        work();
        guard.lock();
    }
}

void ShareWork(int pieces, int helpers, const std::function<void(int piece, int helper)>& work) {
    struct Progress {
        std::atomic<int> Next = 0;
        std::atomic<int> Done = 0;
    };
    const auto progress = std::make_shared<Progress>();
    // A helper that comes too late finds no piece left, and touches nothing that is gone.
    const auto join = [progress, pieces, &work](int helper) {
        // Each draw gives a different number: with 3 pieces, 0 to 2 are worked on and a draw of 3
        // ends the loop.
        for (int piece; (piece = progress->Next++) < pieces;) {
            work(piece, helper);
            ++progress->Done;
            progress->Done.notify_one();
        }
    };
    for (int helper = 0; helper < helpers; ++helper) SideThreads::Instance().Add([join, helper] { join(helper); });
    join(-1);
    // The wait returns only once Done differs from the value just read, so no progress in between
    // is missed.
    for (int done; (done = progress->Done) < pieces;) progress->Done.wait(done);
}

}  // namespace Engine
