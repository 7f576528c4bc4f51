// What the player waits for when a page opens: its file is read, fonts and pictures are found, texts are measured and
// all is drawn, at 1080 x 1920 pixels without a graphics card.
#include <benchmark/benchmark.h>

#include "base/FrameLoop.h"
#include "base/Singletons.h"
#include "benchmarks/Limits.h"
#include "platform/canvas/Display.h"
#include "platform/canvas/MemoryPainter.h"
#include "platform/scene/Resources.h"
#include "platform/scene/Scenes.h"

namespace {

using namespace Engine;

// The part that all three benchmarks time. The display needs its painter before this is called,
// since the page is drawn into it at the end.
void Open(const std::string& page) {
    benchmark::DoNotOptimize(Scenes::Instance().Load(page));
    FrameLoop::Instance().RunFrame(1.0 / 60);
    Display::Instance().Draw();
}

void OpenFirstPage(benchmark::State& state) {
    // Made once and held here, so that it outlives the clearing of the singletons in each
    // iteration and its memory isn't allocated within the time.
    const auto painter = std::make_shared<MemoryPainter>(1080, 1920);
    for (auto _ : state) {
        Display::Instance().SetPainter(painter);
        Open("Sample");
        state.PauseTiming();
        // Clearing in the pause lets each iteration open the page as the first one, without timing
        // the end of the last.
        Singletons::Clear();
        state.ResumeTiming();
    }
}
BENCHMARK(OpenFirstPage)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);

void OpenPageAgain(benchmark::State& state) {
    Display::Instance().SetPainter(std::make_shared<MemoryPainter>(1080, 1920));
    // The first opening isn't timed; it leaves behind whatever the singletons keep, which the
    // timed ones may then use.
    Open("Sample");
    for (auto _ : state) {
        state.PauseTiming();
        // The task of unloading isn't awaited; the frame after it gives it a chance to go on
        // before the page is loaded again.
        Scenes::Instance().Unload(Scenes::Instance().Find("Sample")).Forget();
        FrameLoop::Instance().RunFrame(1.0 / 60);
        state.ResumeTiming();
        Open("Sample");
    }
    Singletons::Clear();
}
BENCHMARK(OpenPageAgain)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);

// As in a list of countries: emojis that were never shown before.
void OpenPageOfFlags(benchmark::State& state) {
    std::string flags;
    for (const char* country : {"AR", "AT", "BE", "BR", "CA", "CH", "CL", "CZ", "DE", "DK", "EE", "ES", "FI", "FR"})
        flags += fmt::format("<Image picture='Countries/{}' size='92, 92' cornerRadius='46'/>", country);
    for (auto _ : state) {
        state.PauseTiming();
        Display::Instance().SetPainter(std::make_shared<MemoryPainter>(1080, 1920));
        // Another page is opened in the pause, so that what any first page needs isn't charged to
        // the flags.
        Open("Sample");
        Resources::Instance().Define(ResourceKind::Scene, "Flags", "<VerticalLayout>" + flags + "</VerticalLayout>");
        state.ResumeTiming();
        Open("Flags");
        state.PauseTiming();
        Singletons::Clear();
        state.ResumeTiming();
    }
}
BENCHMARK(OpenPageOfFlags)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);

const Limits limits{AtMostMilliseconds("OpenFirstPage", 60), AtMostMilliseconds("OpenPageAgain", 18),
                    AtMostMilliseconds("OpenPageOfFlags", 16)};

}  // namespace
