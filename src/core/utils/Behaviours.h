// Small components that scene files put on an object to make it do one thing by itself.
#pragma once

#include "platform/canvas/Curve.h"
#include "platform/canvas/InputEvents.h"
#include "platform/scene/Component.h"

namespace Tavrinomek::Core {

// Takes its object away, at once or after the set time.
class Destroyer : public Component {
public:
    void ExecuteDestroy();
    void ScheduleDestroy();

private:
    float _timer = 0;  // in seconds

    BOOST_DESCRIBE_CLASS(Destroyer, (Component), (ExecuteDestroy, ScheduleDestroy), (), (_timer))
};

// Turns its object all the time.
class Rotator : public Component, public UpdateHandler {
private:
    void OnUpdate() override;

    Vector3 _direction;  // degrees a second

    BOOST_DESCRIBE_CLASS(Rotator, (Component), (), (), (_direction))
};

// Slows the game down or speeds it up by the keypad, for whoever looks closely at its motions: 0 to 3 are tenths of the
// speed, plus and minus change it by a tenth, 9 by a whole, backspace brings the normal speed back.
class TimeBehaviour : public Component, public UpdateHandler {
private:
    void OnCreate() override;
    void OnUpdate() override;
    void OnDisable() override;
    void OnKey(Key key);

    float _timeSpeed = 1;

    BOOST_DESCRIBE_CLASS(TimeBehaviour, (Component), (), (), ())
};

enum class AwakeAction { None, Activate, Deactivate };
BOOST_DESCRIBE_ENUM(AwakeAction, None, Activate, Deactivate)

// Switches its object on and off.
class Activatable : public Component {
public:
    void Activate();
    void Deactivate();
    AwakeAction OnAwakeAction() const { return _onAwakeAction; }

private:
    void OnCreate() override;

    AwakeAction _onAwakeAction = AwakeAction::None;

    BOOST_DESCRIBE_CLASS(Activatable, (Component), (Activate, Deactivate), (), (_onAwakeAction))
};

// Floats its object along a curve and back, over and over.
class Floater : public Component, public UpdateHandler {
private:
    void OnStart() override;
    void OnUpdate() override;

    Curve _floatingCurve;
    Vector3 _floatingDirection;
    float _delay = 0;  // in seconds
    double _startTime = 0;
    Vector3 _startPosition;
    float _moveDirection = 1;

    BOOST_DESCRIBE_CLASS(Floater, (Component), (), (), (_floatingCurve, _floatingDirection, _delay))
};

}  // namespace Tavrinomek::Core
