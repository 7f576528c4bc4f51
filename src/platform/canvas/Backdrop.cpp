#include "platform/canvas/Backdrop.h"

#include "platform/canvas/Display.h"
#include "platform/scene/Fields.h"

namespace Engine {

ENGINE_COMPONENT(Backdrop)

void Backdrop::OnUpdate() {
    const Vector2 window = Display::Instance().WindowSize();
    if (Rect().Size() != window) Rect().SetSize(window);
}

}  // namespace Engine
