// What fingers and the mouse do to the elements on the screen.
//
// An event goes to the topmost graphic under the finger, and from there to the nearest element upwards that handles
// this kind of event; to that one only. Whoever got the press gets its end too. A finger that moves further than 10
// canvas pixels drags; when the drag goes to another element than the press, the pressed one is let go without a click.
// Of several elements that can be dragged and lie in each other, the one whom the way of the finger suits best gets it.
// On release comes first the end of the press, then the click, then the end of the drag. Only one finger at a time
// drags an element.
#pragma once

#include <map>
#include <optional>

#include "base/Handle.h"
#include "base/Math.h"
#include "platform/scene/Scenes.h"

namespace Engine {

class Component;
struct WheelEvent;

// One finger, as the element that it touches sees it. Finger 0 is the mouse or the first finger.
struct Touch {
    int Finger = 0;
    Vector2 Position;       // on the canvas, from its middle
    Vector2 PressPosition;  // where the finger went down
    Vector2 Movement;       // since the last event
    bool IsDragging = false;
    bool IsDragWanted = true;  // a receiver of OnDragBegin may clear it: then the next one upwards is asked

    Vector3 WorldPosition() const { return Position / UIRect::PixelsPerUnit; }
};

class PressHandler {
public:
    virtual ~PressHandler() = default;
    virtual void OnPointerDown(const Touch& /*touch*/) {}
    virtual void OnPointerUp(const Touch& /*touch*/) {}
    virtual void OnPointerCancel(const Touch& touch) { OnPointerUp(touch); }  // the game has lost the focus
};

class ClickHandler {
public:
    virtual ~ClickHandler() = default;
    virtual void OnPointerClick(const Touch& touch) = 0;
};

// How well a drag suits an element: a list that runs sideways has no use for one that goes upwards, and one that has
// reached its end leaves the finger to the page around it.
enum class DragFit { WrongWay, AtItsEnd, Good };

class DragHandler {
public:
    virtual ~DragHandler() = default;
    // A finger went down that may come to drag. Whoever was moving and is stopped by it returns true: then the finger
    // presses and clicks nothing.
    virtual bool CatchesFinger(const Touch& /*touch*/) { return false; }
    virtual DragFit FitOf(const Touch& /*touch*/) const { return DragFit::Good; }
    virtual void OnDragBegin(Touch& /*touch*/) {}
    virtual void OnDrag(const Touch& touch) = 0;
    virtual void OnDragEnd(const Touch& /*touch*/) {}
    virtual void OnDragCancel(const Touch& touch) { OnDragEnd(touch); }  // the finger never let go
};

class WheelHandler {
public:
    virtual ~WheelHandler() = default;
    virtual bool OnWheel(Vector2 notches) = 0;  // whether it had an effect; otherwise the next one upwards is asked
};

class Pointer {
public:
    static constexpr float DragDistance = 10;

    static Pointer& Instance();
    Pointer();

    // While something goes away from above, the player already means what comes to light below it. The last finger that
    // went down on what goes away is kept, and counts once it is gone.
    void HoldTouches() { _isHolding = true; }
    void DeliverTouches();

private:
    struct Finger {
        Touch State;
        Handle<Component> Pressed;
        Handle<Component> Clickable;
        std::vector<Handle<Component>> Draggable;  // the nearest first
        Handle<Component> Dragged;
    };

    struct HeldTouch {
        int Finger = 0;
        Vector2 Press;
        Vector2 Now;
        bool IsUp = false;
    };

    void Down(int finger, Vector2 position);
    void Move(int finger, Vector2 position);
    void Up(int finger, Vector2 position);
    void BeginDrag(Finger& finger);
    bool OfferDrag(const Handle<Component>& element, Touch touch);
    void Turn(const WheelEvent& wheel);
    void Cancel(int finger);

    std::map<int, Finger> _fingers;  // those that are down
    bool _isHolding = false;
    std::optional<HeldTouch> _held;
    Vector2 _lastPress;
    double _lastPressTime = -1;
    SceneId _lastScene;
};

}  // namespace Engine
