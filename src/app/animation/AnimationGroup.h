// Animations made of others, which play together or one after another.
#pragma once

#include <vector>

#include "app/animation/TimedAnimation.h"

namespace Tavrinomek::Core {

class CompositeAnimation : public TimedAnimation {
public:
    int ActiveAnimationsCount() const;
    bool IsChildAnimationPlaying() const { return ActiveAnimationsCount() > 0; }

protected:
    void StopPass() override;

    std::vector<Handle<AbstractAnimation>> _animations;

    BOOST_DESCRIBE_CLASS(CompositeAnimation, (TimedAnimation), (), (_animations), ())
};

// Ends with the last of its children; at once when none of them starts.
class AnimationGroup : public CompositeAnimation {
    Routine PlayPass() override;

    BOOST_DESCRIBE_CLASS(AnimationGroup, (CompositeAnimation), (), (), ())
};

class AnimationQueue : public CompositeAnimation {
    Routine PlayPass() override;

    BOOST_DESCRIBE_CLASS(AnimationQueue, (CompositeAnimation), (), (), ())
};

}  // namespace Tavrinomek::Core
