// Everything that the player sees: all scenes in their order, drawn into one picture. Only what has changed is drawn
// anew; a frame in which nothing changes costs next to nothing.
#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

#include "platform/canvas/Surface.h"

namespace Engine {

class Display {
public:
    static Display& Instance();

    static constexpr Rect WholeCanvas{-UIRect::CanvasSize.X / 2, -UIRect::CanvasSize.Y / 2, UIRect::CanvasSize.X,
                                      UIRect::CanvasSize.Y};

    // Where it is drawn from now on, or a part of it. Without a painter nothing is drawn.
    void SetPainter(std::shared_ptr<Painter> painter, Rect part = WholeCanvas);

    // Forgets what was drawn: everything is drawn once more.
    void Refresh();

    // Draws what has changed, and tells where that was.
    std::vector<PixelRect> Draw();

    // From the pixels of the painter to the canvas, which lies in their middle as large as it fits in.
    Vector2 ToCanvas(Vector2 pixel) const { return _toScreen.Inverse().Apply(pixel); }

    // In pixels of the canvas, and never smaller than that.
    Vector2 WindowSize() const { return _windowSize; }

    // The topmost graphic that takes touches at that point of the canvas, or none.
    Graphic* Touched(Vector2 point);

private:
    void FollowTree();  // if it has changed

    std::shared_ptr<Painter> _painter;
    Affine _toScreen;
    PixelRect _canvas;  // where it lies
    Vector2 _windowSize = UIRect::CanvasSize;
    Surface _screen;
    std::unordered_map<const void*, std::shared_ptr<SurfaceItem>> _items;  // by what they show
    std::vector<PixelRect> _damage;                                        // what has to be drawn anew
    bool _goesOn = false;
};

}  // namespace Engine
