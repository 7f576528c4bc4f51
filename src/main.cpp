// The game as a program: reads what it was started with and runs the frames.
#include <chrono>
#include <cstdlib>
#include <iostream>
#include <thread>

#include <getopt.h>

#include "platform/base/FrameLoop.h"
#include "platform/base/Singletons.h"

namespace {

constexpr std::string_view Usage =
    "dominoes [--headless SECONDS]\n"
    "  --headless SECONDS  runs for so long without a window\n";

struct Options {
    double HeadlessSeconds = 0;
    bool IsValid = true;
};

Options ReadOptions(int argc, char** argv) {
    const option known[] = {{"headless", required_argument, nullptr, 'h'}, {}};
    Options options;
    for (int name; (name = getopt_long(argc, argv, "", known, nullptr)) != -1;) {
        if (name == 'h')
            options.HeadlessSeconds = std::atof(optarg);
        else
            options.IsValid = false;
    }
    options.IsValid &= optind == argc;
    return options;
}

// Sixty frames a second on the wall.
void RunFrames(double seconds) {
    using namespace std::chrono;
    constexpr duration<double> Frame(1.0 / 60);
    auto next = steady_clock::now();
    for (double passed = 0; passed < seconds; passed += Frame.count()) {
        Engine::FrameLoop::Instance().RunFrame(Frame.count());
        next += duration_cast<steady_clock::duration>(Frame);
        std::this_thread::sleep_until(next);
    }
}

}  // namespace

int main(int argc, char** argv) {
    const Options options = ReadOptions(argc, argv);
    if (!options.IsValid) {
        std::cerr << Usage;
        return EXIT_FAILURE;
    }
    if (options.HeadlessSeconds <= 0) std::cout << "There is no screen yet: the game runs a second without one.\n";
    RunFrames(options.HeadlessSeconds > 0 ? options.HeadlessSeconds : 1);
    std::cout << "The game ran " << Engine::FrameLoop::Instance().FrameCount() << " frames.\n";
    Engine::Singletons::Clear();
}
