#include "app/scenes/SceneInputHandler.h"

#include "base/Singletons.h"
#include "platform/input/Keyboard.h"

namespace Tavrinomek::Core {

SceneInputHandler& SceneInputHandler::Instance() { return Singletons::Get<SceneInputHandler>(); }

SceneInputHandler::SceneInputHandler() {
    Keyboard::Instance().OnKeyDown.Subscribe(Bind([this](Key key) {
        if (key == Key::Escape) NotifyBackButtonPressed();
    }));
}

}  // namespace Tavrinomek::Core
