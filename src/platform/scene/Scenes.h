// The scenes of the game: each is a tree of objects made from a scene file, loaded and unloaded beside the others.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/Task.h"
#include "platform/scene/UIRect.h"

namespace Engine {

class AfterUpdateHandler;
class Component;
class SceneObject;
class UpdateHandler;

// Names one loaded scene, from the start of its load to the end of its unload. Loading a scene again gives another id.
class SceneId {
public:
    SceneId() = default;
    explicit SceneId(int number) : _number(number) {}

    bool IsValid() const;
    const std::string& Name() const;  // empty when not valid
    std::vector<SceneObject*> Roots() const;

    int Number() const { return _number; }
    bool operator==(const SceneId&) const = default;

private:
    int _number = 0;
};

// A load under way. The scene's objects are made at once, so that a file that can't be used is known before anybody
// makes room for the scene. They come to life in the next frame, or later when the load is held.
class SceneLoad {
public:
    SceneId Scene;

    void Hold() const;      // keeps the scene from becoming active
    void Release() const;   // lets it become active: at once, if its frame has come
    Task<> Loaded() const;  // every object created and switched on; has failed already if the file can't be used

private:
    friend class Scenes;
    struct State;
    std::shared_ptr<State> _state;
};

class Scenes {
public:
    static Scenes& Instance();
    Scenes();
    ~Scenes();

    SceneLoad Load(const std::string& name);
    Task<> Unload(SceneId scene);

    int Count() const { return int(_scenes.size()); }
    SceneId At(int index) const;
    SceneId Find(const std::string& name) const;  // also while it loads; not valid when there is none

    // The top objects of all scenes in the order of their loading, then those that outlive them.
    std::vector<SceneObject*> Roots() const;

    // Of every scene: as wide as the canvas, and as high as the window in which it lies, if that is more.
    Vector2 SceneSize() const { return _sceneSize; }
    void SetSceneSize(Vector2 size);

    // From then on the scene catches every touch and does nothing with it: while it plays its exit, or is unloaded.
    void BeginLeaving(SceneId scene);
    bool IsLeaving(SceneId scene) const;

    // A new object beside the scenes, as large as they are. It outlives all of them.
    SceneObject& CreateRoot(const std::string& name);

    // Makes a scene of that name known without a file: `build` fills its root object. For tests and tools.
    void Define(const std::string& name, std::function<void(SceneObject& root)> build);

    // Tells every component; called by the window.
    void NotifyFocus(bool hasFocus);
    bool HasFocus() const { return _hasFocus; }  // for those who weren't there then
    void NotifyPause(bool isPaused);

private:
    friend class Component;
    friend class SceneId;
    friend class SceneLoad;
    friend class SceneObject;
    struct Scene;

    Scene* FindScene(int number) const;
    static void AddRoot(const std::shared_ptr<SceneObject>& root, Scene& scene);
    void RemoveRoot(const std::shared_ptr<SceneObject>& root);
    void Watch(std::shared_ptr<Component> component);  // it was switched on
    void DestroyLater(SceneObject& object, float seconds);

    static std::shared_ptr<SceneObject> MakeRoot(const std::string& name, int scene);  // as large as the scenes are
    std::shared_ptr<SceneObject> Build(const Scene& scene) const;
    void ActivateLoaded();
    void ActivateIfDue(Scene& scene);
    void StartNewComponents();
    void DestroyDue();
    void DestroyUnloaded();
    static void DestroyRoots(Scene& scene);
    void EveryComponent(const char* hook, const std::function<void(Component&)>& action) const;

    template <class Handler>
    struct Updated {
        std::shared_ptr<Component> Owner;
        Handler* What;
    };
    template <class Handler>
    static void Watch(std::vector<Updated<Handler>>& list, const std::shared_ptr<Component>& component,
                      bool Component::* isListed);
    template <class Handler>
    static void Update(std::vector<Updated<Handler>>& list, bool Component::* isListed, const char* name,
                       void (Handler::*hook)());

    struct DueObject {
        std::weak_ptr<SceneObject> Object;
        double Due;
    };

    std::vector<std::unique_ptr<Scene>> _scenes;  // in the order of their loading
    std::unique_ptr<Scene> _persistent;           // holds what outlives all scenes
    std::map<std::string, std::function<void(SceneObject&)>> _defined;
    std::vector<std::shared_ptr<Component>> _new;  // switched on, first frame still to come
    std::vector<Updated<UpdateHandler>> _updated;  // in the order in which they were switched on
    std::vector<Updated<AfterUpdateHandler>> _afterUpdated;
    std::vector<DueObject> _due;
    int _lastNumber = 0;
    Vector2 _sceneSize = UIRect::CanvasSize;
    bool _hasFocus = true;
};

}  // namespace Engine
