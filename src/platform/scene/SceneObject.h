// A node in the tree of a scene: a name, a place, components and children. It belongs to its parent or to its scene;
// everybody else refers to it with a Handle.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "platform/scene/Component.h"
#include "platform/scene/UIRect.h"

namespace Engine {

class SceneId;

class SceneObject final : public std::enable_shared_from_this<SceneObject>, public Destroyable {
public:
    // Made by AddChild, Scenes::CreateRoot, widget files and Clone.
    SceneObject(std::string name, int scene);
    ~SceneObject();

    const std::string& Name() const { return _name; }
    void SetName(std::string name) { _name = std::move(name); }
    std::string Describe() const override;  // its place: "Settings/DialogFrame/Title"
    SceneId Scene() const;
    UIRect& Rect() { return _rect; }
    const UIRect& Rect() const { return _rect; }

    // The tree. The last sibling is drawn on top.
    SceneObject* Parent() const { return _parent; }
    const std::vector<std::shared_ptr<SceneObject>>& Children() const { return _children; }
    SceneObject& AddChild(std::string name);
    void SetParent(SceneObject& parent, bool keepsWorldPose = true);  // place, turn and scale, as the player sees them
    void SetSiblingIndex(int index);
    void SetAsFirstSibling() { SetSiblingIndex(0); }
    void SetAsLastSibling();

    bool IsActive() const { return _isActive; }                        // its own switch
    bool IsActiveInHierarchy() const { return _isActiveInHierarchy; }  // and those of all parents
    void SetActive(bool isActive);

    // Adds a component and, unless the object itself is still being built, creates it before returning. `setUp` runs
    // before its first hook.
    template <class T, class SetUp = void (*)(T&)>
    T& AddComponent(SetUp setUp = [](T&) {}) {
        auto component = std::make_shared<T>();
        setUp(*component);
        T& added = *component;
        AddComponent(std::shared_ptr<Component>(std::move(component)));
        return added;
    }
    void AddComponent(std::shared_ptr<Component> component);
    const std::vector<std::shared_ptr<Component>>& Components() const { return _components; }

    // The first component that is a T, or null; an interface will do. What looks into children or parents begins with
    // the object itself.
    template <class T>
    T* Find() const {
        for (const auto& component : _components)
            if (T* found = dynamic_cast<T*>(component.get())) return found;
        return nullptr;
    }
    template <class T>
    T* FindInChildren() const {
        if (T* found = Find<T>()) return found;
        for (const auto& child : _children)
            if (T* found = child->FindInChildren<T>()) return found;
        return nullptr;
    }
    template <class T>
    T* FindInParents() const {
        for (const SceneObject* object = this; object; object = object->_parent)
            if (T* found = object->Find<T>()) return found;
        return nullptr;
    }
    template <class T>
    std::vector<T*> FindAllInChildren() const {
        std::vector<T*> found;
        CollectInChildren(found);
        return found;
    }

    // A copy with all children, its fields as they are now; references inside the copied tree point into the copy.
    // It has been created before the call returns.
    SceneObject& Clone(SceneObject& parent) const;

    // Destroys the object with all its children at the end of this frame, or at the end of the frame in which so many
    // seconds of game time have passed.
    void Destroy();
    void DestroyAfter(float seconds);

    // Keeps the object when its scene is unloaded.
    void KeepAcrossScenes();

private:
    template <class T>
    void CollectInChildren(std::vector<T*>& found) const {
        for (const auto& component : _components)
            if (T* match = dynamic_cast<T*>(component.get())) found.push_back(match);
        for (const auto& child : _children) child->CollectInChildren(found);
    }

    SceneObject& AddChild(std::string name, bool isAwake);

    friend class Component;
    friend class Scenes;
    friend class SceneFile;
    friend class UIRect;

    void Awaken(Component& component);
    void AwakenTree(bool ownComponentsLast);  // runs the first hooks of a tree that was built without them
    void UpdateActive();
    void DestroyNow();
    void DestroyTree();
    void NotifyChildrenChanged();
    void NotifySizeChanged();
    std::shared_ptr<SceneObject> Detach();
    void SetScene(int scene);
    std::shared_ptr<SceneObject> CopyTree(SceneObject& parent, class CopiedObjects& copied) const;

    std::string _name;
    int _scene;
    SceneObject* _parent = nullptr;
    std::vector<std::shared_ptr<SceneObject>> _children;
    std::vector<std::shared_ptr<Component>> _components;
    UIRect _rect;
    bool _isActive = true;
    bool _isActiveInHierarchy = false;
    bool _isAwake = false;
};

}  // namespace Engine
