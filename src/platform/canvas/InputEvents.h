// What the player does with finger, mouse and keyboard, as plain records. The window sends them in the first phase of a
// frame; a test sends them itself.
#pragma once

#include <functional>
#include <string>
#include <variant>
#include <vector>

#include "base/Math.h"

namespace Engine {

struct PointerEvent {
    enum class Action { Down, Move, Up };

    Action What;
    int Finger = 0;    // 0 is the mouse or the first finger
    Vector2 Position;  // on the canvas, from its middle
};

struct WheelEvent {
    Vector2 Position;
    Vector2 Distance;  // in notches; up and right are positive
};

enum class Key {
    Escape,
    Enter,
    Backspace,
    Delete,
    Left,
    Right,
    Home,
    End,
    Copy,
    Cut,
    Paste,
    SelectAll,
    Keypad0,
    Keypad1,
    Keypad2,
    Keypad3,
    Keypad9,
    KeypadPlus,
    KeypadMinus
};

struct KeyEvent {
    Key Which;
    bool IsRepeated = false;  // the key is held down
    bool IsWithShift = false;
};

struct TextEvent {
    std::string Text;  // typed letters in UTF-8
};

// The window was minimised, hidden or closed, or is back. Scenes hear of it by themselves; here it ends what fingers
// had begun.
struct FocusEvent {
    bool HasFocus;
};

using InputEvent = std::variant<PointerEvent, WheelEvent, KeyEvent, TextEvent, FocusEvent>;

class InputEvents {
public:
    static InputEvents& Instance();

    void Send(const InputEvent& event) const;
    void Listen(std::function<void(const InputEvent&)> listener) { _listeners.push_back(std::move(listener)); }

private:
    std::vector<std::function<void(const InputEvent&)>> _listeners;
};

}  // namespace Engine
