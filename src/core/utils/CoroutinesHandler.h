// An object that outlives all scenes: routines that belong to no screen run on it, and it tells when the game is paused
// or loses the focus.
#pragma once

#include <functional>

#include "platform/scene/Component.h"

namespace Tavrinomek::Core {

class CoroutinesHandler final : public Component {
public:
    static CoroutinesHandler& Create();

    std::function<void(bool isPaused)> OnApplicationPauseListener;
    std::function<void(bool hasFocus)> OnApplicationFocusListener;

    void Destroy();

private:
    void OnApplicationPause(bool isPaused) override;
    void OnApplicationFocus(bool hasFocus) override;
};

}  // namespace Tavrinomek::Core
