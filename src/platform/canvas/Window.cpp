/*
 * Opens the game's window with SDL, brings the picture of Display into it and passes the player's
 * input on. Window::Open builds an Opened, which owns SDL's window and renderer, and adds steps to
 * the FrameLoop that read events, draw, and then show the picture and wait. Run drives that loop
 * until IsClosing is set. With a graphics card a CardPainter does the drawing; otherwise a
 * MemoryPainter does, and the changed areas are copied into the window. Those areas collect in
 * Drawn until they are shown, and MakePainter has to run again when the size changes or the card
 * loses its textures.
 */
#include "platform/canvas/Window.h"

#include <sstream>

#include <SDL.h>
#include <SDL_image.h>

#include "base/Clock.h"
#include "base/FrameLoop.h"
#include "base/Singletons.h"
#include "platform/canvas/CardPainter.h"
#include "platform/canvas/Display.h"
#include "platform/canvas/Drawings.h"
#include "platform/canvas/InputEvents.h"
#include "platform/canvas/MemoryPainter.h"
#include "platform/canvas/WindowGround.h"
#include "platform/device/Preferences.h"
#include "platform/scene/Resources.h"
#include "platform/scene/Scenes.h"

namespace Engine {

namespace {

using RealClock = std::chrono::steady_clock;

// Enough to follow a game online and to be told when it is one's turn.
constexpr int HiddenFrameRate = 10;

// SDL or OpenGL without a graphics card: slower than drawing into memory ourselves, and SDL can't draw all of it.
bool IsCardImitated(SDL_Renderer* card) {
    SDL_RendererInfo info{};
    if (SDL_GetRendererInfo(card, &info) == 0 && (info.flags & SDL_RENDERER_SOFTWARE)) return true;
    using GetString = const unsigned char* (*)(unsigned);
    constexpr unsigned Renderer = 0x1F01;
    // Looked up while running, so nothing here has to be linked with OpenGL.
    const auto getString = reinterpret_cast<GetString>(SDL_GL_GetProcAddress("glGetString"));
    const auto* name = getString ? reinterpret_cast<const char*>(getString(Renderer)) : nullptr;
    // Without an answer the card counts as a real one.
    if (!name) return false;
    const std::string_view text = name;
    return text.find("llvmpipe") != text.npos || text.find("softpipe") != text.npos ||
           text.find("Software") != text.npos;
}

// The letter that a key stands for in commands: on a keyboard with other letters than Latin ones, the one that it has
// on most others.
SDL_Keycode CommandLetter(const SDL_Keysym& pressed) {
    // With a Cyrillic layout the key of C gives a letter beyond 0x80, so its position counts:
    // SDLK_a + 2 is SDLK_c. A Latin layout with other positions keeps its own letters.
    const bool isLetterKey = pressed.scancode >= SDL_SCANCODE_A && pressed.scancode <= SDL_SCANCODE_Z;
    const bool isLatin = pressed.sym < 0x80;
    return isLetterKey && !isLatin ? SDLK_a + (pressed.scancode - SDL_SCANCODE_A) : pressed.sym;
}

// AltGr may arrive as Ctrl with Alt, or as a mode of its own; it types characters and so mustn't
// count as a command.
bool IsCommand(int modifiers) { return (modifiers & KMOD_CTRL) && !(modifiers & (KMOD_ALT | KMOD_MODE)); }

std::optional<Key> KeyOf(const SDL_Keysym& pressed) {
    // A command that isn't listed goes on to the second switch: Ctrl with the left arrow is still
    // Left.
    if (IsCommand(pressed.mod)) {
        switch (CommandLetter(pressed)) {
            case SDLK_c: return Key::Copy;
            case SDLK_x: return Key::Cut;
            case SDLK_v: return Key::Paste;
            case SDLK_a: return Key::SelectAll;
        }
    }
    switch (pressed.sym) {
        case SDLK_ESCAPE:
        case SDLK_AC_BACK: return Key::Escape;
        case SDLK_RETURN:
        case SDLK_KP_ENTER: return Key::Enter;
        case SDLK_BACKSPACE: return Key::Backspace;
        case SDLK_DELETE: return Key::Delete;
        case SDLK_LEFT: return Key::Left;
        case SDLK_RIGHT: return Key::Right;
        case SDLK_HOME: return Key::Home;
        case SDLK_END: return Key::End;
        case SDLK_KP_0: return Key::Keypad0;
        case SDLK_KP_1: return Key::Keypad1;
        case SDLK_KP_2: return Key::Keypad2;
        case SDLK_KP_3: return Key::Keypad3;
        case SDLK_KP_9: return Key::Keypad9;
        case SDLK_KP_PLUS: return Key::KeypadPlus;
        case SDLK_KP_MINUS: return Key::KeypadMinus;
        default: return std::nullopt;
    }
}

// Where SDL finds no screen it takes to memory, which serves only those who have asked for it.
bool IsInvisible() {
    const char* driver = SDL_GetCurrentVideoDriver();
    return driver && std::string_view(driver) == "offscreen" && !std::getenv("SDL_VIDEODRIVER");
}

// A scene without roots counts as one that is still on its way.
bool IsAnySceneComing() {
    const auto& scenes = Scenes::Instance();
    for (int i = 0; i < scenes.Count(); ++i)
        if (scenes.At(i).Roots().empty()) return true;
    return false;
}

SDL_Rect InTheMiddle(Vector2 size) {
    return {SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, int(size.X), int(size.Y)};
}

SDL_Rect UsualPlace() {
    constexpr Vector2 Size{540, 960};
    constexpr float TitleBar = 40;
    SDL_Rect room;
    if (SDL_GetDisplayUsableBounds(0, &room) != 0) return InTheMiddle(Size);
    // Shrinks to fit but never grows: a room of 1280 by 720 allows (720 - 40) / 960, about 0.71,
    // which gives roughly 382 by 680.
    return InTheMiddle(Size * std::min({1.0f, float(room.w) / Size.X, (float(room.h) - TitleBar) / Size.Y}));
}

constexpr const char* PlaceKey = "window";

// Has to run while the window still exists. KeptPlace reads the four numbers back in the same
// order.
void KeepPlace(SDL_Window* window) {
    SDL_Rect place;
    SDL_GetWindowPosition(window, &place.x, &place.y);
    SDL_GetWindowSize(window, &place.w, &place.h);
    int left = 0;
    int top = 0;
    SDL_GetWindowBordersSize(window, &top, &left, nullptr, nullptr);
    // Without this the window would wander by the width of its borders at each start: contents at
    // 108, 130 within borders of 8 and 30 are kept as 100, 100.
    place.x -= left;  // a window is put by its frame
    place.y -= top;
    Preferences::Instance().SetText(PlaceKey, fmt::format("{} {} {} {}", place.x, place.y, place.w, place.h));
}

// The place of the last time, unless the screen that it was on is gone.
std::optional<SDL_Rect> KeptPlace() {
    SDL_Rect place{};
    std::istringstream kept(Preferences::Instance().GetText(PlaceKey));
    // Nothing kept yet, or something that isn't four numbers, means no place.
    if (!(kept >> place.x >> place.y >> place.w >> place.h)) return {};
    for (int screen = 0; screen < SDL_GetNumVideoDisplays(); ++screen) {
        SDL_Rect room;
        SDL_Rect seen;
        if (SDL_GetDisplayUsableBounds(screen, &room) != 0 || !SDL_IntersectRect(&place, &room, &seen)) continue;
        // More than half of it must lie on one screen both ways: of 540 by 960, at least 271 by
        // 481. A window split evenly between two screens goes back to the usual place.
        if (seen.w > place.w / 2 && seen.h > place.h / 2) return place;
    }
    return {};
}

}  // namespace

struct Window::Opened {
    Opened(const std::string& title, std::optional<Vector2> size);
    ~Opened();

