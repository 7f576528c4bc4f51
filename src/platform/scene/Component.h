// The base of everything that lives on a scene object: views, animations, scene classes. The engine calls the hooks in
// this order: created, switched on, first frame, then each frame update and after-update, switched off, destroyed.
//
//     class Rotator : public Component, public UpdateHandler {
//         void OnUpdate() override { … }
#pragma once

#include <memory>
#include <vector>

#include <boost/describe/class.hpp>

#include "base/Guard.h"
#include "base/Handle.h"
#include "base/Routine.h"
#include "base/flow/Disposable.h"

namespace Engine {

class SceneObject;
class UIRect;

// Components that are one of these, too, take part in every frame while they are on.
class UpdateHandler {
public:
    virtual ~UpdateHandler() = default;
    virtual void OnUpdate() = 0;
};
class AfterUpdateHandler {
public:
    virtual ~AfterUpdateHandler() = default;
    virtual void OnAfterUpdate() = 0;  // when all updates and routines have run
};

class Component : public std::enable_shared_from_this<Component>, public Destroyable {
public:
    Component() = default;
    virtual ~Component() = default;
    Component(const Component&) = delete;
    Component& operator=(const Component&) = delete;

    SceneObject& Object() const;  // throws MissingObject once it is gone
    UIRect& Rect() const;

    std::string Describe() const override;  // "Label on Settings/DialogFrame/Title"

    bool IsEnabled() const { return _isEnabled; }
    void SetEnabled(bool isEnabled);
    bool IsOn() const { return _isOn; }  // enabled, on an object that is active with all its parents

    // Throws when what a scene file has set doesn't fit together.
    virtual void CheckFields() const {}

    // Runs a routine until it ends, is stopped, or the component is destroyed; also while the component is off.
    RoutineHandle StartRoutine(Routine routine);
    void StopAllRoutines();

    // The bag for what the component has subscribed to. It is cleared when the component is destroyed.
    CompositeDisposable& Subscriptions() { return _subscriptions; }

protected:
    virtual void OnCreate() {}
    virtual void OnEnable() {}
    virtual void OnStart() {}  // before the first frame in which it is on
    virtual void OnDisable() {}
    virtual void OnDestroy() {}
    virtual void OnApplicationFocus(bool /*hasFocus*/) {}
    virtual void OnApplicationPause(bool /*isPaused*/) {}
    virtual void OnSizeChanged() {}  // of its rectangle
    virtual void OnParentChanged() {}
    virtual void OnChildrenChanged() {}  // added, removed, reordered, switched on or off
    virtual void OnChildResized() {}

    // Runs one of the hooks behind the guard; the log names the component and the hook.
    template <class Hook>
    void Run(const char* name, Hook&& hook) {
        Guarded([&] { return Describe() + " in " + name; }, hook);
    }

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
    bool _isUpdated = false;  // stands in the list of those to update
    bool _isAfterUpdated = false;
    CompositeDisposable _subscriptions;

    BOOST_DESCRIBE_CLASS(Component, (), (), (), ())
};

}  // namespace Engine
