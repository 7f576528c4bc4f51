// Draws a scene into a PNG file, without a window.
#include <cstdlib>
#include <iostream>

#include <SDL_image.h>

#include "platform/base/FrameLoop.h"
#include "platform/base/Singletons.h"
#include "platform/canvas/Display.h"
#include "platform/canvas/MemoryPainter.h"
#include "platform/scene/Scenes.h"

int main(int argc, char** argv) {
    if (argc != 3) {
        std::cerr << "snapshot SCENE FILE.png\n";
        return EXIT_FAILURE;
    }
    const auto load = Engine::Scenes::Instance().Load(argv[1]);
    Engine::FrameLoop::Instance().RunFor(1);
    const auto painter = std::make_shared<Engine::MemoryPainter>(1080, 1920);
    Engine::Display::Instance().SetPainter(painter);
    Engine::Display::Instance().Draw();
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint32_t*>(painter->Pixels()), 1080, 1920, 32,
                                                              1080 * 4, SDL_PIXELFORMAT_ARGB8888);
    IMG_SavePNG(surface, argv[2]);
    SDL_FreeSurface(surface);
    Engine::Singletons::Clear();
}