    void ReadEvents();
    void Read(const SDL_Event& event);
    void ReadWindowEvent(const SDL_WindowEvent& event);
    void ReadMouse(PointerEvent::Action action, int x, int y);
    void ReadFinger(PointerEvent::Action action, const SDL_TouchFingerEvent& event);
    void SetHasFocus(bool hasFocus);

    void MakePainter();
    void DrawDisplay();
    void Appear();
    void Show();
    void CopyFrom(const MemoryPainter& painter);
    void WaitForNextFrame(int frameRate);
    Vector2 ToCanvas(float x, float y) const;

    SDL_Window* Frame = nullptr;
    SDL_Renderer* Card = nullptr;  // none: drawn in memory
    std::shared_ptr<Painter> Target;
    // In pixels of Target; DrawDisplay adds to it and Show empties it.
    std::vector<PixelRect> Drawn;  // since the window was last brought up to date
    uint32_t Ground = 0xFFFFFF;    // the colour at the edge, which a growing window goes on with
    // True at the start, so the first Show brings the whole picture.
    bool IsUncovered = true;       // the window has lost what it showed
    bool HasAppeared = false;

    std::vector<std::optional<SDL_FingerID>> Fingers;  // by the number that the game knows them by
    // Follows whether the window is in sight, not the keyboard: it turns false when the window is
    // minimized or hidden, and at the end of Run.
    bool HasFocus = true;
    bool IsClosing = false;
    bool KeepsPlace = false;
    RealClock::time_point NextFrame = RealClock::now();
};

Window& Window::Instance() { return Singletons::Get<Window>(); }
Window::Window() = default;
Window::~Window() = default;

void Window::Open(const std::string& title, std::optional<Vector2> size) {
    _opened = std::make_unique<Opened>(title, size);
    Drawings::Instance().SetDrawsBeside(true);
    auto& loop = FrameLoop::Instance();
    const auto add = [&](FramePhase phase, auto action) {
        // The steps look at _opened each time and do nothing while there is no window.
        loop.AddStep(phase, [this, action] {
            if (_opened) action(*_opened);
        });
    };
    add(FramePhase::Input, [](Opened& opened) { opened.ReadEvents(); });
    add(FramePhase::Draw, [](Opened& opened) { opened.DrawDisplay(); });
    add(FramePhase::Present, [this](Opened& opened) {
        opened.Show();
        // Both are read anew in each frame, so a changed rate or a hidden window takes effect at
        // once.
        opened.WaitForNextFrame(opened.HasFocus ? _frameRate : HiddenFrameRate);
    });
}

// Needs a window that has been opened.
void Window::SetIcon(const std::string& drawing) {
    constexpr int Size = 128;
    // SDL reads straight from this text without copying it, so it is declared before the source
    // and outlives it.
    const std::string file = Resources::Instance().Read(ResourceKind::Picture, drawing);
    const std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)> source(SDL_RWFromConstMem(file.data(), int(file.size())),
                                                                    SDL_RWclose);
    SDL_Surface* icon = IMG_LoadSizedSVG_RW(source.get(), Size, Size);
    SDL_SetWindowIcon(_opened->Frame, icon);
    // SDL has made its own copy of the icon by now.
    SDL_FreeSurface(icon);
}

