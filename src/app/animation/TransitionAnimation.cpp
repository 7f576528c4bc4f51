#include "app/animation/TransitionAnimation.h"

namespace Tavrinomek::Core {

ENGINE_COMPONENT(TransitionAnimation)

TransitionOperation AnimationsUtils::StartTransition(const Handle<AbstractAnimation>& transitionIn,
                                                     const Handle<AbstractAnimation>& transitionOut,
                                                     bool isTransitionIn) {
    auto* played = (isTransitionIn ? transitionIn : transitionOut).Get();
    if (auto* other = (isTransitionIn ? transitionOut : transitionIn).Get()) other->StopIfPlaying();
    if (!played) return TransitionOperation::Completed();

    TransitionOperation operation;
    played->WithOnCompleteCallback([operation] { operation.Complete(); });
    played->PlayIfNotStarted();
    if (!played->IsPlaying()) operation.Complete();
    return operation;
}

bool TransitionAnimation::IsPlaying() const {
    return (_enterAnimation && _enterAnimation->IsPlaying()) || (_exitAnimation && _exitAnimation->IsPlaying());
}

bool TransitionAnimation::IsTargetShown() const { return _target && _target->IsEnabled(); }

void TransitionAnimation::Play() { StartTransition(!IsTargetShown()); }

void TransitionAnimation::PlayTransition(bool isEnter) {
    _transitionVariant = isEnter ? TransitionVariant::Enter : TransitionVariant::Exit;
    if (isEnter != IsTargetShown()) StartTransition(isEnter);
}

void TransitionAnimation::StartTransition(bool isEnter) {
    _transitionVariant = isEnter ? TransitionVariant::Enter : TransitionVariant::Exit;
    AnimationsUtils::StartTransition(_enterAnimation, _exitAnimation, isEnter);
}

void TransitionAnimation::Stop() {
    for (const auto& animation : {_enterAnimation, _exitAnimation})
        if (animation) animation->StopIfPlaying();
}

void TransitionAnimation::Play(Callback callback) {
    if (auto* active = ActiveAnimation()) active->Play(std::move(callback));
}

void TransitionAnimation::WithOnCompleteCallback(Callback callback) {
    if (auto* active = ActiveAnimation()) active->WithOnCompleteCallback(std::move(callback));
}

RoutineHandle TransitionAnimation::Begin() {
    auto* active = ActiveAnimation();
    return active ? active->Begin() : RoutineHandle();
}

void TransitionAnimation::ShowTarget() {
    if (_target) _target->SetEnabled(true);
}

void TransitionAnimation::HideTarget() {
    if (_target) _target->SetEnabled(false);
}

}  // namespace Tavrinomek::Core
