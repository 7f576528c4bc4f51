// The page with everything that screens are made of looks the same with a graphics card as without one.
#include <SDL.h>
#include <gtest/gtest.h>

#include "base/FrameLoop.h"
#include "platform/canvas/CardPainter.h"
#include "platform/canvas/Display.h"
#include "platform/canvas/MemoryPainter.h"
#include "platform/scene/Scenes.h"

// Of the leak check, where there is one.
extern "C" {
[[gnu::weak]] void __lsan_disable();
[[gnu::weak]] void __lsan_enable();
}

namespace Engine {
namespace {

constexpr int Width = 540;
constexpr int Height = 960;

// A card that the machine imitates, with a window that nobody sees.
struct Card {
    Card() {
        if (__lsan_disable) __lsan_disable();  // the driver keeps some memory until the process ends
        setenv("SDL_VIDEODRIVER", "offscreen", true);
        SDL_InitSubSystem(SDL_INIT_VIDEO);
        Window = SDL_CreateWindow("Sample", 0, 0, Width, Height, SDL_WINDOW_HIDDEN);
        Renderer = SDL_CreateRenderer(Window, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_TARGETTEXTURE);
    }
    ~Card() {
        SDL_DestroyRenderer(Renderer);
        SDL_DestroyWindow(Window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        setenv("SDL_VIDEODRIVER", "dummy", true);
        if (__lsan_enable) __lsan_enable();
    }

    SDL_Window* Window = nullptr;
    SDL_Renderer* Renderer = nullptr;
};

TEST(SamplePage, LooksTheSameWithAndWithoutAGraphicsCard) {
    const Card card;
    ASSERT_NE(card.Renderer, nullptr) << SDL_GetError();
    const auto load = Scenes::Instance().Load("Sample");
    FrameLoop::Instance().RunFor(0.5);
    const auto inMemory = std::make_shared<MemoryPainter>(Width, Height);
    Display::Instance().SetPainter(inMemory);
    Display::Instance().Draw();
    Display::Instance().SetPainter(std::make_shared<CardPainter>(card.Renderer));
    Display::Instance().Draw();
    std::vector<uint32_t> onCard(size_t(Width) * Height);
    SDL_RenderReadPixels(card.Renderer, nullptr, SDL_PIXELFORMAT_ARGB8888, onCard.data(), Width * 4);
    Display::Instance().SetPainter(nullptr);  // while the card is still there

    double sum = 0;
    int clearlyDifferent = 0;
    for (size_t i = 0; i < onCard.size(); ++i) {
        int largest = 0;
        for (const int shift : {0, 8, 16})
            largest =
                std::max(largest, std::abs(int(onCard[i] >> shift & 255) - int(inMemory->Pixels()[i] >> shift & 255)));
        sum += largest;
        clearlyDifferent += largest > 40;
    }
    EXPECT_LT(sum / double(onCard.size()), 0.5);
    EXPECT_LE(clearlyDifferent, 20);
}

}  // namespace
}  // namespace Engine
