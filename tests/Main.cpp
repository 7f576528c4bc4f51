#include <cstdlib>
#include <fstream>

#include <fmt/format.h>
#include <gtest/gtest.h>

#include "base/Singletons.h"

namespace {

// Every case finds a fresh process: no singleton of an earlier one, and none left when the leak check runs.
class FreshProcess : public testing::EmptyTestEventListener {
    void OnTestEnd(const testing::TestInfo&) override { Engine::Singletons::Clear(); }
};

// A line for each case in a file that all test programs share.
class Stopwatch : public testing::EmptyTestEventListener {
    void OnTestEnd(const testing::TestInfo& test) override {
        if (const char* file = getenv("TEST_TIMES"))
            std::ofstream(file, std::ios::app) << fmt::format(
                "{:6.1f} s  {}.{}\n", test.result()->elapsed_time() / 1000.0, test.test_suite_name(), test.name());
    }
};

}  // namespace

int main(int argc, char** argv) {
    // A case that asks for the player's own files finds a place where nothing can be written, and none finds a window
    // or a sound device.
    setenv("XDG_DATA_HOME", "/dev/null", true);
    unsetenv("DISPLAY");
    setenv("SDL_VIDEODRIVER", "dummy", true);
    setenv("SDL_AUDIODRIVER", "dummy", true);
    testing::InitGoogleTest(&argc, argv);
    testing::UnitTest::GetInstance()->listeners().Append(new FreshProcess);
    testing::UnitTest::GetInstance()->listeners().Append(new Stopwatch);
    return RUN_ALL_TESTS();
}
