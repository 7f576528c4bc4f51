// How something small crosses the screen: points to a score, chips to a balance. It gathers speed, swings out to the
// side and gets smaller on its way.
#pragma once

#include "base/Math.h"
#include "platform/scene/Component.h"

namespace Tavrinomek::Common {

// The middle of a rectangle, in the world; or a place beside it, so far away in its own pixels.
Vector3 MiddleOf(const UIRect& rect, Vector2 beside = {});

// Ends at `end`, in the world; at once when what flies is gone.
Routine FlyInArc(Handle<Component> what, Vector3 end, float seconds, float aside);

}  // namespace Tavrinomek::Common
