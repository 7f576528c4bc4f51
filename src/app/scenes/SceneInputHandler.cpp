#include "app/scenes/SceneInputHandler.h"

#include "platform/base/Singletons.h"
#include "platform/input/Keyboard.h"

namespace Tavrinomek::Core {

SceneInputHandler& SceneInputHandler::Instance() { return Engine::Singletons::Get<SceneInputHandler>(); }

SceneInputHandler::SceneInputHandler() {
    Engine::Keyboard::Instance().OnKeyDown.Add([this](Engine::Key key) {
        if (key == Engine::Key::Escape) NotifyBackButtonPressed();
    });
}

}  // namespace Tavrinomek::Core
