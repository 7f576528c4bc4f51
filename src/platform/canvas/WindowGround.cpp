/*
 * Gives an X11 window a background colour and keeps its old content at the top left when it is
 * resized; other window systems are left alone.
 */
#include "platform/canvas/WindowGround.h"

#include <SDL_syswm.h>

void Engine::SetWindowGround(SDL_Window* window, uint32_t color) {
    SDL_SysWMinfo desktop;
    SDL_VERSION(&desktop.version);
    if (!SDL_GetWindowWMInfo(window, &desktop) || desktop.subsystem != SDL_SYSWM_X11) return;
    XSetWindowAttributes wanted{};
    wanted.background_pixel = color;
    wanted.bit_gravity = NorthWestGravity;  // what was there before stays
    XChangeWindowAttributes(desktop.info.x11.display, desktop.info.x11.window, CWBackPixel | CWBitGravity, &wanted);
}
