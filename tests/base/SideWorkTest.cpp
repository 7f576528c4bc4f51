/*
 * Checks that work on another thread hands its result or exception to a task, and what becomes of
 * such work when the singletons are cleared.
 */
#include "base/SideWork.h"

#include <gtest/gtest.h>

#include "base/Singletons.h"
#include "tests/base/Waiting.h"

namespace Engine {
namespace {

TEST(SideWork, ComesBackToTheMainThreadWithItsResultOrFailure) {
    const auto main = std::this_thread::get_id();
    EXPECT_NE(Await(WorkBeside([] { return std::this_thread::get_id(); })), main);
    // The return type is spelled out because a body that just throws would give void.
    const auto failing = WorkBeside([]() -> int { throw std::runtime_error("torn"); });
    EXPECT_TRUE(Complete(failing).IsFaulted());
    EXPECT_THROW(failing.Result(), std::runtime_error);
}

TEST(SideWork, MayBeUnderWayWhenTheGameEnds) {
    std::vector<Task<int>> tasks;
    for (int i = 0; i < 100; ++i) tasks.push_back(WorkBeside([i] { return i; }));
    Singletons::Clear();
    // No frame has run since the start, so even work that is long done must not have completed its
    // task.
    EXPECT_FALSE(tasks.back().IsCompleted());
}

TEST(SideWork, EndsWithTheGameWhereItAsks) {
    std::atomic<bool> isUnderWay = false;
    // Has no end but the exception from the check. It refers to a local of the test, so it must be
    // over before the test returns.
    const auto endless = WorkBeside([&]() -> int {
        while (true) {
            ThrowIfSideWorkIsOver();
            isUnderWay = true;
        }
    });
    while (!isUnderWay) std::this_thread::yield();
    Singletons::Clear();
    EXPECT_FALSE(endless.IsCompleted());
    EXPECT_FALSE(IsSideWorkOver()) << "only there";
}

}  // namespace
}  // namespace Engine
