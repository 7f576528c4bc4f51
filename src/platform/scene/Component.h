// The base of everything that lives on a scene object: views, animations, scene classes. The engine calls the hooks in
// this order: created, switched on, first frame, then each frame update and after-update, switched off, destroyed.
#pragma once

#include <memory>
#include <vector>

#include <boost/describe/class.hpp>

#include "base/Routine.h"
#include "platform/scene/Handle.h"

namespace Engine {

class SceneObject;
class UIRect;

class Component : public std::enable_shared_from_this<Component> {
public:
    Component() = default;
    virtual ~Component() = default;
    Component(const Component&) = delete;
    Component& operator=(const Component&) = delete;

    SceneObject& Object() const;  // throws MissingObject once it is gone
    UIRect& Rect() const;

    // A component outlives its destruction only as long as one of its tasks or somebody's pointer holds it.
    bool IsDestroyed() const { return _isDestroyed; }

    bool IsEnabled() const { return _isEnabled; }
    void SetEnabled(bool isEnabled);
    bool IsOn() const { return _isOn; }  // enabled, on an object that is active with all its parents

    // Runs a routine until it ends, is stopped, or the component is destroyed; also while the component is off.
    RoutineHandle StartRoutine(Routine routine);
    void StopAllRoutines();

protected:
    virtual void OnCreate() {}
    virtual void OnEnable() {}
    virtual void OnStart() {}                          // before the first frame in which it is on
    virtual void OnUpdate() { _wantsUpdate = false; }  // not calling the base keeps the updates coming
    virtual void OnAfterUpdate() { _wantsAfterUpdate = false; }
    virtual void OnDisable() {}
    virtual void OnDestroy() {}
    virtual void OnApplicationFocus(bool /*hasFocus*/) {}
    virtual void OnApplicationPause(bool /*isPaused*/) {}
    virtual void OnSizeChanged() {}  // of its rectangle
    virtual void OnParentChanged() {}
    virtual void OnChildrenChanged() {}  // added, removed, reordered, switched on or off
    virtual void OnChildResized() {}

private:
    friend class SceneObject;
    friend class Scenes;
    friend class UIRect;

    void SwitchOnOrOff();  // to what its object and its own switch say
    void Destroy();

    SceneObject* _object = nullptr;
    std::vector<RoutineHandle> _routines;
    int _stops = 0;  // of all routines together
    bool _isCreated = false;
    bool _isEnabled = true;
    bool _isOn = false;
    bool _isStarted = false;
    bool _isDestroyed = false;
    bool _wantsUpdate = true;
    bool _wantsAfterUpdate = true;

    BOOST_DESCRIBE_CLASS(Component, (), (), (), ())
};

}  // namespace Engine
