/*
 * Keeps a component's on state, hooks and routines in step with its switch and its scene object.
 * SetEnabled hands over to SwitchOnOrOff, which works out the wanted state afresh and runs a hook
 * only when that differs from the current one. Destroy stops the routines, runs the destroy hook
 * if the component was created, and only then drops the subscriptions and marks it destroyed.
 */
#include "platform/scene/Component.h"

#include "base/TypeName.h"
#include "platform/scene/SceneChanges.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Scenes.h"

namespace Engine {

SceneObject& Component::Object() const {
    if (_object) return *_object;
    throw MissingObject("used the scene object of a component that has none any more");
}

std::string Component::Describe() const {
    const std::string name = TypeName(typeid(*this));
    return _object ? name + " on " + _object->Describe() : name;
}

UIRect& Component::Rect() const { return Object().Rect(); }

void Component::SetEnabled(bool isEnabled) {
    _isEnabled = isEnabled;
    SwitchOnOrOff();
}

RoutineHandle Component::StartRoutine(Routine routine) {
    std::erase_if(_routines, [](const RoutineHandle& old) { return !old.IsRunning(); });
    const auto self = weak_from_this();
    const auto isAlive = [self] {
        const auto component = self.lock();
        return component && !component->_isDestroyed;
    };
    // A first step that runs inside Engine::StartRoutine comes before the handle is in _routines.
    // If it calls StopAllRoutines, only the changed count tells, and the handle is stopped
    // afterwards.
    const int stopsBefore = _stops;
    const auto handle = Engine::StartRoutine(std::move(routine), isAlive);
    const bool isStoppedByFirstStep = _stops != stopsBefore;
    if (isStoppedByFirstStep) handle.Stop();
    if (handle.IsRunning()) _routines.push_back(handle);
    return handle;
}

void Component::StopAllRoutines() {
    ++_stops;
    // The list is emptied first, so a stop that leads back here finds none to stop twice.
    for (const auto& routine : std::exchange(_routines, {})) routine.Stop();
}

void Component::SwitchOnOrOff() {
    const bool shouldBeOn = _isCreated && !_isDestroyed && _isEnabled && _object && _object->IsActiveInHierarchy() &&
                            !_object->IsDestroyed();
    if (shouldBeOn == _isOn) return;
    // Set before the hook runs, so a hook that leads back here compares with the new state.
    _isOn = shouldBeOn;
    SceneChanges::Instance().HasNewTree = true;
    if (_isOn) {
        Scenes::Instance().Watch(shared_from_this());
        Run("OnEnable", [&] { OnEnable(); });
    } else {
        Run("OnDisable", [&] { OnDisable(); });
    }
}

void Component::Destroy() {
    if (_isDestroyed) return;
    StopAllRoutines();
    if (_isCreated) Run("OnDestroy", [&] { OnDestroy(); });
    _subscriptions.Dispose();
    _isDestroyed = true;
}

}  // namespace Engine
