/*
 * Joins a widget to the theme and runs its timed motions. Creation lets the subclass set itself
 * up, draws it and then subscribes to changes of the theme; a style of its own goes through the
 * same change handler. Timed actions are routines driven by the game clock.
 */
#include "ui/View.h"

#include "app/animation/AnimationsCouroutineHandler.h"
#include "app/audio/AudioSystem.h"
#include "app/device/EcoSystem.h"
#include "base/Clock.h"
#include "core/Log.h"

namespace Tavrinomek::Common {

void View::OnCreate() {
    // Comes before Invalidate, which may use what the subclass prepares here.
    OnCreateView();
    if (_manualEnvironmentHandling) return;
    Invalidate();
    Subscriptions().Add(
        EnvironmentSystem::Instance().OnEnvironmentChanged().Subscribe(Bind(this, &View::OnEnvironmentChanged)));
}

void View::SetStyle(StyleGroupId groupId, const std::string& styleId) {
    SetStyle(EnvironmentSystem::Instance().FindStyle(groupId, styleId));
}

void View::SetStyle(std::shared_ptr<const Style> style) {
    if (!style) return Log::PublicWarning("style must be not null");
    _style = std::move(style);
    // Presents the style as a change of the theme, so that one handler serves both. A Themed view
    // redraws only if this group is its own or Application.
    EnvironmentChangedEventArgs change{_style->GroupId, {}};
    for (const auto& property : _style->Properties) change.PropertyIds.push_back(property.PropertyId);
    OnEnvironmentChanged(change);
}

const EnvironmentProperty& View::Environment(EnvironmentPropertyId id) const {
    if (_style)
        for (const auto& property : _style->Properties)
            if (property.PropertyId == id) return property;
    return EnvironmentSystem::Instance().GetEnvironmentProperty(id);
}

RoutineHandle View::StartContinuesAction(float duration, float delay, ProgressCallback callback,
                                         std::function<void()> onComplete) {
    return AnimationsCouroutineHandler::StartAnimationCoroutine(
        *this, RunContinuesAction(duration, delay, std::move(callback), std::move(onComplete)));
}

RoutineHandle View::StartOrnament(float duration, float delay, ProgressCallback callback) {
    if (!EcoSystem::IsEcoModeEnabled()) return StartContinuesAction(duration, delay, std::move(callback));
    // Called before this function returns, without the delay; the handle returned is empty.
    callback(1);
    return {};
}

Routine View::RunContinuesAction(float duration, float delay, ProgressCallback callback,
                                 std::function<void()> onComplete) {
    if (delay > 0) co_await Wait::Seconds(delay);
    float elapsed = 0;
    float progress = 0;
    while (progress < 1) {
        // Waits first, so the callback isn't called within the starting frame. With a duration of
        // 0.25 and frames of 0.1 seconds it gets 0.4, 0.8 and 1.
        co_await Wait::Frame();
        elapsed += Clock::Instance().DeltaTime();
        progress = Clamp01(ShareOf(elapsed, duration));
        callback(progress);
    }
    if (onComplete) onComplete();
}

void View::PlayAudio(AudioId audio) const { AudioSystem::Instance().Play(audio); }

}  // namespace Tavrinomek::Common
