#include "tests/screens/ScreenPlayer.h"

#include "base/Math.h"
#include "platform/canvas/Display.h"
#include "platform/canvas/InputEvents.h"
#include "platform/canvas/Label.h"
#include "platform/input/Button.h"
#include "platform/input/Keyboard.h"
#include "platform/rooms/RoomClient.h"
#include "ui/table/BoardDiceView.h"
#include "ui/table/InteractableDiceView.h"

namespace Tavrinomek::Common {

ScreenPlayer::ScreenPlayer() {
    Pointer::Instance();
    Keyboard::Instance();
}

void ScreenPlayer::Wait(double seconds) {
    WaitUntil([] { return false; }, seconds);
}

void ScreenPlayer::Frame() { FrameLoop::Instance().RunFrame(FrameTime); }

// The one that a finger would reach.
Label* ScreenPlayer::FindText(const std::string& text) const {
    return Find<Label>([&](const Label& label) {
        const auto* touched = Display::Instance().Touched(PlaceOf(label));
        return label.Text() == text && touched &&
               touched->Object().FindInParents<Button>() == label.Object().FindInParents<Button>();
    });
}

void ScreenPlayer::Tap(const char* text) {
    std::optional<Vector2> place;
    const auto isAtRest = [&] {
        const Label* label = FindText(text);
        const auto before = std::exchange(place, label ? std::optional(PlaceOf(*label)) : std::nullopt);
        return place && before && (*place - *before).Length() < 10;
    };
    ASSERT_TRUE(WaitUntil(isAtRest)) << "nobody can tap on \"" << text << '"';
    Tap(*place);
}

void ScreenPlayer::Tap(Vector2 place) {
    Touch(PointerEvent::Action::Down, place);
    Touch(PointerEvent::Action::Up, place);
}

void ScreenPlayer::TapWithTwoFingers(Vector2 place) {
    for (const auto what : {PointerEvent::Action::Down, PointerEvent::Action::Up}) {
        for (const int finger : {0, 1})
            InputEvents::Instance().Send(PointerEvent{.What = what, .Finger = finger, .Position = place});
        Frame();
    }
}

void ScreenPlayer::Drag(Vector2 from, Vector2 to) {
    Touch(PointerEvent::Action::Down, from);
    for (int step = 1; step <= 8; ++step) Touch(PointerEvent::Action::Move, Lerp(from, to, float(step) / 8));
    Touch(PointerEvent::Action::Up, to);
}

void ScreenPlayer::PressEscape() {
    InputEvents::Instance().Send(KeyEvent{Key::Escape});
    Frame();
}

void ScreenPlayer::Touch(PointerEvent::Action what, Vector2 place) {
    InputEvents::Instance().Send(PointerEvent{.What = what, .Position = place});
    Frame();
}

PlayerDiceView* ScreenPlayer::FindPlayable() const {
    return Find<PlayerDiceView>([](auto& place) { return place.IsClickable() && place.Dice().CanBePlacedOnBoard; });
}

BoneyardDiceView* ScreenPlayer::FindBoneyardDice() const {
    return Find<BoneyardDiceView>([](auto& place) { return place.IsClickable(); });
}

void ScreenPlayer::MakeMove() {
    const bool drags = ++_moves % 2 == 0;
    if (const auto* dice = FindPlayable()) {
        const auto connections = dice->Dice().Dice.Connections;
        const Vector2 from = PlaceOf(*dice);
        if (drags) {
            const auto* target = connections.empty() ? nullptr : Find<BoardDiceView>([&](auto& place) {
                return place.BoardDice().Dice == connections.back().Target;
            });
            return Drag(from, target ? PlaceOf(*target) : Vector2(0, 100));
        }
        Tap(from);
        const auto* place = Find<BoardDiceView>(
            [](auto& board) { return board.BoardDice().SelectionState == BoardDiceSelectionState::Question; });
        if (place) Tap(PlaceOf(*place));
    } else if (const auto* drawn = FindBoneyardDice()) {
        drags ? Drag(PlaceOf(*drawn), PlaceOf(*drawn) + Vector2(0, -500)) : Tap(PlaceOf(*drawn));
    }
}

}  // namespace Tavrinomek::Common
