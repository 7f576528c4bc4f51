// An animation whose progress follows a curve. Each class of animation says what the progress means: a place, a size,
// a colour.
#pragma once

#include <type_traits>

#include "app/animation/TimedAnimation.h"
#include "platform/canvas/Curve.h"

namespace Tavrinomek::Core {

class BaseAnimation : public TimedAnimation {
public:
    float AnimationSpeed() const { return _animationSpeed; }
    void SetAnimationSpeed(float speed) { _animationSpeed = speed; }

protected:
    bool IsAnimationSettingsValid() const override = 0;
    virtual void OnAnimationUpdate(float /*progress*/) {}  // from 0 to 1, or beyond where the curve overshoots

private:
    void OnPassStart() final { OnAnimationUpdate(0); }
    Routine PlayPass() final;

    float _animationSpeed = 1;
    Curve _animationCurve;      // over seconds; its keys fix the length of a pass
    bool _onlyPleases = false;  // whoever saves power sees its end at once

    BOOST_DESCRIBE_CLASS(BaseAnimation, (TimedAnimation), (), (), (_animationSpeed, _animationCurve, _onlyPleases))
};

// Changes nothing: it only takes its time and tells of it.
class EmptyAnimation : public BaseAnimation {
    bool IsAnimationSettingsValid() const override { return true; }

    BOOST_DESCRIBE_CLASS(EmptyAnimation, (BaseAnimation), (), (), ())
};

// The base of those that change something: a Handle, or a list of them, none of which may be missing.
template <class Target>
class TargetAnimation : public BaseAnimation {
protected:
    bool IsAnimationSettingsValid() const override {
        if constexpr (std::is_constructible_v<bool, Target>)
            return bool(_target);
        else
            return std::ranges::all_of(_target, [](const auto& target) { return bool(target); });
    }

    Target _target;

    BOOST_DESCRIBE_CLASS(TargetAnimation, (BaseAnimation), (), (_target), ())
};

}  // namespace Tavrinomek::Core
