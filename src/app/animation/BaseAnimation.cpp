#include "app/animation/BaseAnimation.h"

#include "app/device/EcoSystem.h"
#include "base/Clock.h"

namespace Tavrinomek::Core {

ENGINE_COMPONENT(EmptyAnimation)

Routine BaseAnimation::PlayPass() {
    if (!_onlyPleases || !EcoSystem::IsEcoModeEnabled()) {
        co_await Wait::EndOfFrame();
        co_await Wait::EndOfFrame();
        const float duration = _animationCurve.LastTime() - _animationCurve.FirstTime();
        for (float elapsed = 0; elapsed <= duration;) {
            OnAnimationUpdate(_animationCurve.Evaluate(elapsed));
            co_await Wait::Frame();
            elapsed += Clock::Instance().DeltaTime() * _animationSpeed;
        }
    }
    OnAnimationUpdate(_animationCurve.Evaluate(_animationCurve.LastTime()));
}

}  // namespace Tavrinomek::Core
