#include "app/animation/BaseAnimation.h"

#include "platform/base/Clock.h"

namespace Tavrinomek::Core {

using Engine::Wait;

ENGINE_COMPONENT(EmptyAnimation)

Engine::Routine BaseAnimation::PlayPass() {
    co_await Wait::EndOfFrame();
    co_await Wait::EndOfFrame();
    const float duration = _animationCurve.LastTime() - _animationCurve.FirstTime();
    for (float elapsed = 0; elapsed <= duration;) {
        OnAnimationUpdate(_animationCurve.Evaluate(elapsed));
        co_await Wait::Frame();
        elapsed += Engine::Clock::Instance().DeltaTime() * _animationSpeed;
    }
    OnAnimationUpdate(_animationCurve.Evaluate(_animationCurve.LastTime()));
}

}  // namespace Tavrinomek::Core
