/*
 * Draws the canvas once more, into memory, and keeps the square around the middle of its own
 * rectangle as a picture of 1080 by 1080 pixels. The result is stored before the callback runs, so
 * Result already gives the new picture there.
 */
#include "core/utils/Screenshooter.h"

#include "platform/canvas/Bitmap.h"
#include "platform/canvas/Display.h"
#include "platform/canvas/Drawings.h"
#include "platform/canvas/MemoryPainter.h"
#include "platform/scene/Fields.h"
#include "platform/scene/SceneObject.h"

namespace Tavrinomek::Core {

ENGINE_COMPONENT(Screenshooter)

Routine Screenshooter::Take(std::function<void(const Picture&)> callback) {
    co_await Wait::EndOfFrame();
    constexpr int Size = 1080;
    const Affine& toCanvas = Rect().ToCanvas();
    const Vector2 middle = toCanvas.Apply(Rect().LocalRect().Center());
    // Only the height counts, brought to canvas units: 300 high at a scale of 2 gives a side of
    // 600, whatever the width.
    const float side = toCanvas.YAxis.Length() * Rect().Size().Y;
    const Engine::Rect square{middle.X - side / 2, middle.Y - side / 2, side, side};

    const auto painter = std::make_shared<MemoryPainter>(Size, Size);
    const Drawings::AtOnce withAllDrawings;
    Display display;
    display.SetPainter(painter, square);
    display.Draw();
    Display::Instance().Refresh();  // the other one has taken note of all changes in its place

    const uint32_t* pixels = painter->Pixels();
    // The pixels are copied, so the picture doesn't depend on the painter.
    _result = Picture(
        std::make_shared<Bitmap>(Size, Size, std::vector<uint32_t>(pixels, pixels + Size * Size), "Screenshot"));
    if (callback) callback(_result);
}

}  // namespace Tavrinomek::Core
