// What a player feels, in a window of 1080 x 1920 pixels on a machine without a graphics card: how long a frame takes
// while something moves. 16 ms are a frame's time. What several cores draw at the same time is counted together;
// styles, whose pictures appear when they are ready, count only as long as they hold up the game.
#include <benchmark/benchmark.h>

#include "app/themes/EnvironmentSystem.h"
#include "base/FrameLoop.h"
#include "base/Singletons.h"
#include "benchmarks/Limits.h"
#include "platform/canvas/Canvas.h"
#include "platform/canvas/Display.h"
#include "platform/canvas/Drawings.h"
#include "platform/canvas/Image.h"
#include "platform/canvas/ParticleBurst.h"
#include "platform/canvas/Window.h"
#include "platform/scene/Resources.h"
#include "platform/scene/SceneFile.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Scenes.h"

namespace {

using namespace Engine;
using benchmark::State;

// The game with a window, from its start to its end.
struct Game {
    Game() {
        Window::Instance().Open("Game", Vector2{1080, 1920});
        Window::Instance().SetFrameRate(1000);
    }
    // Window, scenes and resources are shared by the whole process, so only one Game may live at a
    // time, and the objects that Open returned must not be used after it.
    ~Game() { Singletons::Clear(); }

    // The step of game time is fixed, so things move equally far in each frame however long its
    // drawing takes.
    void RunFrame() { FrameLoop::Instance().RunFrame(1.0 / 60); }

    // Opens a page and lets it come to rest.
    SceneObject& Open(const std::string& scene) {
        const auto load = Scenes::Instance().Load(scene);
        RunFrame();
        FrameLoop::Instance().RunFor(3);
        // The first root stands for the page, so a scene opened here needs at least one.
        return *load.Scene.Roots().front();
    }
    // The parameter is the text of the scene, not a path. It always gets the name Page, so a
    // second call in the same game would define that name again.
    SceneObject& OpenFile(const std::string& file) {
        Resources::Instance().Define(ResourceKind::Scene, "Page", file);
        return Open("Page");
    }
};

// The copies are identical, so this suits elements that get their place from elsewhere: the rows
// from their layout, the tiles from the loop in MoveAllTiles.
std::string Repeated(int count, const std::string& element) {
    std::string elements;
    for (int i = 0; i < count; ++i) elements += element;
    return elements;
}

// As a dialog or a page comes in.
void ZoomPage(State& state) {
    Game game;
    auto& page = game.Open("Sample");
    float zoom = 0;
    for (auto _ : state) {
        // The scale climbs from about 0.94 towards 1 in steps of 0.01 and then falls back, so each
        // frame shows the page in another size than the one before.
        zoom = std::fmod(zoom + 0.01f, 0.06f);
        page.Rect().SetLocalScale({0.94f + zoom, 0.94f + zoom, 1});
        game.RunFrame();
    }
}
BENCHMARK(ZoomPage)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);

void FadePage(State& state) {
    Game game;
    auto& group = game.Open("Sample").AddComponent<CanvasGroup>();
    for (auto _ : state) {
        // Wraps below 1: an opacity of 1 is followed by 0.1, then 0.2 and so on, so no two
        // successive frames look alike.
        group.SetOpacity(std::fmod(group.Opacity() + 0.1f, 1.0f));
        game.RunFrame();
    }
}
BENCHMARK(FadePage)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);

