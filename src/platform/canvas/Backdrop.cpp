#include "platform/canvas/Backdrop.h"

#include "platform/canvas/Display.h"
#include "platform/scene/Fields.h"

namespace Engine {

ENGINE_COMPONENT(Backdrop)

void Backdrop::OnUpdate() {
    Margins beyond = Display::Instance().AroundScenes();
    if (_reach == BackdropReach::Top) beyond.Bottom = 0;
    if (_reach == BackdropReach::Bottom) beyond.Top = 0;
    if (beyond == std::exchange(_beyond, beyond)) return;
    Rect().SetSizeDelta(beyond.Size());
    Rect().SetAnchoredPosition({(beyond.Right - beyond.Left) / 2, (beyond.Top - beyond.Bottom) / 2});
}

}  // namespace Engine
