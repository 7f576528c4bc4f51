// Shows a text of the application info, each of its lines as a widget of its own. How lines are marked is explained in
// repositories/ApplicationInfoRepository.h.
#pragma once

#include <string>

#include "platform/scene/SceneObject.h"

namespace Tavrinomek::Common {

void ShowInfoLines(const std::string& text, SceneObject& sections);

}  // namespace Tavrinomek::Common
