/*
 * Puts a component on a new root object, named after the local time, and passes pause and focus
 * changes on to the listener that is set.
 */
#include "core/utils/CoroutinesHandler.h"

#include "base/Clock.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Scenes.h"

namespace Tavrinomek::Core {

CoroutinesHandler& CoroutinesHandler::Create() {
    const auto name = "OmbrelHandler-" + Clock::Instance().LocalNow().ToString();
    return Scenes::Instance().CreateRoot(name).AddComponent<CoroutinesHandler>();
}

void CoroutinesHandler::OnApplicationPause(bool isPaused) {
    const auto listener = OnApplicationPauseListener;  // may destroy the handler
    if (listener) listener(isPaused);
}

void CoroutinesHandler::OnApplicationFocus(bool hasFocus) {
    // Called through a copy, since the listener may clear the member while it runs.
    const auto listener = OnApplicationFocusListener;
    if (listener) listener(hasFocus);
}

void CoroutinesHandler::Destroy() {
    // Cleared first, so no listener is called any more once the removal has been asked for.
    OnApplicationPauseListener = nullptr;
    OnApplicationFocusListener = nullptr;
    Object().Destroy();
}

}  // namespace Tavrinomek::Core
