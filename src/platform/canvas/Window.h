// The game's window. It shows the display, hands on what the player does, and gives the frames their pace.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "base/Math.h"

namespace Engine {

class Window {
public:
    static Window& Instance();
    Window();
    ~Window();

    // As large as told; else where it was closed the last time. At first it is 540 x 960, or smaller where the desktop
    // has no room for that. Throws when there is no screen.
    void Open(const std::string& title, std::optional<Vector2> size = {});

    // In task bars and window lists; an SVG file of assets/pictures.
    void SetIcon(const std::string& drawing);

    // Runs frames until the window is closed. Closing it first takes the focus from the game; so does hiding it, but
    // not another window in front.
    void Run();
    void Close();

    // Frames a second: 60, or fewer to save power.
    int FrameRate() const { return _frameRate; }
    void SetFrameRate(int framesASecond) { _frameRate = framesASecond; }

    // Typed letters arrive as TextEvents only in between.
    void StartTextInput();
    void StopTextInput();

    // Works without a window too.
    std::string ClipboardText() const;
    void SetClipboardText(const std::string& text);

private:
    struct Opened;

    std::unique_ptr<Opened> _opened;
    int _frameRate = 60;
    std::string _clipboard;
};

}  // namespace Engine
