#include "platform/services/Overlay.h"

#include "platform/canvas/Canvas.h"
#include "platform/scene/Scenes.h"

namespace Engine {

SceneObject& CreateOverlay(const std::string& name) {
    constexpr int aboveAllScenes = 900'000;
    auto& overlay = Scenes::Instance().CreateRoot(name);
    overlay.AddComponent<Canvas>().SetSortingOrder(aboveAllScenes);
    return overlay;
}

}  // namespace Engine
