// Lets things come and go: a pair of animations, one to enter and one to exit.
#pragma once

#include "app/animation/AbstractAnimation.h"
#include "app/scenes/SceneTransition.h"
#include "platform/canvas/Canvas.h"

namespace Tavrinomek::Core {

class AnimationsUtils {
public:
    // Plays one of the two, stops the other, and tells when the played one has ended: at once when there is none or
    // when it doesn't start. One that plays already isn't started anew.
    static TransitionOperation StartTransition(const Handle<AbstractAnimation>& transitionIn,
                                               const Handle<AbstractAnimation>& transitionOut, bool isTransitionIn);
};

enum class TransitionVariant { Auto, Enter, Exit };
BOOST_DESCRIBE_ENUM(TransitionVariant, Auto, Enter, Exit)

// Shows a canvas with one animation and hides it with another. The animations themselves call ShowTarget and
// HideTarget when they start or end.
class TransitionAnimation : public AbstractAnimation {
public:
    bool IsPlaying() const override;
    void Play() override;  // to the other state than the present one
    void Play(Callback callback) override;
    void PlayTransition(bool isEnter);  // unless that is the present state
    void Stop() override;
    RoutineHandle Begin() override;
    void WithOnCompleteCallback(Callback callback) override;

    void ShowTarget();
    void HideTarget();

private:
    AbstractAnimation* ActiveAnimation() const {
        return (_transitionVariant == TransitionVariant::Enter ? _enterAnimation : _exitAnimation).Get();
    }
    bool IsTargetShown() const;
    void StartTransition(bool isEnter);

    TransitionVariant _transitionVariant = TransitionVariant::Auto;
    Handle<AbstractAnimation> _enterAnimation;
    Handle<AbstractAnimation> _exitAnimation;
    Handle<Canvas> _target;

    BOOST_DESCRIBE_CLASS(TransitionAnimation, (AbstractAnimation), (ShowTarget, HideTarget), (),
                         (_transitionVariant, _enterAnimation, _exitAnimation, _target))
};

}  // namespace Tavrinomek::Core