void ScrollHundredRows(State& state) {
    Game game;
    auto& page = game.OpenFile(R"(<Shape gradient="#1B5E3A, #0C3320">
        <ScrollArea anchor="stretch" margins="48, 220" content="rows"> <also><Mask fade="0, 80"/></also>
            <VerticalLayout id="rows" anchor="stretch-top" spacing="14" fillsWidth="true"> <also><SizeFitter height="PreferredSize"/></also>)" +
                               Repeated(100, R"(
                <Shape size="0, 128" corners="36" gradient="#FFFCF4, #F4EAD5" edge="8">
                    <Image picture="Avatars/Panda" anchor="left" at="20, 0" size="92, 92" cornerRadius="46"/>
                    <Label anchor="stretch" margins="140, 0, 200, 0" align="left" fontSize="42" color="#22382F" text="Johanna Müller"/>
                    <Image picture="Icons/Star" anchor="right" at="-170, 0" size="60, 60" color="#22382F"/>
                    <Label anchor="stretch" margins="0, 0, 32, 0" align="right" fontSize="42" isBold="true" color="#22382F" text="1,250"/>
                </Shape>)") + "</VerticalLayout></ScrollArea></Shape>");
    // Follows the text above: the ScrollArea is the first child of the page, and the layout with
    // the rows the first child of the ScrollArea. Another object put before either of them would
    // be scrolled instead.
    UIRect& rows = page.Children()[0]->Children()[0]->Rect();
    for (auto _ : state) {
        // Wraps at 10000 so that rows stay in sight: 100 rows of 128 with 99 gaps of 14 are 14186
        // high, which leaves more than 4000 beyond that point.
        rows.SetAnchoredPosition({0, std::fmod(rows.AnchoredPosition().Y + 23, 10000.0f)});
        game.RunFrame();
    }
}
BENCHMARK(ScrollHundredRows)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);

void TwoHundredParticles(State& state) {
    Game game;
    auto& burst = *game.Open("Sample").AddChild("burst").AddComponent<ParticleBurst>().Object().Find<ParticleBurst>();
    for (auto _ : state) {
        // Once the burst has ended it is played five times in a row, so that the frames which
        // follow have particles to draw again.
        if (!burst.IsPlaying())
            for (int i = 0; i < 5; ++i) burst.Play();
        game.RunFrame();
    }
}
BENCHMARK(TwoHundredParticles)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);

// Nine shapes: the body with its shadow, the bar in the middle, five dots above it and two below.
// The 28 copies in MoveAllTiles make 252 shapes.
constexpr const char* Tile = R"(
    <Shape size="100, 200" corners="20" gradient="#FFFFFF, #DDE3EA" edge="10" shadow="22" shadowOffset="0, -10" shadowColor="#00000080">
        <Shape size="76, 4" color="#00000040"/>
        <Shape size="20, 20" at="-26, 72" corners="10" color="#1B2A3A"/> <Shape size="20, 20" at="26, 72" corners="10" color="#1B2A3A"/>
        <Shape size="20, 20" at="0, 46" corners="10" color="#1B2A3A"/>
        <Shape size="20, 20" at="-26, 20" corners="10" color="#1B2A3A"/> <Shape size="20, 20" at="26, 20" corners="10" color="#1B2A3A"/>
        <Shape size="20, 20" at="-26, -30" corners="10" color="#1B2A3A"/> <Shape size="20, 20" at="26, -74" corners="10" color="#1B2A3A"/>
    </Shape>)";

void MoveAllTiles(State& state) {
    Game game;
    auto& page = game.OpenFile("<Shape gradient='#1B5E3A, #0C3320'>" + Repeated(28, Tile) + "</Shape>");
    float time = 0;
    for (auto _ : state) {
        time += 0.05f;
        // The tiles stand in 4 rows of 7 and sway by up to 30 around their places. Tile 9 is in
        // column 2 of row 1, so its place is 2 * 140 - 420 = -140 across and 300 - 500 = -200 down
        // the other axis. The index is part of the sine only, so sideways the tiles move out of
        // step, but up and down together.
        for (size_t i = 0; i < page.Children().size(); ++i)
            page.Children()[i]->Rect().SetAnchoredPosition({float(i % 7) * 140 - 420 + 30 * std::sin(time + float(i)),
                                                            float(i / 7) * 300 - 500 + 30 * std::cos(time)});
        game.RunFrame();
    }
}
BENCHMARK(MoveAllTiles)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);

// A screen on which everything moves, grows, turns or fades.
void ThousandAnimations(State& state) {
    Game game;
    std::string elements;
    // The images fill 25 rows of 10. Image 137 is in column 7 of row 13, at 7 * 100 - 450 = 250
    // and 13 * 70 - 840 = 70.
    for (int i = 0; i < 250; ++i)
        elements += fmt::format(R"(
            <Image id="image{0}" size="40, 40" at="{1}, {2}"/>
            <UITweenAnimation target="image{0}" endPosition="100, 50" playOnAwake="true" loop="true"/>
            <ScaleAnimation target="image{0}" endScale="2, 2, 2" playOnAwake="true" loop="true"/>
            <RotationAnimation target="image{0}" endRotation="0, 0, 90" playOnAwake="true" loop="true"/>
            <UIColorAnimation target="image{0}" endColor="#FF0000" playOnAwake="true" loop="true"/>)",
                                i, i % 10 * 100 - 450, i / 10 * 70 - 840);
    game.OpenFile("<Canvas>" + elements + "</Canvas>");
    for (auto _ : state) game.RunFrame();
}
BENCHMARK(ThousandAnimations)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);

