// The base of every scene class: the one component on a scene's top object through which the scene hears what happens
// to it. A hook that throws is logged, and the others are still called.
#pragma once

#include <any>
#include <functional>
#include <memory>
#include <string>

#include "app/scenes/SceneNode.h"
#include "base/Guard.h"
#include "base/flow/Disposable.h"
#include "platform/canvas/Canvas.h"
#include "platform/scene/Component.h"

namespace Tavrinomek::Core {

class SceneManager;

class SceneController : public Component {
public:
    // The canvas on the scene's top object; it is there from the creation on.
    Handle<Canvas> SceneRenderer;

    // These may be asked also when the scene is gone already.
    Engine::SceneId SceneId() const { return _sceneId; }
    const std::string& SceneName() const { return _sceneName; }
    SceneNode& Node() const;
    std::shared_ptr<Bundle> Args() const { return Node().Args; }
    SceneManager& Manager() const { return *_sceneManager; }
    bool IsValid() const { return !IsDestroyed() && _sceneId.IsValid(); }

    void CloseScene();
    void CloseWithScreen();  // for a dialog whose answer may lead to another screen
    void ExitScene();
    bool MakesRoom() const;  // it leaves for another scene that takes its place, and isn't only closed

    // What a dialog has left for the scene that opened it. Reading it as another type throws std::bad_any_cast.
    template <class T>
    T GetSceneResult(T defaultValue = {}) const {
        return _result.has_value() ? std::any_cast<T>(_result) : defaultValue;
    }

    // Runs the action in the next frame, after so many seconds on the wall, or after any other wait; never once the
    // scene is gone.
    RoutineHandle Post(std::function<void()> action);
    RoutineHandle PostDelay(std::function<void()> action, float seconds);
    RoutineHandle PostDelay(std::function<void()> action, Wait wait);

protected:
    virtual void OnCreateScene() = 0;
    virtual void OnDestroyScene() = 0;
    virtual void OnStartScene() {}  // before the first frame
    virtual void OnEnableSecene() {}
    virtual void OnDisableScene() {}

    // The scene is open and its enter animation has ended; it starts to leave.
    virtual void OnEnteredScene() {}
    virtual void OnExitScene() {}

    // The player turns to the game or away from it, or was away before the scene started. Only scenes that have started
    // resume.
    virtual void OnResumeScene() {}
    virtual void OnSceneFocus(bool /*hasFocus*/) {}

    virtual void OnBackButtonPressed() {}  // while this scene is the topmost one
    virtual void OnReceiveSceneArgs() {}   // Args() are new ones

    // A page or dialog of this scene was opened: all that it has now. A dialog of this scene has closed.
    virtual void OnChildHierarchyChanged(const SceneNodes& /*children*/) {}
    virtual void OnDialogResult(SceneController& /*dialog*/) {}

    // The first answer counts: once the dialog closes, nothing changes it. A text of any kind is read as a std::string.
    template <class T>
    void SetSceneResult(T result) {
        if (_node->ClosesOnceEntered || _node->IsLeaving()) return;
        if constexpr (std::is_convertible_v<T, std::string_view>)
            _result = std::string(std::string_view(result));
        else
            _result = std::move(result);
    }

private:
    friend class SceneManager;

    void OnCreate() final;
    void OnEnable() final;
    void OnStart() final;
    void OnDisable() final;
    void OnDestroy() final;
    void OnApplicationFocus(bool hasFocus) final;
    void HandleBackButton();

    template <class... Params>
    void Call(const char* name, void (SceneController::*hook)(Params...), std::type_identity_t<Params>... arguments) {
        Run(name, [&] { (this->*hook)(arguments...); });
    }

    Engine::SceneId _sceneId;
    std::string _sceneName;
    std::shared_ptr<SceneManager> _sceneManager;
    std::shared_ptr<SceneNode> _node;
    Subscription _backButton;
    std::any _result;
    bool _onExitSceneCalled = false;

    BOOST_DESCRIBE_CLASS(SceneController, (Component), (), (), ())
};

}  // namespace Tavrinomek::Core
