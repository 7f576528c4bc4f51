// Draws into memory: for pictures without a window, and for machines without a graphics card, where SDL's own software
// renderer rounds every corner to whole pixels and so leaves jagged edges.
#pragma once

#include <string>
#include <vector>

#include "platform/canvas/Painter.h"

namespace Engine {

class MemoryPainter : public Painter {
public:
    MemoryPainter(int width, int height);

    int Width() const override { return _width; }
    int Height() const override { return _height; }
    void Clear(const PixelRect& area) override;
    void SetClip(const PixelRect& area) override;
    void Draw(std::span<const PixelVertex> vertices, std::span<const uint32_t> corners, const Bitmap* bitmap) override;
    void BeginLayer(const PixelRect& area) override;
    void EndLayer(const PixelRect& area, std::span<const PixelVertex> vertices,
                  std::span<const uint32_t> corners) override;

    const uint32_t* Pixels() const { return _sheets.front().data(); }  // 0xAARRGGBB, line by line
    bool SavePng(const std::string& file) const;

private:
    struct Points {
        const uint32_t* Pixels;
        int Width;
        int Height;
    };
    class Paint;
    void DrawTriangles(std::span<const PixelVertex> vertices, std::span<const uint32_t> corners, const Points* points);
    void DrawTriangle(const PixelVertex* a, const PixelVertex* b, const PixelVertex* c, const Points* points);
    uint32_t* Line(int y) { return _sheets[_sheet].data() + ptrdiff_t(y) * _width; }

    int _width;
    int _height;
    std::vector<std::vector<uint32_t>> _sheets;  // the picture itself, and layers that lie on it; kept for later ones
    size_t _sheet = 0;                           // the one that is drawn on
    PixelRect _area;
};

}  // namespace Engine
