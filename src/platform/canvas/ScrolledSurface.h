// What a scroll area moves. Its surface is drawn as if it stood still, and the picture then moved by whole pixels: so
// rows stay sharp, keep together and needn't be worked out anew. While it moves, a sheet keeps what is seen of it, and
// only what comes into sight is painted.
#pragma once

#include "platform/canvas/Surface.h"

namespace Engine {

class Component;

class ScrolledSurface : public SurfaceItem {
public:
    explicit ScrolledSurface(const Component& content) : _content(content) {}

    Surface& Still() { return _still; }

    void Update(const View& view, Changes& changes) override;
    void Forget() override;
    PixelRect Bounds() const override;
    bool IsSingle() const override { return _still.IsSingle(); }
    bool Covers(const PixelRect& area) const override;
    void Draw(Painter& painter, const PixelRect& area) const override;
    Graphic* Touched(Vector2 point) override { return _still.Touched(point); }

private:
    enum class Motion { None, Scrolled, LaidOutAnew };
    Motion Follow(const View& view);
    void UpdateSheet(Motion motion, const std::vector<PixelRect>& changes, Painter& screen);
    PixelRect Seen() const { return Intersection(_still.Bounds(), _window); }

    const Component& _content;
    Surface _still;
    PixelRect _window;  // what may be seen of it
    std::shared_ptr<Painter> _sheet;

    Affine _frame;      // where the object lies in which it moves
    Affine _start;      // where it stands still
    Vector2 _exactWay;  // from there to where it is
    PixelWay _way;      // so far the picture is moved
};

}  // namespace Engine
