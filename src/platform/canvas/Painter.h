// Puts triangles on the screen, or into memory. Whoever draws has settled everything already: places are pixels from
// the upper left corner, y growing downwards, and colours are multiplied with their opacity.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <vector>

#include "platform/canvas/PixelRect.h"

namespace Engine {

class Bitmap;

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

    // All that follows lies so far from where it would have been.
    virtual void Move(PixelWay way) = 0;

    // Makes an area black, or clear on a sheet.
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

    // A sheet of its own that keeps what is drawn on it, for what moves as a whole. Null if it would save nothing.
    virtual std::shared_ptr<Painter> MakeKeptSheet() { return nullptr; }
    // It lies over another place now. Returns where what was drawn on it is still there.
    virtual PixelRect LieOver(const PixelRect& /*place*/) { return {}; }
    virtual void ShowSheet(const Painter& /*sheet*/, const PixelRect& /*area*/) {}

    // Has all these parts drawn, each by one call and with the painter that it is given. They may be divided further,
    // and several may be drawn at the same time.
    using DrawPart = std::function<void(Painter& painter, const PixelRect& part)>;
    virtual void DrawParts(const std::vector<PixelRect>& parts, const DrawPart& draw) {
        for (const auto& part : parts) draw(*this, part);
    }
};

}  // namespace Engine
