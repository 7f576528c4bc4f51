#include "app/animation/AnimationGroup.h"

namespace Tavrinomek::Core {

ENGINE_COMPONENT(AnimationGroup)
ENGINE_COMPONENT(AnimationQueue)

int CompositeAnimation::ActiveAnimationsCount() const {
    return int(std::ranges::count_if(_animations, [](const auto& child) { return child && child->IsPlaying(); }));
}

void CompositeAnimation::StopPass() {
    for (const auto& child : _animations)
        if (child) child->Stop();
}

Routine AnimationGroup::PlayPass() {
    for (const auto& child : _animations)
        if (child) child->Play();
    co_await Wait::While([this] { return IsChildAnimationPlaying(); });
}

Routine AnimationQueue::PlayPass() {
    for (const auto& child : _animations)
        if (child) co_await child->Begin();
}

}  // namespace Tavrinomek::Core
