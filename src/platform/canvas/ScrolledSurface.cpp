/*
 * Lets a scrolled content be laid out and painted as if it stood still, and moves the result by
 * whole pixels. Update first finds the way, then updates _still in the content's own coordinates
 * and takes its changes back to those around. While it scrolls, a sheet keeps what has been
 * painted; Draw shows that sheet, or has _still draw directly when there is none.
 */
#include "platform/canvas/ScrolledSurface.h"

#include "platform/scene/SceneObject.h"

namespace Engine {

void ScrolledSurface::Update(const View& view, Changes& changes) {
    // Has to be read before Follow and the new window change it.
    const PixelRect before = Bounds();
    const Motion motion = Follow(view);
    const PixelRect window = Moved(view.Sight, -_way);
    // The exchange stands first because it must run in any case; behind the || it would be skipped
    // whenever there is motion.
    const bool hasMoved = std::exchange(_window, window) != window || motion != Motion::None;

    constexpr PixelRect Everywhere{-1'000'000, -1'000'000, 1'000'000, 1'000'000};
    View inside = view;
    inside.Scrolled += _exactWay;
    inside.Clip = Everywhere;
    inside.Sight = _window;
    Changes own;
    _still.Update(inside, own);
    // Gets the areas in the content's own coordinates, as the sheet uses them too.
    UpdateSheet(motion, own.Areas, *view.Screen);

    changes.GoOn |= own.GoOn;
    for (const auto& area : own.Areas) changes.Areas.push_back(Moved(Intersection(area, _window), _way));
    // The old place as well as the new one, or else traces would remain where the content has
    // left.
    if (hasMoved) changes.Areas.insert(changes.Areas.end(), {before, Bounds()});
}

ScrolledSurface::Motion ScrolledSurface::Follow(const View& view) {
    constexpr float FarthestWay = 2000;  // further away, numbers become too coarse for sharp edges
    const SceneObject* around = _content.Object().Parent();
    const Affine frame = around ? view.PlaceOf(around->Rect()) : view.ToScreen;
    const Affine now = view.PlaceOf(_content.Rect());
    _exactWay = now.Origin - _start.Origin;
    const bool isElsewhere = !IsNear(frame, _frame) || now.XAxis != _start.XAxis || now.YAxis != _start.YAxis;
    const bool isFar = std::abs(_exactWay.X) > FarthestWay || std::abs(_exactWay.Y) > FarthestWay;
    const bool isLaidOutAnew = isElsewhere || isFar;
    if (isLaidOutAnew) {
        // Keeps the fraction when the content has merely gone too far: -2010.4 becomes -0.4, and
        // the start takes over the 2010 whole pixels.
        _exactWay = isElsewhere ? Vector2() : _exactWay - Vector2{std::round(_exactWay.X), std::round(_exactWay.Y)};
        _start = {now.XAxis, now.YAxis, now.Origin - _exactWay};
        _frame = frame;
    }
    const PixelWay before = std::exchange(_way, {int(std::lround(_exactWay.X)), int(std::lround(_exactWay.Y))});
    if (isLaidOutAnew) return Motion::LaidOutAnew;
    return _way == before ? Motion::None : Motion::Scrolled;
}

// Paints on the sheet what has come into sight or changed.
void ScrolledSurface::UpdateSheet(Motion motion, const std::vector<PixelRect>& changes, Painter& screen) {
    const PixelRect seen = Seen();
    // A sheet pays off only while scrolling. One that is there survives a rest without changes,
    // but a change at rest drops it, and the content is drawn directly again.
    const bool changesAtRest = motion != Motion::Scrolled && !changes.empty();
    if (changesAtRest || seen.IsEmpty())
        _sheet = nullptr;
    else if (motion == Motion::Scrolled && !_sheet)
        _sheet = screen.MakeKeptSheet();
    if (!_sheet) return;
    // What the sheet still has from before needn't be painted: after scrolling a window by 10
    // pixels, a strip of 10 is left over.
    std::vector<PixelRect> damage = Difference(seen, _sheet->LieOver(seen));
    for (const auto& area : changes) Merge(damage, Intersection(area, seen));
    _still.Paint(*_sheet, damage);
}

void ScrolledSurface::Forget() {
    _sheet = nullptr;
    _still.Forget();
}

PixelRect ScrolledSurface::Bounds() const { return Seen().IsEmpty() ? PixelRect() : Moved(Seen(), _way); }

bool ScrolledSurface::Covers(const PixelRect& area) const {
    const PixelRect own = Moved(area, -_way);
    // Both are needed: _still may cover an area that lies outside the window and isn't seen.
    return _window.Contains(own) && _still.Covers(own);
}

void ScrolledSurface::Draw(Painter& painter, const PixelRect& area) const {
    const PixelRect seen = Intersection(Moved(area, -_way), Seen());
    if (seen.IsEmpty()) return;
    painter.Move(_way);
    _sheet ? painter.ShowSheet(*_sheet, seen) : _still.Draw(painter, seen);
    // Undone so that whatever is drawn next with this painter isn't displaced.
    painter.Move(-_way);
}

}  // namespace Engine
