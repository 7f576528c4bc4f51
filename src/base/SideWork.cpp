#include "base/SideWork.h"

#include "base/Singletons.h"

namespace Engine {

SideThreads& SideThreads::Instance() { return Singletons::Get<SideThreads>(); }

SideThreads::SideThreads() {
    FrameLoop::Instance();  // outlives the threads, which tell it their results
    const unsigned count = std::clamp(std::thread::hardware_concurrency() / 2, 1u, 4u);
    for (unsigned i = 0; i < count; ++i) _threads.emplace_back([this] { Run(); });
}

SideThreads::~SideThreads() {
    {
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

}  // namespace Engine
