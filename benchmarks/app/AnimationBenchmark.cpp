/*
 * Measures what one frame costs while a thousand looping animations run, and allows it 1 ms. The
 * scene is written as text, defined as a resource, loaded and run for half a second before the
 * timed loop, so only whole frames count.
 */
#include <benchmark/benchmark.h>

#include "base/FrameLoop.h"
#include "base/Singletons.h"
#include "benchmarks/Limits.h"
#include "platform/scene/Resources.h"
#include "platform/scene/Scenes.h"

namespace {

// A screen on which everything moves, grows, turns or fades.
void FrameWithThousandAnimations(benchmark::State& state) {
    std::string elements;
    // Four animations for each of 250 images make the thousand; the index in the ids ties each
    // animation to its own image.
    for (int i = 0; i < 250; ++i)
        elements += fmt::format(R"(
            <Image id="image{0}"/>
            <UITweenAnimation target="image{0}" endPosition="100, 50" playOnAwake="true" loop="true"/>
            <ScaleAnimation target="image{0}" endScale="2, 2, 2" playOnAwake="true" loop="true"/>
            <RotationAnimation target="image{0}" endRotation="0, 0, 90" playOnAwake="true" loop="true"/>
            <UIColorAnimation target="image{0}" endColor="#FF0000" playOnAwake="true" loop="true"/>)",
                                i);
    Engine::Resources::Instance().Define(Engine::ResourceKind::Scene, "Lively", "<Canvas>" + elements + "</Canvas>");
    Engine::Scenes::Instance().Load("Lively");
    auto& loop = Engine::FrameLoop::Instance();
    loop.RunFor(0.5);
    for (auto _ : state) loop.RunFrame(1.0 / 60);
    // Clears the shared state, so that this scene doesn't run on in the next benchmark of the
    // process.
    Engine::Singletons::Clear();
}
BENCHMARK(FrameWithThousandAnimations)->Unit(benchmark::kMicrosecond);

const Limits limits{AtMostMilliseconds("FrameWithThousandAnimations", 1)};

}  // namespace
