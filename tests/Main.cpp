#include <cstdlib>

#include <gtest/gtest.h>

#include "base/Singletons.h"

namespace {

// Every case finds a fresh process: no singleton of an earlier one, and none left when the leak check runs.
class FreshProcess : public testing::EmptyTestEventListener {
    void OnTestEnd(const testing::TestInfo&) override { Engine::Singletons::Clear(); }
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
    return RUN_ALL_TESTS();
}