// The whole screen is repainted at once, since both grounds have been drawn before.
void SwitchTheme(State& state) {
    using namespace Tavrinomek::Core;
    Game game;
    game.OpenFile("<Image theme='BackgroundSprite'>" +
                  Repeated(200, "<Shape theme='PositiveButtonBackgroundGradient'/>") + "</Image>");
    int switches = 0;
    const auto switchTheme = [&] {
        // Odd switches take one style and even ones the other, so each call really changes the
        // theme. After the two calls in the block below, the timed loop begins with NightSky.
        const char* style = ++switches % 2 ? "NightSky" : "DefaultGreen";
        EnvironmentSystem::Instance().ApplyStyle(StyleGroupId::Application, style, true);
        game.RunFrame();
    };
    {
        // The guard covers only these two switches; it ends with the block, so the timed ones run
        // without it.
        const Drawings::AtOnce isDrawnBefore;
        switchTheme();
        switchTheme();
    }
    for (auto _ : state) switchTheme();
}
// Without MeasureProcessCPUTime only the processor time of the calling thread counts, so work on
// other threads isn't charged to the switch.
BENCHMARK(SwitchTheme)->Unit(benchmark::kMillisecond);

// All styles of the application and of the tiles, as the player chooses among them.
void ShowAllStyles(State& state) {
    using namespace Tavrinomek::Core;
    for (auto _ : state) {
        state.PauseTiming();
        // Held by a pointer, so that the game can end inside the pause below instead of at the end
        // of the scope, where clearing the singletons would be timed.
        auto game = std::make_unique<Game>();
        auto& page = game->OpenFile("<Shape color='#1B5E3A'/>");
        state.ResumeTiming();
        for (const auto group : {StyleGroupId::ApplicationPreview, StyleGroupId::DiceView}) {
            for (const auto& id : Style::Ids(group)) {
                auto& preview = page.AddChild(id);
                // Counted after the child was added, so the first preview has place 1. Place 10 is
                // in column 2 of row 1, at 2 * 130 - 455 = -195 and 280 - 800 = -520.
                const size_t place = page.Children().size();
                preview.Rect().SetAnchoredPosition({float(place % 8) * 130 - 455, float(place / 8) * 280 - 800});
                preview.Rect().SetSize({120, 240});
                // Takes the first property of the style for its picture, so each style of both
                // groups needs one, and it has to hold a Picture.
                preview.AddComponent<Image>().SetPicture(Style::Find(group, id)->Properties.front().Get<Picture>());
            }
        }
        // The limit of 8 ms is for the making of all previews and both frames together, not for a
        // single frame.
        game->RunFrame();
        game->RunFrame();
        state.PauseTiming();
        game = nullptr;
        state.ResumeTiming();
    }
}
BENCHMARK(ShowAllStyles)->Unit(benchmark::kMillisecond);

// The ground cost of a frame, which the other benchmarks that move something on the same page
// contain as well.
void NothingChanges(State& state) {
    Game game;
    game.Open("Sample");
    for (auto _ : state) game.RunFrame();
}
BENCHMARK(NothingChanges)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);

// The names have to be those of the functions above: a limit whose benchmark gave no result is
// compared with NAN and counts as exceeded.
const Limits limits{AtMostMilliseconds("ZoomPage", 16),         AtMostMilliseconds("FadePage", 16),
                    AtMostMilliseconds("ScrollHundredRows", 4), AtMostMilliseconds("TwoHundredParticles", 3.4),
                    AtMostMilliseconds("MoveAllTiles", 8),      AtMostMilliseconds("ThousandAnimations", 3.5),
                    AtMostMilliseconds("SwitchTheme", 1.6),     AtMostMilliseconds("ShowAllStyles", 8),
                    AtMostMilliseconds("NothingChanges", 0.12)};

}  // namespace
