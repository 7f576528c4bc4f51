#include "app/scenes/SceneInputHandler.h"

#include "platform/base/Singletons.h"
#include "platform/canvas/InputEvents.h"

namespace Tavrinomek::Core {

SceneInputHandler& SceneInputHandler::Instance() { return Engine::Singletons::Get<SceneInputHandler>(); }

SceneInputHandler::SceneInputHandler() {
    Engine::InputEvents::Instance().Listen([this](const Engine::InputEvent& event) {
        const auto* key = std::get_if<Engine::KeyEvent>(&event);
        const bool isBackKeyGoingDown = key && key->Which == Engine::Key::Escape && !key->IsRepeated;
        if (isBackKeyGoingDown) NotifyBackButtonPressed();
    });
}

}  // namespace Tavrinomek::Core
