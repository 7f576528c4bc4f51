#include "platform/canvas/Bitmap.h"

#include <SDL_image.h>

namespace Engine {

namespace {

constexpr int LargestSide = 4096;

uint32_t Premultiplied(uint32_t argb) {
    const uint32_t alpha = argb >> 24;
    const auto times = [alpha](uint32_t channel) { return (channel * alpha + 127) / 255; };
    return alpha << 24 | times(argb >> 16 & 255) << 16 | times(argb >> 8 & 255) << 8 | times(argb & 255);
}

}  // namespace

std::shared_ptr<const Bitmap> Bitmap::Decode(std::string_view file, const std::string& name) {
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> loaded(
        IMG_Load_RW(SDL_RWFromConstMem(file.data(), int(file.size())), 1), SDL_FreeSurface);
    if (!loaded || loaded->w > LargestSide || loaded->h > LargestSide) return nullptr;
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> surface(
        SDL_ConvertSurfaceFormat(loaded.get(), SDL_PIXELFORMAT_ARGB8888, 0), SDL_FreeSurface);
    if (!surface) return nullptr;

    std::vector<uint32_t> pixels;
    pixels.reserve(size_t(surface->w) * surface->h);
    for (int y = 0; y < surface->h; ++y) {
        const auto* line = reinterpret_cast<const uint32_t*>(static_cast<const char*>(surface->pixels) +
                                                             ptrdiff_t(y) * surface->pitch);
        std::transform(line, line + surface->w, std::back_inserter(pixels), Premultiplied);
    }
    return std::make_shared<Bitmap>(surface->w, surface->h, std::move(pixels), name);
}

}  // namespace Engine
