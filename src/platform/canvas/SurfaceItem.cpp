/*
 * Works out where rectangles of the scene lie in the pixels of a surface, and whether such a place
 * has really changed.
 */
#include "platform/canvas/SurfaceItem.h"

namespace Engine {

Affine SurfaceItem::View::PlaceOf(const UIRect& rect) const {
    Affine place = ToScreen.After(rect.ToCanvas());
    // Pixels are counted on the surface, not on the screen, so its own movement is taken off
    // again.
    place.Origin -= Scrolled;
    return place;
}

Rect BoundsOf(const UIRect& rect, const Affine& toPixels) {
    const Rect place = rect.LocalRect();
    const Vector2 middle = toPixels.Apply(place.Center());
    // Each side adds its share in each direction: 100 by 40, turned by a right angle, gives 40 by
    // 100.
    const float width = std::abs(toPixels.XAxis.X) * place.Width + std::abs(toPixels.YAxis.X) * place.Height;
    const float height = std::abs(toPixels.XAxis.Y) * place.Width + std::abs(toPixels.YAxis.Y) * place.Height;
    return {middle.X - width / 2, middle.Y - height / 2, width, height};
}

bool IsNear(const Affine& a, const Affine& b) {
    constexpr float Tolerance = 0.03f;  // of a pixel
    return a.XAxis == b.XAxis && a.YAxis == b.YAxis && std::abs(a.Origin.X - b.Origin.X) < Tolerance &&
           std::abs(a.Origin.Y - b.Origin.Y) < Tolerance;
}

}  // namespace Engine
