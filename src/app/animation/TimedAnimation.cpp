#include "app/animation/TimedAnimation.h"

#include "app/animation/AnimationsCouroutineHandler.h"
#include "base/Guard.h"

namespace Tavrinomek::Core {

void TimedAnimation::OnEnable() {
    if (_playOnAwake) Play();
}

void TimedAnimation::Play() {
    StopSilently();
    AnimationsCouroutineHandler::StartAnimationCoroutine(*this, Run());
}

RoutineHandle TimedAnimation::Begin() {
    Play();
    return _animationJob;
}

void TimedAnimation::Stop() {
    if (!IsPlaying()) return;
    StopSilently();
    NotifyEnd();
}

void TimedAnimation::StopSilently() {
    if (_animationJob.IsRunning()) StopPass();
    _animationJob.Stop();
    _isPlaying = false;
}

Routine TimedAnimation::Run() {
    const auto job = _animationJob = RoutineHandle::Current();
    if (!IsAnimationSettingsValid()) co_return;
    _isPlaying = true;
    OnAnimationInit();
    while (IsAnimationSettingsValid()) {
        OnPassStart();
        if (_startDelay > 0) co_await Wait::Seconds(_startDelay);
        Guarded("start of an animation", _onAnimationStart);
        co_await PlayPass();
        if (_endDelay > 0) co_await Wait::Seconds(_endDelay);

        // Who hears of the end may play it again at once.
        const bool wasLastPass = !_loop;
        if (wasLastPass) _isPlaying = false;
        NotifyEnd();
        if (wasLastPass || !job.IsRunning()) co_return;
    }
    _isPlaying = false;
}

void TimedAnimation::NotifyEnd() {
    Guarded("end of an animation", [this] { OnAnimationEnd(); });
    Guarded("end of an animation", _onAnimationEnd);
    const auto callback = std::exchange(_instigatorCallback, nullptr);
    if (callback) Guarded("completion of an animation", callback);
}

}  // namespace Tavrinomek::Core
