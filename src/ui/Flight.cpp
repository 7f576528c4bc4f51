/*
 * Finds points of the canvas in world units and moves a component between two points frame by
 * frame, until it arrives or is gone.
 */
#include "ui/Flight.h"

#include "base/Clock.h"
#include "platform/scene/UIRect.h"

namespace Tavrinomek::Common {

Vector3 MiddleOf(const UIRect& rect, Vector2 beside) {
    return rect.ToCanvas().Apply(rect.LocalRect().Center() + beside) / UIRect::PixelsPerUnit;
}

Routine FlyInArc(Handle<Component> what, Vector3 end, float seconds, float aside) {
    constexpr float sizeAtTheEnd = 0.6f;
    const Vector3 start = what->Rect().WorldPosition();
    const Vector3 startScale = what->Rect().LocalScale();
    float progress = 0;
    for (float time = 0; what; time += Clock::Instance().DeltaTime()) {
        progress = Clamp01(ShareOf(time, seconds));
        const float speedingUp = progress * progress;
        // The factor 4·s·(1 − s) is 0 at both ends and 1 at s = 0.5, so an `aside` of 2 swings out
        // 2 units halfway along.
        const float swing = aside * 4 * speedingUp * (1 - speedingUp);
        what->Rect().SetWorldPosition(Lerp(start, end, speedingUp) + Vector3(swing, 0));
        what->Rect().SetLocalScale(Lerp(startScale, startScale * sizeAtTheEnd, speedingUp));
        if (progress == 1) co_return;
        co_await Wait::Frame();
    }
}

}  // namespace Tavrinomek::Common