void Window::Run() {
    auto last = RealClock::now();
    while (_opened && !_opened->IsClosing) {
        const auto now = RealClock::now();
        // Counted from the start of one frame to the start of the next, so the waiting at the end
        // is included; the first frame gets almost 0.
        FrameLoop::Instance().RunFrame(std::chrono::duration<double>(now - last).count());
        last = now;
    }
    if (!_opened) return;
    // Skipped when Open was told a size, so that such a run doesn't overwrite the place kept from
    // a usual one.
    if (_opened->KeepsPlace) KeepPlace(_opened->Frame);
    // Lets the scenes hear of the lost focus and the pause a last time, unless the window was
    // already out of sight.
    _opened->SetHasFocus(false);
}

void Window::Close() {
    // Only a mark: the frame under way is finished before Run leaves its loop.
    if (_opened) _opened->IsClosing = true;
}

void Window::StartTextInput() {
    if (_opened) SDL_StartTextInput();
}

void Window::StopTextInput() {
    if (_opened) SDL_StopTextInput();
}

std::string Window::ClipboardText() const {
    // Without a window, copying and pasting work within the game alone, by way of what
    // SetClipboardText has kept.
    if (!_opened) return _clipboard;
    char* text = SDL_GetClipboardText();
    // Copied first, since the text is SDL's and has to be given back with SDL_free.
    const std::string copy = text ? text : "";
    SDL_free(text);
    return copy;
}

