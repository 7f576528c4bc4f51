#include "ui/buttons/CloseButton.h"

#include "app/scenes/SceneManager.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(CloseButton)

bool CloseButton::HearsClicks() const { return !SceneManager::Instance().IsComingDialog(Object().Scene()); }

}  // namespace Tavrinomek::Common
