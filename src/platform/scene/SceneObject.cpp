/*
 * Keeps the tree of scene objects in order: who owns whom, which objects are active, when
 * components run their hooks, and how trees are copied and destroyed. Parents own children through
 * shared pointers, and children point back with plain ones. Components added to an object that
 * isn't awake wait for AwakenTree; on an awake one they are created at once. Hooks may change the
 * tree while it is being walked, so loops that run them go over copies of the lists.
 */
#include "platform/scene/SceneObject.h"

#include "platform/scene/Fields.h"
#include "platform/scene/SceneChanges.h"
#include "platform/scene/Scenes.h"

namespace Engine {

SceneObject::SceneObject(std::string name, int scene) : _name(std::move(name)), _scene(scene), _rect(*this) {}

// Others may still hold components or children, so their pointers back to this object are cleared.
SceneObject::~SceneObject() {
    for (const auto& component : _components) component->_object = nullptr;
    for (const auto& child : _children) child->_parent = nullptr;
}

std::string SceneObject::Describe() const { return _parent ? _parent->Describe() + '/' + _name : _name; }

SceneId SceneObject::Scene() const { return SceneId(_scene); }

SceneObject& SceneObject::AddChild(std::string name) { return AddChild(std::move(name), _isAwake); }

// A new child's own switch is on, so it is as active as its parent. Parents are notified last,
// when the child is in its place.
SceneObject& SceneObject::AddChild(std::string name, bool isAwake) {
    const auto child = std::make_shared<SceneObject>(std::move(name), _scene);
    child->_parent = this;
    child->_isActiveInHierarchy = _isActiveInHierarchy;
    child->_isAwake = isAwake;
    _children.push_back(child);
    child->_rect.Update();
    NotifyChildrenChanged();
    return *child;
}

void SceneObject::SetParent(SceneObject& parent, bool keepsWorldPose) {
    // Climbs from the new parent to the top before anything is changed; finding this object there
    // would mean a ring.
    for (const SceneObject* above = &parent; above; above = above->_parent)
        if (above == this) throw std::invalid_argument("\"" + _name + "\" can't become a child of its own tree");

    // Read while the old parent still counts, as the world pose depends on it.
    const Vector3 position = _rect.WorldPosition();
    const Vector3 rotation = _rect.WorldRotation();
    const Vector3 scale = _rect.WorldScale();
    // Holds the object while no list owns it. With the same parent as before, it simply ends up as
    // the last sibling.
    const auto self = Detach();
    _parent = &parent;
    SetScene(parent._scene);
    parent._children.push_back(self);
    _rect._isMoved = false;
    _rect.Update();
    if (keepsWorldPose) {
        _rect.SetWorldScale(scale);
        _rect.SetWorldRotation(rotation);
        _rect.SetWorldPosition(position);
    }
    UpdateActive();
    for (const auto& component : std::vector(_components))
        if (component->_isCreated) component->Run("OnParentChanged", [&] { component->OnParentChanged(); });
    parent.NotifyChildrenChanged();
}

// The caller must keep the result, which may be the last owner. `_parent` is cleared before the
// old parent's hooks run, so they find the object already gone.
std::shared_ptr<SceneObject> SceneObject::Detach() {
    const auto self = shared_from_this();
    if (_parent) {
        std::erase(_parent->_children, self);
        std::exchange(_parent, nullptr)->NotifyChildrenChanged();
    } else {
        Scenes::Instance().RemoveRoot(self);
    }
    return self;
}

// Each object stores the number itself, so the whole tree has to be told.
void SceneObject::SetScene(int scene) {
    _scene = scene;
    for (const auto& child : _children) child->SetScene(scene);
}

// Does nothing for a root. The index counts without the object itself: in A, B, C, moving A to 1
// gives B, A, C, and 9 is clamped to 2, the end.
void SceneObject::SetSiblingIndex(int index) {
    if (!_parent) return;
    auto& siblings = _parent->_children;
    const auto self = shared_from_this();
    std::erase(siblings, self);
    siblings.insert(siblings.begin() + std::clamp(index, 0, int(siblings.size())), self);
    _parent->NotifyChildrenChanged();
}

void SceneObject::SetAsLastSibling() {
    if (_parent) SetSiblingIndex(int(_parent->_children.size()) - 1);
}

void SceneObject::SetActive(bool isActive) {
    if (_isActive == isActive) return;
    _isActive = isActive;
    UpdateActive();
    if (_parent) _parent->NotifyChildrenChanged();
}

// Passes the effective state down and stops where it doesn't change, so nothing happens below an
// object whose own switch is off.
void SceneObject::UpdateActive() {
    const bool isActive = _isActive && (!_parent || _parent->_isActiveInHierarchy);
    if (isActive == _isActiveInHierarchy) return;
    _isActiveInHierarchy = isActive;
    // Copies, since the hooks may change the tree.
    for (const auto& component : std::vector(_components)) component->SwitchOnOrOff();
    for (const auto& child : std::vector(_children)) child->UpdateActive();
}

void SceneObject::AddComponent(std::shared_ptr<Component> component) {
    component->_object = this;
    _components.push_back(component);
    if (_isAwake) Awaken(*component);
}

void SceneObject::Awaken(Component& component) {
    // Marked before the hook runs, so OnCreate comes once even if AwakenTree meets the component
    // again.
    if (std::exchange(component._isCreated, true)) return;
    component.Run("OnCreate", [&] { component.OnCreate(); });
    component.SwitchOnOrOff();
}

void SceneObject::AwakenTree(bool ownComponentsLast) {
    const auto awakenOwn = [&] {
        for (const auto& component : std::vector(_components)) Awaken(*component);
    };
    // Set first, so that components which hooks add here are created at once.
    _isAwake = true;
    if (!ownComponentsLast) awakenOwn();
    for (const auto& child : std::vector(_children)) child->AwakenTree(false);
    if (ownComponentsLast) awakenOwn();
}

// Fields are copied only when the whole tree exists, since a reference may point to any object in
// it. Hooks come last and see the finished fields.
SceneObject& SceneObject::Clone(SceneObject& parent) const {
    CopiedObjects copied;
    const auto copy = CopyTree(parent, copied);
    copied.CopyFields();
    if (parent._isAwake) copy->AwakenTree(false);
    return *copy;
}

// The copy isn't awake, so AddComponent runs no hooks here. Each original is paired with its copy
// in `copied`, and a component whose class isn't registered throws.
std::shared_ptr<SceneObject> SceneObject::CopyTree(SceneObject& parent, CopiedObjects& copied) const {
    const auto copy = std::make_shared<SceneObject>(_name, parent._scene);
    copy->_parent = &parent;
    copy->_isActive = _isActive;
    copy->_isActiveInHierarchy = _isActive && parent._isActiveInHierarchy;
    copied.Add(*this, *copy);
    for (const auto& component : _components) {
        const auto* description = ComponentClass::Find(*component);
        if (!description) throw std::logic_error("can't copy \"" + _name + "\": a component of it isn't registered");
        const auto copiedComponent = description->Make();
        copiedComponent->_isEnabled = component->_isEnabled;
        copied.Add(*component, *copiedComponent);
        copy->AddComponent(copiedComponent);
    }
    // Taken before the copy is added: cloning an object into itself would otherwise copy the copy
    // without end.
    const auto children = _children;  // without the copy, which may go below its original
    parent._children.push_back(copy);
    copy->_rect.CopyFrom(_rect);
    for (const auto& child : children) child->CopyTree(*copy, copied);
    parent.NotifyChildrenChanged();
    return copy;
}

void SceneObject::Destroy() { Scenes::Instance().DestroyLater(*this, 0); }

void SceneObject::DestroyAfter(float seconds) { Scenes::Instance().DestroyLater(*this, seconds); }

// Switches off while the object still has its parent, then takes it out of the tree. `self` keeps
// it alive until DestroyTree is through.
void SceneObject::DestroyNow() {
    if (_isDestroyed) return;
    const auto self = shared_from_this();
    SetActive(false);
    Detach();
    DestroyTree();
}

void SceneObject::DestroyTree() {
    // The parents first, so that they still find their children.
    for (const auto& component : std::vector(_components)) component->Destroy();
    _isDestroyed = true;
    for (const auto& child : std::vector(_children)) child->DestroyTree();
}

// Detach makes a child a root of its own, and its result hands the ownership on.
void SceneObject::KeepAcrossScenes() { Scenes::AddRoot(Detach(), *Scenes::Instance()._persistent); }

// The display's flag is set even if no component listens. Components that haven't had OnCreate are
// left out.
void SceneObject::NotifyChildrenChanged() {
    SceneChanges::Instance().HasNewTree = true;
    for (const auto& component : std::vector(_components))
        if (component->_isCreated) component->Run("OnChildrenChanged", [&] { component->OnChildrenChanged(); });
}

// Tells the object's own components, then those of the direct parent, and goes no further up.
void SceneObject::NotifySizeChanged() {
    for (const auto& component : std::vector(_components))
        if (component->_isCreated) component->Run("OnSizeChanged", [&] { component->OnSizeChanged(); });
    if (!_parent) return;
    for (const auto& component : std::vector(_parent->_components))
        if (component->_isCreated) component->Run("OnChildResized", [&] { component->OnChildResized(); });
}

}  // namespace Engine
