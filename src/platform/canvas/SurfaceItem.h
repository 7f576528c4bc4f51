// What lies on a surface, and so becomes a part of its picture: a graphic, or a further surface.
#pragma once

#include <vector>

#include "platform/canvas/PixelRect.h"
#include "platform/scene/UIRect.h"

namespace Engine {

class Graphic;
class Painter;

class SurfaceItem {
public:
    // How the surface that it lies on is seen. Pixels are counted there.
    struct View {
        Affine ToScreen;   // from the canvas
        Vector2 Scrolled;  // so far its own pixels have moved on the screen
        float Opacity = 1;
        PixelRect Clip;   // what lies on it ends here
        PixelRect Sight;  // what can be seen of it at present
        Painter* Screen = nullptr;

        Affine PlaceOf(const UIRect& rect) const;
        float CanvasScale() const { return ToScreen.XAxis.X; }
    };
    // What has to be drawn anew.
    struct Changes {
        std::vector<PixelRect> Areas;
        bool GoOn = false;  // something moves or isn't ready: there will be more to draw soon
        int Prepared = 0;   // what isn't in sight yet
    };

    virtual ~SurfaceItem() = default;

    // Follows the scene.
    virtual void Update(const View& view, Changes& changes) = 0;
    virtual void Forget() = 0;  // what was drawn of it

    virtual PixelRect Bounds() const = 0;
    virtual bool IsSingle() const = 0;                     // it is one graphic, which can't shine through itself
    virtual bool Covers(const PixelRect& area) const = 0;  // nothing can be seen through it there
    virtual void Draw(Painter& painter, const PixelRect& area) const = 0;

    // The topmost graphic that takes touches at that point of the canvas, or none.
    virtual Graphic* Touched(Vector2 point) = 0;
};

// The upright rectangle around one that may be turned.
Rect BoundsOf(const UIRect& rect, const Affine& toPixels);

// Whether two places are the same but for what rounding adds to those that are far away.
bool IsNear(const Affine& a, const Affine& b);

}  // namespace Engine
