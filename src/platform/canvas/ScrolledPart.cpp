/*
 * Splits the movement of a scrolled content into a fixed start and a way in whole pixels. Follow
 * reads ExactWay and ToScreen of the part around, so that one has to follow first in each round.
 */
#include "platform/canvas/ScrolledPart.h"

#include "platform/scene/SceneObject.h"

namespace Engine {

bool IsNear(const Affine& a, const Affine& b) {
    constexpr float Tolerance = 0.03f;  // of a pixel
    return a.XAxis == b.XAxis && a.YAxis == b.YAxis && std::abs(a.Origin.X - b.Origin.X) < Tolerance &&
           std::abs(a.Origin.Y - b.Origin.Y) < Tolerance;
}

void ScrolledPart::Follow(const Affine& canvasToScreen) {
    constexpr float FarthestWay = 2000;  // further away, numbers become too coarse for sharp edges
    const Vector2 wayAround = Around ? Around->ExactWay : Vector2();
    const auto placeOf = [&](const SceneObject* object) {
        Affine place = object ? canvasToScreen.After(object->Rect().ToCanvas()) : canvasToScreen;
        // Takes out what the part around has moved, so that only the content's own movement
        // counts.
        place.Origin -= wayAround;
        return place;
    };
    const Affine frame = placeOf(Content->Parent());
    const Affine now = placeOf(Content);
    Vector2 way = now.Origin - _start.Origin;
    const bool isElsewhere = !IsNear(frame, _frame) || now.XAxis != _start.XAxis || now.YAxis != _start.YAxis;
    const bool isFar = std::abs(way.X) > FarthestWay || std::abs(way.Y) > FarthestWay;
    const bool isLaidOutAnew = isElsewhere || isFar;
    if (isLaidOutAnew) {
        // When only the distance is too large, the whole pixels go into the start and the fraction
        // stays: 2000.3 becomes 0.3, and the content lands on the same pixels as before.
        way = isElsewhere ? Vector2() : way - Vector2{std::round(way.X), std::round(way.Y)};
        _start = {now.XAxis, now.YAxis, now.Origin - way};
        _frame = frame;
        SheetPlace = {};
    }
    const PixelWay before = std::exchange(Step, {int(std::lround(way.X)), int(std::lround(way.Y))});
    // Compares rounded steps: from 10.2 to 10.4 nothing has moved.
    IsScrolled = !isLaidOutAnew && Step != before;
    HasMoved = isLaidOutAnew || IsScrolled;
    ToScreen = Around ? Around->ToScreen + Step : Step;
    ExactWay = wayAround + way;
}

}  // namespace Engine