void Window::SetClipboardText(const std::string& text) {
    _clipboard = text;
    if (_opened) SDL_SetClipboardText(text.c_str());
}

Window::Opened::Opened(const std::string& title, std::optional<Vector2> told) {
    // Otherwise SDL would report each touch as a mouse too, and it would arrive through both
    // ReadFinger and ReadMouse.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    // The click that brings the window to the front also counts in the game.
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0 || IsInvisible())
        throw std::runtime_error("There is no screen for the game's window: start the game on a desktop.");
    // A told size goes before the kept place, and that before the usual one.
    const SDL_Rect place = told ? InTheMiddle(*told) : KeptPlace().value_or(UsualPlace());
    KeepsPlace = !told;
    const auto open = [&] {
        Frame = SDL_CreateWindow(title.c_str(), place.x, place.y, place.w, place.h,
                                 SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | SDL_WINDOW_HIDDEN);
        if (!Frame) throw std::runtime_error(std::string("can't open a window: ") + SDL_GetError());
    };
    const auto takeCard = [&] {
        Card = SDL_CreateRenderer(Frame, -1,
                                  SDL_RENDERER_ACCELERATED | SDL_RENDERER_TARGETTEXTURE | SDL_RENDERER_PRESENTVSYNC);
    };
    open();
    takeCard();
    // The trial with a card is made while the window is hidden, so the player sees nothing of it.
    // Drawing in memory then gets a fresh window that never had a renderer.
    if (!Card || IsCardImitated(Card)) {
        SDL_DestroyRenderer(std::exchange(Card, nullptr));
        SDL_DestroyWindow(Frame);
        open();
        // Some desktops show only what a card has drawn, be it an imitated one.
        if (!SDL_GetWindowSurface(Frame)) takeCard();
    }
    SDL_SetWindowMinimumSize(Frame, 270, 480);
    // On desktops SDL begins with text input switched on; here it waits for StartTextInput.
    SDL_StopTextInput();
    MakePainter();
}

Window::Opened::~Opened() {
    // Display and Target share the painter, so both let go of it before the renderer goes, and the
    // renderer goes before its window.
    Display::Instance().SetPainter(nullptr);
    Target = nullptr;
    SDL_DestroyRenderer(Card);
    SDL_DestroyWindow(Frame);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

// Called at the start, after each change of size and when the card has lost its textures or
// device. It leaves Display and Target with the same painter.
void Window::Opened::MakePainter() {
    if (Card) {
        Display::Instance().SetPainter(nullptr);
        Target = nullptr;  // gives its textures back first
        Target = std::make_shared<CardPainter>(Card);
    } else {
        // Asked for again each time, because a change of size makes SDL's former surface invalid.
        const SDL_Surface* surface = SDL_GetWindowSurface(Frame);
        if (!surface) throw std::runtime_error(std::string("can't draw into the window: ") + SDL_GetError());
        Target = std::make_shared<MemoryPainter>(surface->w, surface->h);
    }
    Display::Instance().SetPainter(Target);
}

void Window::Opened::DrawDisplay() {
    // Nothing is drawn while the window is out of sight, though events and the other steps of the
    // loop go on.
    if (!HasFocus) return;
    if (!HasAppeared) return Appear();
    const auto areas = Display::Instance().Draw();
    // Added rather than replaced, so that areas not yet shown aren't lost.
    Drawn.insert(Drawn.end(), areas.begin(), areas.end());
}

// What the player sees first has all its scenes and drawings.
void Window::Opened::Appear() {
    // Tried again in each frame; until then the window stays hidden.
    if (IsAnySceneComing()) return;
    const Drawings::AtOnce withAllDrawings;
    // The areas it returns aren't needed: IsUncovered is still set, so Show takes the whole
    // picture.
    Display::Instance().Draw();
    SDL_ShowWindow(Frame);
    HasAppeared = true;
}

void Window::Opened::Show() {
    if (!HasAppeared) return;
    // Replaces the single areas, which lie within the whole anyway; the exchange makes sure that
    // it happens once for each loss.
    if (std::exchange(IsUncovered, false)) Drawn = {{0, 0, Target->Width(), Target->Height()}};
    // An unchanged picture costs no copying and no presenting.
    if (Drawn.empty()) return;
    if (auto* card = dynamic_cast<CardPainter*>(Target.get()))
        card->Show();
    else
        CopyFrom(static_cast<const MemoryPainter&>(*Target));
    Drawn.clear();
}

void Window::Opened::CopyFrom(const MemoryPainter& painter) {
    // Only wraps the painter's pixels without copying them. The blit merely reads them, so the
    // const_cast changes nothing, and SDL_FreeSurface leaves them to the painter.
    SDL_Surface* picture =
        SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint32_t*>(painter.Pixels()), painter.Width(), painter.Height(),
                                           32, painter.Width() * 4, SDL_PIXELFORMAT_RGB888);
    SDL_Surface* surface = SDL_GetWindowSurface(Frame);
    std::vector<SDL_Rect> areas;
    for (const auto& area : Drawn) {
        SDL_Rect rect{area.Left, area.Top, area.Right - area.Left, area.Bottom - area.Top};
        // Kept before the blit, which may write a clipped rectangle back into rect.
        areas.push_back(rect);
        SDL_BlitSurface(picture, &rect, surface, &rect);
    }
    SDL_FreeSurface(picture);
    SDL_UpdateWindowSurfaceRects(Frame, areas.data(), int(areas.size()));
    // The last pixel of the middle row: with 4 by 6 pixels it is 4 * (3 + 1) - 1 = 15, in row 3
    // and column 3. The mask leaves only the colour to compare.
    const uint32_t edge = painter.Pixels()[painter.Width() * (painter.Height() / 2 + 1) - 1] & 0xFFFFFF;
    if (std::exchange(Ground, edge) != edge) SetWindowGround(Frame, edge);
}

