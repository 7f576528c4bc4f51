// Puts triangles on the screen, or into memory. Whoever draws has settled everything already: places are pixels from
// the upper left corner, y growing downwards, and colours are multiplied with their opacity.
#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <vector>

namespace Engine {

class Bitmap;

struct PixelRect {
    int Left = 0;
    int Top = 0;
    int Right = 0;  // the first column behind it
    int Bottom = 0;

    constexpr bool IsEmpty() const { return Left >= Right || Top >= Bottom; }
    constexpr int Area() const { return IsEmpty() ? 0 : (Right - Left) * (Bottom - Top); }
    constexpr bool Contains(const PixelRect& other) const {
        return Left <= other.Left && Top <= other.Top && Right >= other.Right && Bottom >= other.Bottom;
    }
    constexpr bool operator==(const PixelRect&) const = default;
};

PixelRect Intersection(const PixelRect& a, const PixelRect& b);
PixelRect Union(const PixelRect& a, const PixelRect& b);

struct PixelVertex {
    float X, Y;
    float R, G, B, A;  // 0 to 255
    float U, V;        // in points of the bitmap

    bool operator==(const PixelVertex&) const = default;
};

class Painter {
public:
    virtual ~Painter() = default;

    virtual int Width() const = 0;
    virtual int Height() const = 0;

    // Makes an area black.
    virtual void Clear(const PixelRect& area) = 0;

    // Everything that follows goes into this area only.
    virtual void SetClip(const PixelRect& area) = 0;

    // Three corners make a triangle. Without a bitmap it is painted in its colours.
    virtual void Draw(std::span<const PixelVertex> vertices, std::span<const uint32_t> corners,
                      const Bitmap* bitmap) = 0;

    // Everything in between goes onto a clear sheet that lies over this area. Then the triangles show what is on it;
    // their U and V are pixels of the screen. A sheet may have further ones on it.
    virtual void BeginLayer(const PixelRect& area) = 0;
    virtual void EndLayer(const PixelRect& area, std::span<const PixelVertex> vertices,
                          std::span<const uint32_t> corners) = 0;

    // Has all these parts drawn, each by one call and with the painter that it is given. They may be divided further,
    // and several may be drawn at the same time.
    using DrawPart = std::function<void(Painter& painter, const PixelRect& part)>;
    virtual void DrawParts(const std::vector<PixelRect>& parts, const DrawPart& draw) {
        for (const auto& part : parts) draw(*this, part);
    }
};

}  // namespace Engine
