/*
 * Joins an object's name with those of its parents by dots, innermost first; baseName goes in
 * front without a dot.
 */
#include "core/utils/HierarchyName.h"

#include "platform/scene/SceneObject.h"

namespace Tavrinomek::Core {

std::string GetHierarchyName(const SceneObject& target, const std::string& baseName) {
    std::string name = baseName + target.Name();
    for (const auto* parent = target.Parent(); parent; parent = parent->Parent()) name += "." + parent->Name();
    return name;
}

}  // namespace Tavrinomek::Core
