#include "app/animation/FadeIn.h"

#include "app/animation/AnimationsCouroutineHandler.h"
#include "app/device/EcoSystem.h"
#include "base/Clock.h"

namespace Tavrinomek::Core {

ENGINE_COMPONENT(FadeIn)

void FadeIn::OnEnable() {
    _appearing.Stop();
    const bool isAtOnce = EcoSystem::IsEcoModeEnabled();
    SetOpacity(isAtOnce ? 1 : 0);
    if (!isAtOnce) _appearing = AnimationsCouroutineHandler::StartAnimationCoroutine(*this, Appear());
}

Routine FadeIn::Appear() {
    constexpr float duration = 0.2f;
    for (float time = 0; time < duration; time += Clock::Instance().RealDeltaTime()) {
        const float left = 1 - time / duration;
        SetOpacity(1 - left * left);
        co_await Wait::Frame();
    }
    SetOpacity(1);
}

}  // namespace Tavrinomek::Core
