// A player who sees only what is on the screen and does everything with a finger.
//
//     ScreenPlayer player;
//     player.Tap("Start new game");
//     while (player.CanMove()) player.MakeMove();
#pragma once

#include <gtest/gtest.h>

#include "base/FrameLoop.h"
#include "platform/canvas/InputEvents.h"
#include "platform/input/Pointer.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Scenes.h"
#include "tests/base/Waiting.h"

namespace Engine {
class Label;
}

namespace Tavrinomek::Common {

class BoneyardDiceView;
class PlayerDiceView;

class ScreenPlayer {
public:
    ScreenPlayer();

    void Wait(double seconds);
    template <class Condition>
    bool WaitUntil(Condition isSo, double longest = 20) {
        for (double waited = 0; waited < longest; waited += FrameTime) {
            if (isSo()) return true;
            Frame();
        }
        return false;
    }

    bool Sees(const std::string& text) { return FindText(text); }
    bool SeesSoon(const std::string& text) {
        return WaitUntil([&] { return Sees(text); }, 60);
    }
    void Tap(const char* text);  // once it can be tapped and has come to rest
    void Tap(Vector2 place);
    void TapWithTwoFingers(Vector2 place);
    void Drag(Vector2 from, Vector2 to);
    void PressEscape();

    // The visible views of a class, in all scenes.
    template <class View, class Condition>
    View* Find(Condition isMeant) const {
        for (auto* root : Scenes::Instance().Roots())
            for (auto* view : root->FindAllInChildren<View>())
                if (view->Object().IsActiveInHierarchy() && isMeant(*view)) return view;
        return nullptr;
    }
    static Vector2 PlaceOf(const Component& view) {
        return view.Rect().ToCanvas().Apply(view.Rect().LocalRect().Center());
    }

    // At the table.
    bool CanMove() const { return FindPlayable() || FindBoneyardDice(); }
    void MakeMove();  // by turns with taps and with a drag
    int Moves() const { return _moves; }

private:
    void Frame();
    void Touch(PointerEvent::Action what, Vector2 place);
    Label* FindText(const std::string& text) const;
    PlayerDiceView* FindPlayable() const;
    BoneyardDiceView* FindBoneyardDice() const;

    static constexpr double FrameTime = 1.0 / 30;
    int _moves = 0;
};

}  // namespace Tavrinomek::Common
