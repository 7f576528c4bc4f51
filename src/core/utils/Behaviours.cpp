#include "core/utils/Behaviours.h"

#include "platform/base/Clock.h"
#include "platform/scene/Fields.h"
#include "platform/scene/SceneObject.h"

namespace Tavrinomek::Core {

ENGINE_COMPONENT(Destroyer)
ENGINE_COMPONENT(Rotator)
ENGINE_COMPONENT(Activatable)
ENGINE_COMPONENT(Floater)

using Engine::Clock;

void Destroyer::ExecuteDestroy() { Object().Destroy(); }
void Destroyer::ScheduleDestroy() { Object().DestroyAfter(_timer); }

void Rotator::OnUpdate() {
    Rect().SetLocalRotation(Rect().LocalRotation() + _direction * Clock::Instance().DeltaTime());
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
        _startTime = now;
        return;
    }
    const float time = float(now - _startTime);
    Rect().SetLocalPosition(_startPosition + _floatingDirection * (_floatingCurve.Evaluate(time) * _moveDirection));
    if (time < _floatingCurve.LastTime()) return;
    _startTime = now;
    _startPosition = Rect().LocalPosition();
    _moveDirection = -_moveDirection;
}

}  // namespace Tavrinomek::Core
