// Draws into memory: for pictures without a window, and for machines without a graphics card, where SDL's own software
// renderer rounds every corner to whole pixels and so leaves jagged edges.
#pragma once

#include <string>
#include <vector>

#include "platform/canvas/Painter.h"

namespace Engine {

class MemoryPainter : public Painter {
public:
    MemoryPainter(int width, int height) : _width(width), _height(height), _pixels(size_t(width) * height) {}

    int Width() const override { return _width; }
    int Height() const override { return _height; }
    void Clear(const PixelRect& area) override;
    void SetClip(const PixelRect& area) override;
    void Draw(std::span<const PixelVertex> vertices, std::span<const uint32_t> corners, const Bitmap* bitmap) override;

    const uint32_t* Pixels() const { return _pixels.data(); }  // 0xAARRGGBB, line by line
    bool SavePng(const std::string& file) const;

private:
    void DrawTriangle(const PixelVertex* a, const PixelVertex* b, const PixelVertex* c, const Bitmap* bitmap);

    int _width;
    int _height;
    std::vector<uint32_t> _pixels;
    PixelRect _area;
};

}  // namespace Engine
