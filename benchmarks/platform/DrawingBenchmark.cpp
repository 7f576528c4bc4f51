// A page like the game table: 28 tiles, 12 labels and two lists of 20 rows, in a window of 540 x 960 pixels on a
// machine without a graphics card. In every frame three rows get another text.
#include <SDL.h>
#include <benchmark/benchmark.h>

#include "base/FrameLoop.h"
#include "base/Singletons.h"
#include "benchmarks/Limits.h"
#include "platform/canvas/Bitmap.h"
#include "platform/canvas/Display.h"
#include "platform/canvas/Label.h"
#include "platform/canvas/MemoryPainter.h"
#include "platform/canvas/Window.h"
#include "platform/scene/Resources.h"
#include "platform/scene/SceneFile.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Scenes.h"

namespace {

using namespace Engine;

constexpr int Width = 540;
constexpr int Height = 960;

constexpr const char* TileFile = R"(
    <Shape size="64, 128" corners="10" gradient="#FFFFFF, #D8D8E0" shadow="14" shadowOffset="0, -6" shadowColor="#00000080">
        <Shape size="48, 2" color="#00000040"/>
        <Shape size="12, 12" at="-16, 48" corners="6" color="#202030"/> <Shape size="12, 12" at="16, 48" corners="6" color="#202030"/>
        <Shape size="12, 12" at="0, 32" corners="6" color="#202030"/>
        <Shape size="12, 12" at="-16, 16" corners="6" color="#202030"/> <Shape size="12, 12" at="16, 16" corners="6" color="#202030"/>
        <Shape size="12, 12" at="-16, -16" corners="6" color="#202030"/> <Shape size="12, 12" at="16, -16" corners="6" color="#202030"/>
        <Shape size="12, 12" at="-16, -48" corners="6" color="#202030"/> <Shape size="12, 12" at="16, -48" corners="6" color="#202030"/>
    </Shape>)";
constexpr const char* RowFile = R"(
    <Shape size="480, 36" corners="8" color="#FFFFFF20">
        <Shape anchor="left" at="6, 0" size="24, 24" corners="12" color="#FFB020"/>
        <Label anchor="left" at="40, 0" size="420, 36" align="left" fontSize="24" text="Player with a name"/>
    </Shape>)";

struct Page {
    Page() {
        auto& resources = Resources::Instance();
        resources.Define(ResourceKind::Widget, "Tile", TileFile);
        resources.Define(ResourceKind::Widget, "Row", RowFile);
        resources.Define(ResourceKind::Widget, "Page", R"(<Shape size="1080, 1920" gradient="#1B5E3A, #0C3320"/>)");
        auto& page = SceneFile::CreateWidget("Page", Scenes::Instance().CreateRoot("root"));
        for (int i = 0; i < 28; ++i) {
            auto& tile = SceneFile::CreateWidget("Tile", page);
            tile.Rect().SetAnchoredPosition({float(i % 14) * 74 - 481, 700 - float(i / 14) * 150.0f});
            Tiles.push_back(&tile);
        }
        for (int i = 0; i < 12; ++i) {
            auto& label = page.AddChild("label").AddComponent<Label>();
            label.SetText("Score " + std::to_string(i * 5));
            label.Rect().SetSize({240, 50});
            label.Rect().SetAnchoredPosition({float(i % 4) * 250 - 375, 430 - float(i / 4) * 60.0f});
        }
        for (int i = 0; i < 40; ++i) {
            auto& row = SceneFile::CreateWidget("Row", page);
            row.Rect().SetAnchoredPosition({i < 20 ? -260.0f : 260.0f, 220 - float(i % 20) * 40.0f});
            Rows.push_back(row.FindInChildren<Label>());
        }
    }
    ~Page() { Singletons::Clear(); }

    void ChangeThreeRows() {
        for (const int row : {3, 11, 27}) Rows[row]->SetText("Player with " + std::to_string(++_points) + " points");
    }

    std::vector<SceneObject*> Tiles;
    std::vector<Label*> Rows;

private:
    int _points = 0;
};

void DrawTable(benchmark::State& state) {
    Page page;
    Display::Instance().SetPainter(std::make_shared<MemoryPainter>(Width, Height));
    for (auto _ : state) {
        page.ChangeThreeRows();
        Display::Instance().Draw();
    }
}
BENCHMARK(DrawTable);

void DrawWholeTable(benchmark::State& state) {
    Page page;
    const auto painter = std::make_shared<MemoryPainter>(Width, Height);
    for (auto _ : state) {
        page.ChangeThreeRows();
        Display::Instance().SetPainter(painter);
        Display::Instance().Draw();
    }
}
BENCHMARK(DrawWholeTable);

void DrawStillTable(benchmark::State& state) {
    const Page page;
    Display::Instance().SetPainter(std::make_shared<MemoryPainter>(Width, Height));
    for (auto _ : state) benchmark::DoNotOptimize(Display::Instance().Draw());
}
BENCHMARK(DrawStillTable);

// As when one screen pushes the other out.
void SlideWholeTable(benchmark::State& state) {
    const Page page;
    Display::Instance().SetPainter(std::make_shared<MemoryPainter>(Width, Height));
    float x = 0;
    for (auto _ : state) {
        page.Tiles[0]->Parent()->Rect().SetAnchoredPosition({x = std::fmod(x + 7, 500.0f), 0});
        Display::Instance().Draw();
    }
}
BENCHMARK(SlideWholeTable);

// A whole frame with its window, as the player has it.
void MoveTile(benchmark::State& state) {
    Page page;
    Window::Instance().Open("Table", Vector2{Width, Height});
    Window::Instance().SetFrameRate(1000000);
    float x = 0;
    for (auto _ : state) {
        page.Tiles[5]->Rect().SetAnchoredPosition({x = std::fmod(x + 7, 500.0f), -x});
        FrameLoop::Instance().RunFrame(1.0 / 60);
    }
}
BENCHMARK(MoveTile);

// Writes down what is drawn, to repeat it with SDL alone.
class Recorder : public Painter {
public:
    struct Call {
        std::vector<SDL_Vertex> Vertices;
        std::vector<int> Corners;
        const Bitmap* Source;
        SDL_Texture* Texture = nullptr;
    };

