#include "platform/canvas/Window.h"

#include <SDL.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "platform/base/FrameLoop.h"
#include "platform/canvas/InputEvents.h"
#include "platform/canvas/Shape.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Scenes.h"

namespace Engine {
namespace {

class FocusWitness : public Component {
public:
    std::vector<std::string> Heard;

protected:
    void OnApplicationFocus(bool hasFocus) override { Heard.push_back(hasFocus ? "focus" : "no focus"); }
    void OnApplicationPause(bool isPaused) override { Heard.push_back(isPaused ? "pause" : "resume"); }
};

void Push(SDL_WindowEventID event) {
    SDL_Event pushed{};
    pushed.type = SDL_WINDOWEVENT;
    pushed.window.event = event;
    SDL_PushEvent(&pushed);
}

void PushClick(int x, int y) {
    SDL_Event pushed{};
    pushed.type = SDL_MOUSEBUTTONDOWN;
    pushed.button.button = SDL_BUTTON_LEFT;
    pushed.button.x = x;
    pushed.button.y = y;
    SDL_PushEvent(&pushed);
}

TEST(Window, HandsOnWhatThePlayerDoesAndLosesTheFocusBeforeItCloses) {
    auto& window = Window::Instance();
    window.SetFrameRate(1000);
    window.Open("Test", Vector2{600, 960});  // 30 pixels too wide on either side
    auto& witness = Scenes::Instance().CreateRoot("root").AddComponent<FocusWitness>();
    std::vector<Vector2> clicks;
    InputEvents::Instance().Listen([&](const InputEvent& event) {
        if (const auto* pointer = std::get_if<PointerEvent>(&event)) clicks.push_back(pointer->Position);
    });

    FrameLoop::Instance().RunFrame(0.1);
    PushClick(300, 480);
    PushClick(30, 0);
    Push(SDL_WINDOWEVENT_FOCUS_LOST);  // another window is in front: the game goes on
    FrameLoop::Instance().RunFrame(0.1);
    EXPECT_THAT(clicks, testing::ElementsAre(Vector2{0, 0}, Vector2{-540, 960}));
    EXPECT_THAT(witness.Heard, testing::IsEmpty());

    Push(SDL_WINDOWEVENT_MINIMIZED);
    Push(SDL_WINDOWEVENT_RESTORED);
    Push(SDL_WINDOWEVENT_CLOSE);
    window.Run();
    EXPECT_THAT(witness.Heard, testing::ElementsAre("no focus", "pause", "resume", "focus", "no focus", "pause"));
}

}  // namespace
}  // namespace Engine
