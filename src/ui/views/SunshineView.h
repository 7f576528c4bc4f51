// Rays of light around a middle. With a Rotator on the same object they turn.
#pragma once

#include "platform/canvas/Graphic.h"
#include "platform/canvas/Picture.h"

namespace Tavrinomek::Common {

class SunshineView : public Graphic {
    void Draw(Mesh& mesh) const override;

    Picture _shineSprite;  // stretched over each ray, its lower edge inside; without one the rays fade out
    int _shineCount = 10;
    float _shineWidth = 1;   // half of a ray's angle, in degrees
    float _innerRadius = 6;  // the outer radius is so many times the inner one
    Vector2 _offset;         // of the middle

    BOOST_DESCRIBE_CLASS(SunshineView, (Graphic), (), (),
                         (_shineSprite, _shineCount, _shineWidth, _innerRadius, _offset))
};

}  // namespace Tavrinomek::Common
