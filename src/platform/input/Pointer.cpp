#include "platform/input/Pointer.h"

#include "base/Clock.h"
#include "base/Guard.h"
#include "base/Singletons.h"
#include "platform/canvas/Display.h"
#include "platform/canvas/Graphic.h"
#include "platform/canvas/InputEvents.h"
#include "platform/input/Keyboard.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Scenes.h"

namespace Engine {

namespace {

constexpr double DoubleClickTime = 0.4;

// The components upwards that are on and handle this kind of event, the nearest first.
template <class Handler>
std::vector<Handle<Component>> FindHandlers(const SceneObject* object) {
    std::vector<Handle<Component>> handlers;
    for (; object; object = object->Parent())
        for (const auto& component : object->Components())
            if (component->IsOn() && dynamic_cast<Handler*>(component.get())) handlers.push_back(component.get());
    return handlers;
}

template <class Handler>
Handle<Component> FindHandler(const SceneObject* object) {
    const auto handlers = FindHandlers<Handler>(object);
    return handlers.empty() ? nullptr : handlers.front();
}

const SceneObject* TouchedObject(Vector2 position) {
    const Graphic* touched = Display::Instance().Touched(position);
    return touched ? &touched->Object() : nullptr;
}

// An element that was switched off or destroyed meanwhile drops out, and so does one whose scene has begun to leave.
template <class Handler, class Call>
void Tell(const Handle<Component>& element, Call call) {
    Component* component = element.Get();
    if (!component || !component->IsOn() || Scenes::Instance().IsLeaving(component->Object().Scene())) return;
    const auto held = component->shared_from_this();
    Guarded("pointer", [&] { call(dynamic_cast<Handler&>(*component)); });
}

}  // namespace

Pointer& Pointer::Instance() { return Singletons::Get<Pointer>(); }

Pointer::Pointer() {
    InputEvents::Instance().Listen([this](const InputEvent& event) {
        if (const auto* pointer = std::get_if<PointerEvent>(&event)) {
            switch (pointer->What) {
                case PointerEvent::Action::Down: return Down(pointer->Finger, pointer->Position);
                case PointerEvent::Action::Move: return Move(pointer->Finger, pointer->Position);
                case PointerEvent::Action::Up: return Up(pointer->Finger, pointer->Position);
            }
        } else if (const auto* wheel = std::get_if<WheelEvent>(&event)) {
            Turn(*wheel);
        } else if (const auto* focus = std::get_if<FocusEvent>(&event); focus && !focus->HasFocus) {
            _held.reset();
            while (!_fingers.empty()) Cancel(_fingers.begin()->first);
        }
    });
}

void Pointer::Down(int number, Vector2 position) {
    Cancel(number);  // another program may have kept its release from us
    const SceneObject* object = TouchedObject(position);
    const SceneId scene = object ? object->Scene() : SceneId();
    const double now = Clock::Instance().RealSinceStart();
    _held.reset();
    // The second click of a double click belongs to the first one, whatever has come to light there meanwhile.
    const bool isSecondClick =
        (position - _lastPress).Length() < 4 * DragDistance && now - _lastPressTime < DoubleClickTime;
    if (isSecondClick && scene != _lastScene) return;
    if (!object && _isHolding) {
        _held = HeldTouch{.Finger = number, .Press = position, .Now = position};
        return;
    }
    _lastPress = position;
    _lastPressTime = now;
    _lastScene = scene;
    // Before anything hears of the press, so that typing has ended when a click takes the text.
    Keyboard::Instance().EndTypingOutside(object);

    Finger finger;
    finger.State = {.Finger = number, .Position = position, .PressPosition = position};
    finger.Draggable = FindHandlers<DragHandler>(object);
    bool isCaught = false;
    for (const auto& element : finger.Draggable)
        Tell<DragHandler>(element, [&](DragHandler& handler) { isCaught |= handler.CatchesFinger(finger.State); });
    if (!isCaught) {
        finger.Pressed = FindHandler<PressHandler>(object);
        finger.Clickable = FindHandler<ClickHandler>(object);
    }
    _fingers[number] = finger;
    Tell<PressHandler>(finger.Pressed, [&](PressHandler& handler) { handler.OnPointerDown(finger.State); });
}

void Pointer::DeliverTouches() {
    _isHolding = false;
    const auto touch = std::exchange(_held, std::nullopt);
    if (!touch) return;
    Down(touch->Finger, touch->Press);
    if (touch->Now != touch->Press) Move(touch->Finger, touch->Now);
    if (touch->IsUp) Up(touch->Finger, touch->Now);
}

void Pointer::Move(int number, Vector2 position) {
    if (_held && _held->Finger == number && !_held->IsUp) _held->Now = position;
    const auto found = _fingers.find(number);
    if (found == _fingers.end()) return;
    auto& finger = found->second;
    finger.State.Movement = position - finger.State.Position;
    finger.State.Position = position;

    const bool startsToDrag = !finger.State.IsDragging && !finger.Draggable.empty() &&
                              (position - finger.State.PressPosition).Length() >= DragDistance;
    if (startsToDrag) BeginDrag(finger);
    const Finger now = finger;  // a handler may lift the finger
    if (now.State.IsDragging && now.State.Movement != Vector2())
        Tell<DragHandler>(now.Dragged, [&](DragHandler& handler) { handler.OnDrag(now.State); });
}

void Pointer::BeginDrag(Finger& finger) {
    auto elements = std::exchange(finger.Draggable, {});
    std::erase(elements, nullptr);
    std::ranges::stable_sort(elements, std::greater(), [&](const auto& element) {
        return dynamic_cast<const DragHandler&>(*element).FitOf(finger.State);
    });
    Touch touch = finger.State;
    touch.IsDragging = true;
    const auto taker = std::ranges::find_if(elements, [&](const auto& element) { return OfferDrag(element, touch); });
    if (taker == elements.end()) return;
    finger.State.IsDragging = true;

    const auto isOther = [&](const Handle<Component>& element) {
        return element && *taker && &element->Object() != &(*taker)->Object();
    };
    const bool isDraggedAlready = std::ranges::any_of(
        _fingers, [&](const auto& other) { return other.second.State.IsDragging && other.second.Dragged == *taker; });
    if (!isDraggedAlready) finger.Dragged = *taker;
    if (isOther(finger.Clickable)) finger.Clickable = nullptr;
    if (isOther(finger.Pressed)) {
        const auto pressed = std::exchange(finger.Pressed, nullptr);
        Tell<PressHandler>(pressed, [&](PressHandler& handler) { handler.OnPointerUp(touch); });
    }
}

// Returns whether it takes the drag. One that another finger drags already keeps this one away from what lies around
// it.
bool Pointer::OfferDrag(const Handle<Component>& element, Touch touch) {
    const bool isDraggedAlready = std::ranges::any_of(
        _fingers, [&](const auto& other) { return other.second.State.IsDragging && other.second.Dragged == element; });
    if (isDraggedAlready) return true;
    Tell<DragHandler>(element, [&](DragHandler& handler) { handler.OnDragBegin(touch); });
    return touch.IsDragWanted;
}

void Pointer::Up(int number, Vector2 position) {
    if (_held && _held->Finger == number && !_held->IsUp) {
        _held->Now = position;
        _held->IsUp = true;
    }
    const auto found = _fingers.find(number);
    if (found == _fingers.end()) return;
    Finger finger = found->second;
    _fingers.erase(found);
    finger.State.Position = position;

    const bool isOverClickable =
        finger.Clickable && FindHandler<ClickHandler>(TouchedObject(position)) == finger.Clickable;
    Tell<PressHandler>(finger.Pressed, [&](PressHandler& handler) { handler.OnPointerUp(finger.State); });
    if (isOverClickable)
        Tell<ClickHandler>(finger.Clickable, [&](ClickHandler& handler) { handler.OnPointerClick(finger.State); });
    if (finger.State.IsDragging)
        Tell<DragHandler>(finger.Dragged, [&](DragHandler& handler) { handler.OnDragEnd(finger.State); });
}

void Pointer::Turn(const WheelEvent& wheel) {
    const auto elements = FindHandlers<WheelHandler>(TouchedObject(wheel.Position));
    const auto offer = [](const Handle<Component>& element, Vector2 notches) {
        bool isDone = false;
        Tell<WheelHandler>(element, [&](WheelHandler& handler) { isDone = handler.OnWheel(notches); });
        return isDone;
    };
    const bool isDone =
        std::ranges::any_of(elements, [&](const auto& element) { return offer(element, wheel.Distance); });
    // What runs sideways, and lies in nothing that runs upwards, follows an upright wheel, too.
    if (!isDone && elements.size() == 1) offer(elements.front(), {-wheel.Distance.Y, 0});
}

void Pointer::Cancel(int number) {
    const auto found = _fingers.find(number);
    if (found == _fingers.end()) return;
    const Finger finger = found->second;
    _fingers.erase(found);
    Tell<PressHandler>(finger.Pressed, [&](PressHandler& handler) { handler.OnPointerCancel(finger.State); });
    if (finger.State.IsDragging)
        Tell<DragHandler>(finger.Dragged, [&](DragHandler& handler) { handler.OnDragCancel(finger.State); });
}

}  // namespace Engine
