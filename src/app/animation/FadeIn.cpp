#include "app/animation/FadeIn.h"

#include "app/animation/AnimationsCouroutineHandler.h"
#include "app/device/EcoSystem.h"
#include "base/Clock.h"

namespace Tavrinomek::Core {

ENGINE_COMPONENT(FadeIn)

void FadeIn::OnEnable() {
    _appearing.Stop();
    SetOpacity(0);
    _appearing = AnimationsCouroutineHandler::StartAnimationCoroutine(*this, Appear());
}

Routine FadeIn::Appear() {
    if (_delay > 0) co_await Wait::RealSeconds(_delay);
    const float duration = EcoSystem::IsEcoModeEnabled() ? 0 : 0.2f;
    for (float time = 0; time < duration; time += Clock::Instance().RealDeltaTime()) {
        const float left = 1 - time / duration;
        SetOpacity(1 - left * left);
        co_await Wait::Frame();
    }
    SetOpacity(1);
}

}  // namespace Tavrinomek::Core
