#include "core/utils/Screenshooter.h"

#include "platform/canvas/Bitmap.h"
#include "platform/canvas/Display.h"
#include "platform/canvas/MemoryPainter.h"
#include "platform/scene/Fields.h"
#include "platform/scene/SceneObject.h"

namespace Tavrinomek::Core {

ENGINE_COMPONENT(Screenshooter)

Engine::Routine Screenshooter::Take(std::function<void(const Engine::Picture&)> callback) {
    co_await Engine::Wait::EndOfFrame();
    constexpr int Size = 1080;
    const Engine::Affine& toCanvas = Rect().ToCanvas();
    const Engine::Vector2 middle = toCanvas.Apply(Rect().LocalRect().Center());
    const float side = toCanvas.YAxis.Length() * Rect().Size().Y;
    const Engine::Rect square{middle.X - side / 2, middle.Y - side / 2, side, side};

    const auto painter = std::make_shared<Engine::MemoryPainter>(Size, Size);
    Engine::Display display;
    display.SetPainter(painter, square);
    display.Draw();
    Engine::Display::Instance().Refresh();  // the other one has taken note of all changes in its place

    const uint32_t* pixels = painter->Pixels();
    _result = Engine::Picture(std::make_shared<Engine::Bitmap>(
        Size, Size, std::vector<uint32_t>(pixels, pixels + Size * Size), "Screenshot"));
    if (callback) callback(_result);
}

}  // namespace Tavrinomek::Core
