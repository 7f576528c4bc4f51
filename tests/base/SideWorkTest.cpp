#include "base/SideWork.h"

#include <gtest/gtest.h>

#include "base/Singletons.h"
#include "tests/base/Waiting.h"

namespace Engine {
namespace {

TEST(SideWork, ComesBackToTheMainThreadWithItsResultOrFailure) {
    const auto main = std::this_thread::get_id();
    EXPECT_NE(Await(WorkBeside([] { return std::this_thread::get_id(); })), main);
    const auto failing = WorkBeside([]() -> int { throw std::runtime_error("torn"); });
    EXPECT_TRUE(Complete(failing).IsFaulted());
    EXPECT_THROW(failing.Result(), std::runtime_error);
}

TEST(SideWork, MayBeUnderWayWhenTheGameEnds) {
    std::vector<Task<int>> tasks;
    for (int i = 0; i < 100; ++i) tasks.push_back(WorkBeside([i] { return i; }));
    Singletons::Clear();
    EXPECT_FALSE(tasks.back().IsCompleted());
}

}  // namespace
}  // namespace Engine