void Window::Opened::WaitForNextFrame(int frameRate) {
    using namespace std::chrono;
    // The clamp keeps a rate of 0 from dividing by zero; a rate of 60 gives about 16.7 ms.
    const auto frame = duration_cast<RealClock::duration>(duration<double>(1.0 / std::clamp(frameRate, 1, 1000)));
    // The graphics card waits for the screen itself; sleeping up to the last moment would miss its turn.
    const auto early = Card ? milliseconds(4) : milliseconds(0);
    // Keeps a steady beat, yet falls behind by one frame at most: after a halt of a second the
    // game doesn't rush through all the frames it has missed.
    NextFrame = std::max(NextFrame + frame, RealClock::now() - frame);
    std::this_thread::sleep_until(NextFrame - early);
}

void Window::Opened::ReadEvents() {
    // Takes all events that are waiting, so that none lags behind by a frame.
    for (SDL_Event event; SDL_PollEvent(&event);) Read(event);
}

void Window::Opened::Read(const SDL_Event& event) {
    using Action = PointerEvent::Action;
    const auto& input = InputEvents::Instance();
    switch (event.type) {
        case SDL_QUIT: IsClosing = true; break;
        case SDL_WINDOWEVENT: ReadWindowEvent(event.window); break;
        case SDL_RENDER_TARGETS_RESET:
        // The textures or the whole device are lost, so a new painter takes the place of the old
        // one.
        case SDL_RENDER_DEVICE_RESET: MakePainter(); break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (event.button.button == SDL_BUTTON_LEFT)
                ReadMouse(event.type == SDL_MOUSEBUTTONDOWN ? Action::Down : Action::Up, event.button.x,
                          event.button.y);
            break;
        // Sent whether a button is held or not.
        case SDL_MOUSEMOTION: ReadMouse(Action::Move, event.motion.x, event.motion.y); break;
        case SDL_MOUSEWHEEL: {
            int x = 0;
            int y = 0;
            // The position is asked for separately and turned into canvas units like that of any
            // pointer.
            SDL_GetMouseState(&x, &y);
            input.Send(WheelEvent{ToCanvas(float(x), float(y)), {event.wheel.preciseX, event.wheel.preciseY}});
            break;
        }
        case SDL_FINGERDOWN: ReadFinger(Action::Down, event.tfinger); break;
        case SDL_FINGERMOTION: ReadFinger(Action::Move, event.tfinger); break;
        case SDL_FINGERUP: ReadFinger(Action::Up, event.tfinger); break;
        case SDL_KEYDOWN:
            if (const auto key = KeyOf(event.key.keysym))
                input.Send(KeyEvent{*key, event.key.repeat != 0, (event.key.keysym.mod & KMOD_SHIFT) != 0});
            break;
        case SDL_TEXTINPUT:
            // While a command is held, its letter mustn't be typed as well; characters made with
            // AltGr still pass.
            if (!IsCommand(SDL_GetModState())) input.Send(TextEvent{event.text.text});
            break;
    }
}

