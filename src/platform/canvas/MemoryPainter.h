// Draws into memory: for pictures without a window, and for machines without a graphics card, where SDL's own software
// renderer rounds every corner to whole pixels and so leaves jagged edges.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "platform/canvas/Painter.h"

namespace Engine {

namespace Brushes {
struct Texture;
}

class MemoryPainter : public Painter {
public:
    MemoryPainter(int width, int height);

    int Width() const override { return _width; }
    int Height() const override { return _height; }
    void Move(PixelWay way) override;
    void Clear(const PixelRect& area) override;
    void SetClip(const PixelRect& area) override;
    void Draw(std::span<const PixelVertex> vertices, std::span<const uint32_t> corners, const Bitmap* bitmap) override;
    void BeginLayer(const PixelRect& area) override;
    void EndLayer(const PixelRect& area, std::span<const PixelVertex> vertices,
                  std::span<const uint32_t> corners) override;
    std::shared_ptr<Painter> MakeKeptSheet() override;
    PixelRect LieOver(const PixelRect& place) override;
    void ShowSheet(const Painter& sheet, const PixelRect& area) override;
    void DrawParts(const std::vector<PixelRect>& parts, const DrawPart& draw) override;  // on several cores

    const uint32_t* Pixels() const { return _pixels.get(); }  // 0xAARRGGBB, line by line
    bool SavePng(const std::string& file) const;

private:
    // Points that lie over a part of the screen.
    struct Sheet {
        uint32_t* Points;
        PixelRect Place;

        uint32_t* At(int x, int y) const {
            return Points + ptrdiff_t(y - Place.Top) * (Place.Right - Place.Left) + (x - Place.Left);
        }
    };

    explicit MemoryPainter(const MemoryPainter& whole);  // draws into the same picture
    void DrawTriangle(const PixelVertex* a, const PixelVertex* b, const PixelVertex* c,
                      const Brushes::Texture* texture);

    int _width;
    int _height;
    uint32_t _ground = 0xFF000000;  // the colour of what is clear
    // Clear at first. The system gives memory for them only where something is drawn.
    std::unique_ptr<uint32_t[], decltype(&std::free)> _pixels{nullptr, std::free};
    std::vector<Sheet> _sheets;                  // the picture, and the layers on it; the last one is drawn on
    std::vector<std::vector<uint32_t>> _layers;  // their memory, kept for later ones
    PixelRect _area;
    std::vector<std::unique_ptr<MemoryPainter>> _helpers;
    std::shared_ptr<MemoryPainter> _keptSheet;  // the last one that was asked for
};

}  // namespace Engine