    int Width() const override { return ::Width; }
    int Height() const override { return ::Height; }
    void Clear(const PixelRect&) override {}
    void SetClip(const PixelRect&) override {}
    void Draw(std::span<const PixelVertex> vertices, std::span<const uint32_t> corners, const Bitmap* bitmap) override {
        Call call{{}, {corners.begin(), corners.end()}, bitmap};
        for (const auto& vertex : vertices) {
            const auto channel = [&](float value) { return Uint8(vertex.A > 0 ? value * 255 / vertex.A : 0); };
            const SDL_Color color{channel(vertex.R), channel(vertex.G), channel(vertex.B), Uint8(vertex.A)};
            const SDL_FPoint point{bitmap ? Clamp01(vertex.U / float(bitmap->Width())) : 0,
                                   bitmap ? Clamp01(vertex.V / float(bitmap->Height())) : 0};
            call.Vertices.push_back({{vertex.X, vertex.Y}, color, point});
        }
        Calls.push_back(std::move(call));
    }

    void BeginLayer(const PixelRect&) override {}
    void EndLayer(const PixelRect&, std::span<const PixelVertex>, std::span<const uint32_t>) override {}

    std::vector<Call> Calls;
};

void DrawWithBareSdl(benchmark::State& state) {
    const Page page;
    const auto recorder = std::make_shared<Recorder>();
    Display::Instance().SetPainter(recorder);
    Display::Instance().Draw();

    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, Width, Height, 32, SDL_PIXELFORMAT_ARGB8888);
    SDL_Renderer* renderer = SDL_CreateSoftwareRenderer(surface);
    SDL_SetRenderDrawBlendMode(renderer, SDL_BLENDMODE_BLEND);
    for (auto& call : recorder->Calls) {
        if (!call.Source) continue;
        call.Texture = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC,
                                         call.Source->Width(), call.Source->Height());
        SDL_UpdateTexture(call.Texture, nullptr, call.Source->Pixels(), call.Source->Width() * 4);
        SDL_SetTextureBlendMode(call.Texture, SDL_BLENDMODE_BLEND);
    }
    for (auto _ : state) {
        for (const auto& call : recorder->Calls)
            SDL_RenderGeometry(renderer, call.Texture, call.Vertices.data(), int(call.Vertices.size()),
                               call.Corners.data(), int(call.Corners.size()));
        SDL_RenderFlush(renderer);
    }
    for (const auto& call : recorder->Calls) SDL_DestroyTexture(call.Texture);
    SDL_DestroyRenderer(renderer);
    SDL_FreeSurface(surface);
}
BENCHMARK(DrawWithBareSdl);

const Limits limits{AtMostTimes("DrawTable", 1.5, "DrawWithBareSdl"),
                    AtMostTimes("DrawWholeTable", 1.5, "DrawWithBareSdl"),
                    AtMostTimes("DrawStillTable", 0.1, "DrawWholeTable"), AtLeastASecond("MoveTile", 60),
                    AtLeastASecond("SlideWholeTable", 120)};

}  // namespace
