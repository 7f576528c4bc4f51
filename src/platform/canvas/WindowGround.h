// What the desktop shows where a window has just grown, until the game has drawn there. Nobody would notice a strip of
// the table; by default it is white.
#pragma once

#include <cstdint>

struct SDL_Window;

namespace Engine {

void SetWindowGround(SDL_Window* window, uint32_t color);  // 0xRRGGBB

}  // namespace Engine
