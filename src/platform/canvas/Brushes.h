// Paints lines of pixels: the innermost loops of drawing without a graphics card. Colours are multiplied with their
// opacity and lie over what is there.
#pragma once

#include <cstdint>

namespace Engine::Brushes {

using Channels = float __attribute__((vector_size(16)));  // blue, green, red, opacity, each from 0 to 255

// A picture's points, and where on it a line begins and how it goes on from pixel to pixel.
struct Texture {
    const uint32_t* Points;
    int Width;
    int Height;
    bool IsOpaque = false;
};
struct Way {
    float U, V;
    float StepU, StepV;
};

void Fill(uint32_t* pixels, int count, Channels color);
void Fill(uint32_t* pixels, int count, Channels color, Channels step);  // a colour that changes evenly

// Points that lie exactly on the pixels; opaque ones hide what is there.
void Copy(uint32_t* pixels, int count, const uint32_t* points, Channels tint, bool isOpaque = false);

// Points that lie anywhere, so that each pixel's colour is one between the four nearest.
void Draw(uint32_t* pixels, int count, const Texture& texture, Way way, Channels tint, Channels tintStep);

}  // namespace Engine::Brushes