void Window::Opened::ReadWindowEvent(const SDL_WindowEvent& event) {
    switch (event.event) {
        case SDL_WINDOWEVENT_SIZE_CHANGED: MakePainter(); break;
        case SDL_WINDOWEVENT_EXPOSED: IsUncovered = true; break;
        case SDL_WINDOWEVENT_MINIMIZED:
        case SDL_WINDOWEVENT_HIDDEN: SetHasFocus(false); break;
        case SDL_WINDOWEVENT_RESTORED:
        case SDL_WINDOWEVENT_SHOWN: SetHasFocus(true); break;
        case SDL_WINDOWEVENT_CLOSE: IsClosing = true; break;
    }
}

void Window::Opened::ReadMouse(PointerEvent::Action action, int x, int y) {
    // The mouse is pointer 0, a number that the first finger gets as well.
    InputEvents::Instance().Send(PointerEvent{action, 0, ToCanvas(float(x), float(y))});
}

void Window::Opened::ReadFinger(PointerEvent::Action action, const SDL_TouchFingerEvent& event) {
    auto finger = std::find(Fingers.begin(), Fingers.end(), event.fingerId);
    if (finger == Fingers.end()) {
        // A finger whose touch wasn't seen to begin is left out.
        if (action != PointerEvent::Action::Down) return;
        // The lowest free number is taken: if fingers 0 and 1 are down and 0 is lifted, the next
        // one becomes 0, while the other stays 1.
        finger = std::find(Fingers.begin(), Fingers.end(), std::nullopt);
        // The iterator is taken anew, as the vector may have moved its contents while growing.
        if (finger == Fingers.end()) finger = Fingers.emplace(finger);
        *finger = event.fingerId;
    }
    int width = 0;
    int height = 0;
    SDL_GetWindowSize(Frame, &width, &height);
    // SDL gives the place of a finger as a share of the window from 0 to 1, and ToCanvas expects
    // window units.
    const Vector2 place = ToCanvas(event.x * float(width), event.y * float(height));
    const int number = int(finger - Fingers.begin());
    // Freed only after its number is worked out, so the event still carries it.
    if (action == PointerEvent::Action::Up) *finger = std::nullopt;
    InputEvents::Instance().Send(PointerEvent{action, number, place});
}

void Window::Opened::SetHasFocus(bool hasFocus) {
    // Minimizing and hiding may both be reported; the scenes hear only of a real change.
    if (std::exchange(HasFocus, hasFocus) == hasFocus) return;
    InputEvents::Instance().Send(FocusEvent{hasFocus});
    // On return the pause ends before the focus comes back; on leaving, the focus goes before the
    // pause begins.
    if (hasFocus) Scenes::Instance().NotifyPause(false);
    Scenes::Instance().NotifyFocus(hasFocus);
    if (!hasFocus) Scenes::Instance().NotifyPause(true);
}

// Where the player points, on a screen that may have more pixels than its desktop counts.
Vector2 Window::Opened::ToCanvas(float x, float y) const {
    int width = 0;
    int height = 0;
    SDL_GetWindowSize(Frame, &width, &height);
    // A window 540 units wide with 1080 pixels turns x = 100 into pixel 200. The max below keeps
    // an empty window from dividing by zero.
    const Vector2 pixels{float(Target->Width()), float(Target->Height())};
    return Display::Instance().ToCanvas(
        {x * pixels.X / float(std::max(1, width)), y * pixels.Y / float(std::max(1, height))});
}

}  // namespace Engine
