#include "platform/scene/Scenes.h"

#include "base/Clock.h"
#include "base/FrameLoop.h"
#include "base/Log.h"
#include "base/Singletons.h"
#include "platform/scene/Resources.h"
#include "platform/scene/SceneFile.h"
#include "platform/scene/SceneObject.h"

namespace Engine {

struct SceneLoad::State {
    TaskCompletionSource<> Loaded;
    int64_t FirstFrame = 0;  // in which the scene may become active
    bool IsHeld = false;
};

struct Scenes::Scene {
    int Number = 0;
    std::string Name;
    std::vector<std::shared_ptr<SceneObject>> Roots;
    std::shared_ptr<SceneLoad::State> Load;  // until it is active
    std::shared_ptr<SceneObject> Built;      // likewise: its first root, before any hook has run
    bool IsLeaving = false;
    std::optional<TaskCompletionSource<>> Unload;
};

bool SceneId::IsValid() const { return _number && Scenes::Instance().FindScene(_number); }

const std::string& SceneId::Name() const {
    static const auto& none = *new std::string;
    const auto* scene = _number ? Scenes::Instance().FindScene(_number) : nullptr;
    return scene ? scene->Name : none;
}

std::vector<SceneObject*> SceneId::Roots() const {
    std::vector<SceneObject*> roots;
    if (const auto* scene = _number ? Scenes::Instance().FindScene(_number) : nullptr)
        for (const auto& root : scene->Roots) roots.push_back(root.get());
    return roots;
}

void SceneLoad::Hold() const { _state->IsHeld = true; }
void SceneLoad::Release() const {
    _state->IsHeld = false;
    if (auto* scene = Scenes::Instance().FindScene(Scene.Number())) Scenes::Instance().ActivateIfDue(*scene);
}
Task<> SceneLoad::Loaded() const { return _state->Loaded.GetTask(); }

Scenes& Scenes::Instance() { return Singletons::Get<Scenes>(); }

Scenes::Scenes() : _persistent(std::make_unique<Scene>()) {
    auto& loop = FrameLoop::Instance();
    loop.AddStep(FramePhase::Posted, [this] { ActivateLoaded(); });
    loop.AddStep(FramePhase::FirstFrame, [this] { StartNewComponents(); });
    loop.AddStep(FramePhase::Update,
                 [this] { Update(_updated, &Component::_isUpdated, "OnUpdate", &UpdateHandler::OnUpdate); });
    loop.AddStep(FramePhase::AfterUpdate, [this] {
        Update(_afterUpdated, &Component::_isAfterUpdated, "OnAfterUpdate", &AfterUpdateHandler::OnAfterUpdate);
    });
    loop.AddStep(FramePhase::Present, [this] {
        DestroyUnloaded();
        DestroyDue();
    });
}

Scenes::~Scenes() {
    for (const auto& scene : _scenes) DestroyRoots(*scene);
    DestroyRoots(*_persistent);
}

SceneLoad Scenes::Load(const std::string& name) {
    SceneLoad load;
    load._state = std::make_shared<SceneLoad::State>();
    load._state->FirstFrame = FrameLoop::Instance().FrameCount() + 1;
    auto scene = std::make_unique<Scene>();
    scene->Number = ++_lastNumber;
    scene->Name = name;
    scene->Load = load._state;
    try {
        scene->Built = Build(*scene);
    } catch (...) {
        WriteLog(LogLevel::Error, "scene \"" + name + "\": " + Describe(std::current_exception()));
        load._state->Loaded.TrySetException(std::current_exception());
        return load;
    }
    load.Scene = SceneId(scene->Number);
    _scenes.push_back(std::move(scene));
    return load;
}

std::shared_ptr<SceneObject> Scenes::MakeRoot(const std::string& name, int scene) {
    const auto root = std::make_shared<SceneObject>(name, scene);
    root->_rect.SetAnchors({0, 0}, {1, 1});
    root->_rect.SetSizeDelta({});
    return root;
}

std::shared_ptr<SceneObject> Scenes::Build(const Scene& scene) const {
    const auto root = MakeRoot(scene.Name, scene.Number);
    const auto defined = _defined.find(scene.Name);
    if (defined != _defined.end())
        defined->second(*root);
    else
        SceneFile::BuildScene(scene.Name, *root);
    return root;
}

Task<> Scenes::Unload(SceneId id) {
    Scene* scene = FindScene(id.Number());
    if (!scene || !id.Number()) return CompletedTask();
    BeginLeaving(id);
    if (!scene->Unload) scene->Unload.emplace();
    return scene->Unload->GetTask();
}

SceneId Scenes::At(int index) const { return SceneId(_scenes.at(index)->Number); }

SceneId Scenes::Find(const std::string& name) const {
    for (const auto& scene : _scenes)
        if (scene->Name == name) return SceneId(scene->Number);
    return SceneId();
}

std::vector<SceneObject*> Scenes::Roots() const {
    std::vector<SceneObject*> roots;
    for (const auto& scene : _scenes)
        for (const auto& root : scene->Roots) roots.push_back(root.get());
    for (const auto& root : _persistent->Roots) roots.push_back(root.get());
    return roots;
}

void Scenes::SetSceneSize(Vector2 size) {
    if (size == std::exchange(_sceneSize, size)) return;
    for (SceneObject* root : Roots()) root->_rect.Update();
    for (const auto& scene : _scenes)
        if (scene->Built) scene->Built->_rect.Update();
}

void Scenes::BeginLeaving(SceneId scene) {
    if (Scene* found = FindScene(scene.Number())) found->IsLeaving = true;
}

bool Scenes::IsLeaving(SceneId scene) const {
    const Scene* found = FindScene(scene.Number());
    return !found || found->IsLeaving;
}

SceneObject& Scenes::CreateRoot(const std::string& name) {
    const auto root = MakeRoot(name, 0);
    root->_isAwake = true;
    AddRoot(root, *_persistent);
    return *root;
}

void Scenes::Define(const std::string& name, std::function<void(SceneObject& root)> build) {
    _defined[name] = std::move(build);
}

void Scenes::NotifyFocus(bool hasFocus) {
    _hasFocus = hasFocus;
    EveryComponent("OnApplicationFocus", [=](Component& component) { component.OnApplicationFocus(hasFocus); });
}

void Scenes::NotifyPause(bool isPaused) {
    EveryComponent("OnApplicationPause", [=](Component& component) { component.OnApplicationPause(isPaused); });
}

Scenes::Scene* Scenes::FindScene(int number) const {
    if (number == 0) return _persistent.get();
    for (const auto& scene : _scenes)
        if (scene->Number == number) return scene.get();
    return nullptr;
}

void Scenes::AddRoot(const std::shared_ptr<SceneObject>& root, Scene& scene) {
    root->SetScene(scene.Number);
    scene.Roots.push_back(root);
    root->_rect.Update();
    root->UpdateActive();
}

void Scenes::RemoveRoot(const std::shared_ptr<SceneObject>& root) {
    if (Scene* scene = FindScene(root->_scene)) std::erase(scene->Roots, root);
}

void Scenes::Watch(std::shared_ptr<Component> component) {
    if (!component->_isStarted) _new.push_back(component);
    Watch(_updated, component, &Component::_isUpdated);
    Watch(_afterUpdated, component, &Component::_isAfterUpdated);
}

template <class Handler>
void Scenes::Watch(std::vector<Updated<Handler>>& list, const std::shared_ptr<Component>& component,
                   bool Component::* isListed) {
    if (component.get()->*isListed) return;
    auto* handler = dynamic_cast<Handler*>(component.get());
    if (!handler) return;
    list.push_back({component, handler});
    component.get()->*isListed = true;
}

void Scenes::DestroyLater(SceneObject& object, float seconds) {
    _due.push_back({object.weak_from_this(), Clock::Instance().SinceStart() + seconds});
}

void Scenes::ActivateLoaded() {
    // By index: a scene that becomes active may load another one.
    for (size_t i = 0; i < _scenes.size(); ++i) ActivateIfDue(*_scenes[i]);
}

void Scenes::ActivateIfDue(Scene& scene) {
    const bool isDue =
        scene.Load && !scene.Load->IsHeld && scene.Load->FirstFrame <= FrameLoop::Instance().FrameCount();
    if (!isDue) return;
    const auto load = std::exchange(scene.Load, nullptr);
    const auto root = std::exchange(scene.Built, nullptr);
    AddRoot(root, scene);
    root->AwakenTree(true);
    load->Loaded.TrySetResult();
}

void Scenes::StartNewComponents() {
    while (!_new.empty()) {
        for (const auto& component : std::exchange(_new, {})) {
            if (!component->_isOn || component->_isStarted) continue;
            component->_isStarted = true;
            component->Run("OnStart", [&] { component->OnStart(); });
        }
    }
}

template <class Handler>
void Scenes::Update(std::vector<Updated<Handler>>& list, bool Component::* isListed, const char* name,
                    void (Handler::*hook)()) {
    // Those switched on meanwhile have their turn in the next frame.
    const size_t count = list.size();
    for (size_t i = 0; i < count; ++i) {
        const auto [owner, handler] = list[i];
        if (owner->_isOn && owner->_isStarted) owner->Run(name, [&] { (handler->*hook)(); });
    }
    std::erase_if(list, [&](const Updated<Handler>& entry) {
        if (entry.Owner->_isOn) return false;
        entry.Owner.get()->*isListed = false;
        return true;
    });
}

void Scenes::DestroyUnloaded() {
    std::vector<Scene*> unloaded;
    for (const auto& scene : _scenes)
        if (scene->Unload) unloaded.push_back(scene.get());
    for (Scene* scene : unloaded) {
        if (scene->Load) scene->Load->Loaded.TrySetCancelled();
        DestroyRoots(*scene);  // while the scene still has its name
        const auto done = *scene->Unload;
        std::erase_if(_scenes, [&](const auto& other) { return other.get() == scene; });
        done.TrySetResult();
    }
}

void Scenes::DestroyRoots(Scene& scene) {
    while (!scene.Roots.empty()) {
        const auto root = scene.Roots.back();
        root->SetActive(false);
        std::erase(scene.Roots, root);
        root->DestroyTree();
    }
}

void Scenes::DestroyDue() {
    const double now = Clock::Instance().SinceStart() + 1e-6;
    const auto takeDue = [&] {
        std::vector<std::shared_ptr<SceneObject>> due;
        std::erase_if(_due, [&](const DueObject& entry) {
            const auto object = entry.Object.lock();
            const bool isDue = object && entry.Due <= now;
            if (isDue) due.push_back(object);
            return isDue || !object;
        });
        return due;
    };
    for (auto due = takeDue(); !due.empty(); due = takeDue())
        for (const auto& object : due) object->DestroyNow();
}

void Scenes::EveryComponent(const char* hook, const std::function<void(Component&)>& action) const {
    std::vector<std::shared_ptr<Component>> held;
    for (const SceneObject* root : Roots())
        for (Component* component : root->FindAllInChildren<Component>()) held.push_back(component->shared_from_this());
    for (const auto& component : held)
        if (component->_isOn) component->Run(hook, [&] { action(*component); });
}

}  // namespace Engine
