// A page for the tests of widgets: it holds what a scene file says, and a finger that touches it.
#pragma once

#include <gtest/gtest.h>

#include "base/FrameLoop.h"
#include "platform/canvas/InputEvents.h"
#include "platform/input/Pointer.h"
#include "platform/scene/Resources.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Scenes.h"

namespace Tavrinomek::Common {

class WidgetTest : public testing::Test {
protected:
    WidgetTest() { Pointer::Instance(); }

    // Opens a page with these elements, whose origin is the middle of the canvas.
    SceneObject& Open(const std::string& elements) {
        static int s_count = 0;
        const std::string name = "Widgets" + std::to_string(++s_count);
        Resources::Instance().Define(ResourceKind::Scene, name, "<CanvasGroup>" + elements + "</CanvasGroup>");
        const auto load = Scenes::Instance().Load(name);
        _loop.RunFrame(Frame);
        _page = load.Scene.Roots().front();
        return *_page;
    }

    template <class T>
    T& Find() const {
        return *_page->FindInChildren<T>();
    }

    void Touch(PointerEvent::Action what, Vector2 position) {
        InputEvents::Instance().Send(PointerEvent{.What = what, .Position = position});
    }
    void Down(Vector2 position) { Touch(PointerEvent::Action::Down, position); }
    void Move(Vector2 position) { Touch(PointerEvent::Action::Move, position); }
    void Up(Vector2 position) { Touch(PointerEvent::Action::Up, position); }
    void Tap(Vector2 position) {
        Down(position);
        Up(position);
    }

    static constexpr double Frame = 1.0 / 64;
    FrameLoop& _loop = FrameLoop::Instance();
    Handle<SceneObject> _page;
};

}  // namespace Tavrinomek::Common
