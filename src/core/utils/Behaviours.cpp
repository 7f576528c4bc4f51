/*
 * Moves, turns, switches or removes the object a component sits on, and sets the speed of the
 * game's clock. Rotator, TimeBehaviour and Floater work in each update, Destroyer when it is
 * called, Activatable also on creation. TimeBehaviour reaches beyond its object, since it writes
 * the scale of the shared Clock.
 */
#include "core/utils/Behaviours.h"

#include "base/Clock.h"
#include "platform/input/Keyboard.h"
#include "platform/scene/Fields.h"
#include "platform/scene/SceneObject.h"

namespace Tavrinomek::Core {

ENGINE_COMPONENT(Destroyer)
ENGINE_COMPONENT(Rotator)
ENGINE_COMPONENT(TimeBehaviour)
ENGINE_COMPONENT(Activatable)
ENGINE_COMPONENT(Floater)

void Destroyer::ExecuteDestroy() { Object().Destroy(); }
void Destroyer::ScheduleDestroy() { Object().DestroyAfter(_timer); }

void Rotator::OnUpdate() {
    // Multiplied by the length of the frame, so the turn in a second doesn't depend on the frame
    // rate.
    Rect().SetLocalRotation(Rect().LocalRotation() + _direction * Clock::Instance().DeltaTime());
}

void TimeBehaviour::OnCreate() {
    Subscriptions().Add(Keyboard::Instance().OnKeyDown.Subscribe(Bind(this, [this](Key key) {
        // OnDisable doesn't end the subscription, so keys pressed while the component is off must
        // be ignored here.
        if (IsOn()) OnKey(key);
    })));
}

void TimeBehaviour::OnUpdate() {
    // Compared in each update, so a scale set elsewhere is replaced as long as this component
    // runs.
    if (Clock::Instance().Scale() != _timeSpeed) Clock::Instance().SetScale(_timeSpeed);
}

// _timeSpeed is kept, so the chosen speed comes back with the first update after enabling.
void TimeBehaviour::OnDisable() { Clock::Instance().SetScale(1); }

void TimeBehaviour::OnKey(Key key) {
    switch (key) {
        case Key::Backspace: _timeSpeed = 1; break;
        case Key::Keypad0: _timeSpeed = 0; break;
        case Key::Keypad1: _timeSpeed = 0.1f; break;
        case Key::Keypad2: _timeSpeed = 0.2f; break;
        case Key::Keypad3: _timeSpeed = 0.3f; break;
        case Key::Keypad9: _timeSpeed += 1; break;
        case Key::KeypadPlus: _timeSpeed += 0.1f; break;
        case Key::KeypadMinus: _timeSpeed = std::max(_timeSpeed - 0.1f, 0.0f); break;
        default: break;
    }
}

void Activatable::OnCreate() {
    if (_onAwakeAction == AwakeAction::Activate) Activate();
    if (_onAwakeAction == AwakeAction::Deactivate) Deactivate();
}
void Activatable::Activate() { Object().SetActive(true); }
void Activatable::Deactivate() { Object().SetActive(false); }

void Floater::OnStart() {
    _startTime = Clock::Instance().SinceStart();
    _startPosition = Rect().LocalPosition();
}

void Floater::OnUpdate() {
    const double now = Clock::Instance().SinceStart();
    if (_delay > 0) {
        _delay -= Clock::Instance().DeltaTime();
        // The start moves along with the delay, so the curve begins at time 0 afterwards and not
        // somewhere in its middle.
        _startTime = now;
        return;
    }
    const float time = float(now - _startTime);
    Rect().SetLocalPosition(_startPosition + _floatingDirection * (_floatingCurve.Evaluate(time) * _moveDirection));
    if (time < _floatingCurve.LastTime()) return;
    // The next leg starts where this one ended, with the sign turned: a curve from 0 to 1 leads
    // one length out, then the same length back.
    _startTime = now;
    _startPosition = Rect().LocalPosition();
    _moveDirection = -_moveDirection;
}

}  // namespace Tavrinomek::Core
