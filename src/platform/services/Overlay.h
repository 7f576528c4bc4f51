// Where the outside services show what is theirs: above everything that the game has on the screen.
#pragma once

#include <string>

#include "platform/scene/SceneObject.h"

namespace Engine {

SceneObject& CreateOverlay(const std::string& name);

}  // namespace Engine
