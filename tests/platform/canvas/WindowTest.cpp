/*
 * Events are put into SDL's own queue and the window is driven by single frames or by Run, so the
 * tests see what the rest of the game would hear. They check how clicks are converted to canvas
 * units, the order of focus and pause messages, the moment the window appears, and which keys
 * count as commands. Pushed events take effect when the next frame handles the queue, so each push
 * comes before the frame that is meant to see it.
 */
#include "platform/canvas/Window.h"

#include <SDL.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/FrameLoop.h"
#include "platform/canvas/InputEvents.h"
#include "platform/canvas/Shape.h"
#include "platform/scene/Resources.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Scenes.h"

namespace Engine {
namespace {

// Writes down focus and pause messages in one list, so that their order to each other can be
// checked and not just their number.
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

// Takes pixels of the window, counted from its upper left corner, unlike the canvas units that
// listeners receive.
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
    // The height decides the scale: 960 / 1920 is 0.5, so the canvas is 540 wide with 30 left over
    // at each side. Pixel (30, 0) is therefore its upper left corner, (-540, 960).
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

    // All three must be queued before Run, which returns only after the close. Leaving gives up
    // the focus before the pause, and coming back resumes before the focus returns.
    Push(SDL_WINDOWEVENT_MINIMIZED);
    Push(SDL_WINDOWEVENT_RESTORED);
    Push(SDL_WINDOWEVENT_CLOSE);
    window.Run();
    EXPECT_THAT(witness.Heard, testing::ElementsAre("no focus", "pause", "resume", "focus", "no focus", "pause"));
}

TEST(Window, AppearsWithItsFirstWholePicture) {
    Window::Instance().Open("Test");
    auto& resources = Resources::Instance();
    resources.Define(ResourceKind::Picture, "Red",
                     "<svg width='8' height='8'><path fill='#FF0000' d='M0 0h8v8H0z'/></svg>");
    resources.Define(ResourceKind::Scene, "Late", R"(<Image picture="Red" size="400, 400"/>)");
    const auto late = Scenes::Instance().Load("Late");
    // Holding the load keeps the scene unfinished for as many frames as the test wants, until
    // Release.
    late.Hold();
    SDL_Window* window = nullptr;
    // SDL numbers windows upwards from 1, and earlier tests may have used some numbers up. The
    // search ends only if a window is open, so Open has to come first.
    for (uint32_t id = 1; !window; ++id) window = SDL_GetWindowFromID(id);
    const auto isSeen = [&] { return (SDL_GetWindowFlags(window) & SDL_WINDOW_SHOWN) != 0; };

    FrameLoop::Instance().RunFrame(0.1);
    EXPECT_FALSE(isSeen()) << "without its scene";
    late.Release();
    FrameLoop::Instance().RunFrame(0.1);
    EXPECT_TRUE(isSeen());
    const SDL_Surface& shown = *SDL_GetWindowSurface(window);
    // The pitch is the length of a row in bytes and may exceed width times 4. The mask below drops
    // the top byte, which carries no colour.
    const auto* middle = static_cast<const uint8_t*>(shown.pixels) + shown.h / 2 * shown.pitch + shown.w / 2 * 4;
    EXPECT_EQ(*reinterpret_cast<const uint32_t*>(middle) & 0xFFFFFF, 0xFF0000u) << "without its drawing";
}

TEST(Window, CommandsWorkOnKeyboardsOfAllLanguagesAndWriteNothing) {
    Window::Instance().Open("Test");
    std::vector<Key> keys;
    std::string typed;
    InputEvents::Instance().Listen([&](const InputEvent& event) {
        if (const auto* key = std::get_if<KeyEvent>(&event)) keys.push_back(key->Which);
        if (const auto* text = std::get_if<TextEvent>(&event)) typed += text->Text;
    });
    // Sends a key press together with the text the system would deliver for it, and returns what
    // was typed. The modifiers are set before the frame handles the queue and cleared after it, or
    // they would leak into the next press.
    const auto press = [&](SDL_Keycode letter, SDL_Scancode place, int modifiers) {
        SDL_Event key{};
        key.type = SDL_KEYDOWN;
        key.key.keysym = {place, letter, uint16_t(modifiers), 0};
        SDL_PushEvent(&key);
        SDL_Event text{};
        text.type = SDL_TEXTINPUT;
        text.text.text[0] = 'x';
        SDL_PushEvent(&text);
        SDL_SetModState(SDL_Keymod(modifiers));
        FrameLoop::Instance().RunFrame(0.1);
        SDL_SetModState(KMOD_NONE);
        return std::exchange(typed, {});
    };
    constexpr int CyrillicEm = 0x43c;
    EXPECT_EQ(press(SDLK_v, SDL_SCANCODE_V, KMOD_LCTRL), "");
    // A letter outside the Latin alphabet can't name a command, so the place of the key decides.
    // On the French keyboard the letter wins: an A in the place of Q selects all.
    EXPECT_EQ(press(CyrillicEm, SDL_SCANCODE_V, KMOD_LCTRL), "");
    EXPECT_EQ(press(SDLK_a, SDL_SCANCODE_Q, KMOD_LCTRL), "");  // a French keyboard
    EXPECT_THAT(keys, testing::ElementsAre(Key::Paste, Key::Paste, Key::SelectAll));
    EXPECT_EQ(press(SDLK_q, SDL_SCANCODE_Q, KMOD_LCTRL | KMOD_RALT), "x");  // AltGr writes letters
}

}  // namespace
}  // namespace Engine
