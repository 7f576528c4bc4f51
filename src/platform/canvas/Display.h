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

    // Where it is drawn from now on. The scenes lie in the middle, as large as they fit in, and become as high as there
    // is room. Without a painter nothing is drawn.
    void SetPainter(std::shared_ptr<Painter> painter);

    // Draws only a part of the canvas there.
    void SetPainter(std::shared_ptr<Painter> painter, Rect part);

    // Forgets what was drawn: everything is drawn once more.
    void Refresh();

    // Draws what has changed, and tells where that was.
    std::vector<PixelRect> Draw();

    // From the pixels of the painter to the canvas.
    Vector2 ToCanvas(Vector2 pixel) const { return _toScreen.Inverse().Apply(pixel); }

    // How far the picture goes on beyond the scenes, in pixels of the canvas.
    Margins AroundScenes() const { return _aroundScenes; }

    // The topmost graphic that takes touches at that point of the canvas, or none.
    Graphic* Touched(Vector2 point);

private:
    void FollowTree();  // if it has changed

    std::shared_ptr<Painter> _painter;
    Affine _toScreen;
    Margins _aroundScenes;
    Surface _screen;
    std::unordered_map<const void*, std::shared_ptr<SurfaceItem>> _items;  // by what they show
    std::vector<PixelRect> _damage;                                        // what has to be drawn anew
    bool _goesOn = false;
};

}  // namespace Engine
