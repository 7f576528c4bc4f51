// Where an object stands in its scene, for the log: "Button.Panel.Canvas".
#pragma once

#include <string>

namespace Engine {
class SceneObject;
}

namespace Tavrinomek::Core {

std::string GetHierarchyName(const SceneObject& target, const std::string& baseName = "");

}  // namespace Tavrinomek::Core
