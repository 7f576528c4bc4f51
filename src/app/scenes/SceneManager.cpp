#include "app/scenes/SceneManager.h"

#include "app/scenes/SceneTransition.h"
#include "base/Guard.h"
#include "base/Singletons.h"
#include "core/Bundle.h"
#include "core/Log.h"
#include "platform/input/Pointer.h"
#include "platform/scene/Resources.h"
#include "platform/scene/SceneObject.h"

namespace Tavrinomek::Core {

namespace {

SceneManager::MatchCondition IsNamed(const std::string& endpoint) {
    return [&endpoint](const SceneNode& node) { return node.Endpoint() == endpoint; };
}

SceneManager::MatchCondition IsScene(SceneId id) {
    return [id](const SceneNode& node) { return node.Id == id; };
}

bool IsSettled(const SceneNode& node) { return node.StateAtLeaset(SceneState::Awake); }

bool IsEntering(const SceneNode& node) { return node.ActiveTransaction == TransactionVariant::In && !node.IsEmpty(); }

bool Contains(const SceneNodes& nodes, const std::shared_ptr<SceneNode>& node) {
    return std::ranges::find(nodes, node) != nodes.end();
}

// The enter or exit animation of a scene. One that fails to start has ended.
TransitionOperation StartTransition(SceneController& scene,
                                    TransitionOperation (ISceneTransition::*transition)(const std::string&),
                                    const std::string& otherScene) {
    auto operation = TransitionOperation::Completed();
    if (auto* animated = dynamic_cast<ISceneTransition*>(&scene))
        Guarded("transition of " + scene.SceneName(), [&] { operation = (animated->*transition)(otherScene); });
    return operation;
}

}  // namespace

bool SceneNode::IsEmpty() const { return !Controller; }

SceneManager& SceneManager::Instance() { return Singletons::Get<SceneManager>(); }

// The scenes report to the manager also while everything is torn down, so they are made first.
SceneManager::SceneManager() { Scenes::Instance(); }

SceneController& SceneManager::GetSceneController(SceneId scene) {
    for (const auto* root : scene.Roots())
        if (auto* controller = root->Find<SceneController>()) return *controller;
    throw std::logic_error("Scene [" + scene.Name() + "] has no SceneController!");
}

std::shared_ptr<SceneNode> SceneManager::GetSceneNode(SceneController& scene) {
    if (scene._node) return scene._node;
    const SceneId id = scene.Object().Scene();
    if (const auto known = FindNodeInHierarchy(IsScene(id))) return known;
    const int level = scene.SceneRenderer ? scene.SceneRenderer->SortingOrder() : _defaultRootLevel;
    _hierarchy.push_back(
        std::make_shared<SceneNode>(SceneNode{.Level = level, .Id = id, .Args = std::make_shared<Bundle>()}));
    return _hierarchy.back();
}

void SceneManager::NotifyControllerState(SceneController& scene, SceneState state) {
    const auto node = GetSceneNode(scene);
    node->State = state;
    if (node->IsEmpty()) {
        node->Controller = scene;
        scene.SceneRenderer->SetSortingOrder(node->Level);
    }
    const bool wasOpenedByTheEngine = node->ActiveTransaction == TransactionVariant::None;
    if (state == SceneState::Awake && wasOpenedByTheEngine)
        scene.Call("OnEnteredScene", &SceneController::OnEnteredScene);
}

std::shared_ptr<SceneNode> SceneManager::GetRootNode() {
    std::erase_if(_hierarchy, [](const auto& node) { return !node->Id.IsValid(); });
    const auto& scenes = Scenes::Instance();
    for (int i = 0; i < scenes.Count(); ++i) {
        const auto node = GetLoadedNode(scenes.At(i));
        if (node && !node->IsDialog && !node->ParentNode && !node->IsLeaving()) return node;
    }
    return nullptr;
}

// Also of a scene that the engine has loaded by itself and whose controller hasn't reported yet.
std::shared_ptr<SceneNode> SceneManager::GetLoadedNode(SceneId id) {
    if (const auto known = FindNodeInHierarchy(IsScene(id))) return known;
    const bool isStillLoading = id.Roots().empty();
    if (isStillLoading || Scenes::Instance().IsLeaving(id)) return nullptr;
    auto& scene = GetSceneController(id);
    const auto node = GetSceneNode(scene);
    node->Controller = scene;
    node->State = SceneState::Started;
    return node;
}

std::shared_ptr<SceneNode> SceneManager::GetTopNode() {
    auto top = GetRootNode();
    for (const auto& node : _hierarchy)
        if (!top || node->Level > top->Level) top = node;
    return top;
}

std::shared_ptr<SceneNode> SceneManager::GetBaseNode(const OpenSceneParams& request) {
    return request.IsChild() ? GetSceneNode(*request.Parent) : GetRootNode();
}

bool SceneManager::CanOpenScene(const OpenSceneParams& request) {
    if (request.Endpoint.empty() || FindNodeInHierarchy(IsNamed(request.Endpoint))) return false;
    if (request.IsGlobalDialog()) return true;

    const auto base = GetBaseNode(request);
    if (!base) return true;
    const bool isStillComingOrGone = base->IsEmpty();
    if (isStillComingOrGone || base->IsLeaving()) return false;
    const auto isQuiet = [&](const SceneNode& node) {
        return request.IsDialog ? !node.IsLeaving() : node.ActiveTransaction == TransactionVariant::None;
    };
    return std::ranges::all_of(GetNodeTree(base),
                               [&](const auto& node) { return node == base || (IsSettled(*node) && isQuiet(*node)); });
}

bool SceneManager::OpenScene(const OpenSceneParams& request) {
    if (!CanOpenScene(request)) return false;
    const auto load = Scenes::Instance().Load(request.Endpoint);
    if (load.Loaded().IsFaulted()) return false;  // before the present scene leaves for nothing
    PerformOpenScene(request, load).Forget();
    return true;
}

Task<> SceneManager::PerformOpenScene(OpenSceneParams request, SceneLoad load) {
    const auto base = GetBaseNode(request);
    const std::string fromScene = base ? base->Endpoint() : std::string();

    // The node takes its place before anybody hears of it, so that nothing is opened twice.
    load.Hold();
    const auto node = CreateSceneNode(load.Scene, request, base);
    _hierarchy.push_back(node);
    const auto exits = StartReplacement(request, base, node);
    if (request.IsChild()) NotifyChildren(*request.Parent);
    const SceneNodes replaced = co_await exits;

    load.Release();
    co_await load.Loaded().Settled();
    FadeAway(replaced, request.Endpoint).Forget();
    const auto scene = FindOpened(load.Scene);
    if (!scene) co_return co_await PerformUnloadNode({node});
    if (IsEntering(*node)) co_await StartTransition(*scene, &ISceneTransition::SceneIn, fromScene);
    if (!replaced.empty()) co_await NextFrame();
    if (IsEntering(*node)) EnterScene(*node);
}

// The scenes that make room for the new one: for a root scene the old one with everything, for a page the other pages.
Task<SceneNodes> SceneManager::StartReplacement(const OpenSceneParams& request, std::shared_ptr<SceneNode> base,
                                                std::shared_ptr<SceneNode> opened) {
    if (!base || request.IsDialog) return TaskFromResult(SceneNodes());
    if (!request.IsChild()) return PrepareToUnloadNode(base, true, {});
    return PrepareToUnloadNode(base, false,
                               [opened](const SceneNode& node) { return &node != opened.get() && !node.IsDialog; });
}

void SceneManager::NotifyChildren(SceneController& parent) {
    parent.Call("OnChildHierarchyChanged", &SceneController::OnChildHierarchyChanged,
                FindNodesInHierarchy(
                    [&](const SceneNode& node) { return node.ParentNode == parent._node && !node.IsLeaving(); }));
}

std::shared_ptr<SceneController> SceneManager::FindOpened(SceneId scene) {
    try {
        return std::static_pointer_cast<SceneController>(GetSceneController(scene).shared_from_this());
    } catch (...) {
        Log::Error(std::current_exception());
        return nullptr;
    }
}

std::shared_ptr<SceneNode> SceneManager::CreateSceneNode(SceneId scene, const OpenSceneParams& request,
                                                         std::shared_ptr<SceneNode> base) {
    int level = _defaultRootLevel;
    if (request.IsDialog) {
        level = _defaultDialogLevel;
        for (const auto& node : _hierarchy) level = std::max(level, node->Level);
        level += _defaultLevelBuffer;
    } else if (request.IsChild()) {
        level = base->Level - _defaultLevelBuffer;
    }
    return std::make_shared<SceneNode>(SceneNode{
        .ActiveTransaction = TransactionVariant::In,
        .Level = level,
        .IsDialog = request.IsDialog,
        .IsFullscreenDialog = request.IsFullscreenDialog,
        .ParentNode = request.IsChild() ? base : nullptr,
        .Id = scene,
        .Args = request.SceneArgs ? request.SceneArgs : std::make_shared<Bundle>(),
    });
}

void SceneManager::EnterScene(SceneNode& node) {
    if (node.IsFullscreenDialog) OnFullScreenDialogTransition(true);
    node.ActiveTransaction = TransactionVariant::None;
    node.Controller->Call("OnEnteredScene", &SceneController::OnEnteredScene);
    if (node.ClosesOnceEntered) CloseScene(*node.Controller);
}

Task<SceneNodes> SceneManager::PrepareToUnloadNode(std::shared_ptr<SceneNode> node, bool includeRoot,
                                                   MatchCondition condition) {
    SceneNodes matched = GetNodeTree(node);
    std::erase_if(matched,
                  [&](const auto& other) { return other == node ? !includeRoot : condition && !condition(*other); });
    SceneNodes leaving;
    for (const auto& match : matched) {
        for (const auto& below : GetNodeTree(match))
            if (!Contains(matched, below) && !Contains(leaving, below)) leaving.push_back(below);
        leaving.push_back(match);
    }

    // All are marked before the first one hears of it, so that no hook opens anything below a scene that leaves.
    for (const auto& scene : leaving) {
        scene->State = SceneState::Unloading;
        scene->ActiveTransaction = TransactionVariant::Out;
        Scenes::Instance().BeginLeaving(scene->Id);
    }
    std::vector<Task<>> exits;
    for (const auto& scene : leaving) exits.push_back(StartUnloadNode(scene));
    co_await WhenAll(exits);
    co_return leaving;
}

Task<> SceneManager::StartUnloadNode(std::shared_ptr<SceneNode> node) {
    const auto scene = node->Controller.GetEvenDestroyed();
    if (scene) scene->ExitScene();
    if (node->IsFullscreenDialog) OnFullScreenDialogTransition(false);
    if (scene) co_await StartTransition(*scene, &ISceneTransition::SceneOut, {});
    co_await NextFrame();
}

// What has made room is seen until the next scene is there, and then goes while that one comes. Nothing waits for it.
Task<> SceneManager::FadeAway(SceneNodes nodes, std::string byScene) {
    std::vector<TransitionOperation> fades;
    for (const auto& node : nodes)
        if (!node->IsEmpty())
            fades.push_back(StartTransition(*node->Controller, &ISceneTransition::SceneCovered, byScene));
    std::erase_if(_hierarchy, [&](const auto& node) { return Contains(nodes, node); });
    for (auto& fade : fades) co_await std::move(fade);
    if (nodes.empty()) co_return;
    co_await PerformUnloadNode(std::move(nodes));
    CleanUpResources();
}

Task<> SceneManager::PerformUnloadNode(SceneNodes nodes) {
    for (const auto& node : nodes)
        if (!node->IsEmpty()) node->Controller->SceneRenderer->SetEnabled(false);
    std::vector<Task<>> unloads;
    for (const auto& node : nodes) unloads.push_back(Scenes::Instance().Unload(node->Id));
    co_await WhenAll(unloads);
    std::erase_if(_hierarchy, [&](const auto& node) { return Contains(nodes, node); });
}

bool SceneManager::IsComingDialog(SceneId scene) const {
    const auto node = FindNodeInHierarchy(IsScene(scene));
    return node && node->IsDialog && node->ActiveTransaction == TransactionVariant::In;
}

void SceneManager::CloseScene(SceneController& scene) { CloseNode(GetSceneNode(scene)); }

void SceneManager::CloseWithScreen(SceneController& dialog) {
    const auto node = GetSceneNode(dialog);
    node->AnswersFirst = true;
    CloseNode(node);
}

void SceneManager::CloseGlobalDialogs() {
    const auto isGlobalDialog = [](const SceneNode& node) { return node.IsDialog && !node.ParentNode; };
    for (const auto& node : FindNodesInHierarchy(isGlobalDialog)) CloseNode(node);
}

void SceneManager::CloseNode(const std::shared_ptr<SceneNode>& node) {
    if (node->ActiveTransaction == TransactionVariant::In)
        node->ClosesOnceEntered = true;
    else if (CanCloseScene(node))
        PerformCloseScene(node).Forget();
}

bool SceneManager::CanCloseScene(const std::shared_ptr<SceneNode>& node) {
    return node != GetRootNode() && std::ranges::all_of(GetNodeTree(node), [](const auto& below) {
               return IsSettled(*below) && below->ActiveTransaction == TransactionVariant::None;
           });
}

Task<> SceneManager::PerformCloseScene(std::shared_ptr<SceneNode> node) {
    if (node->AnswersFirst) DeliverResult(*node->Controller);
    if (node->IsLeaving()) co_return;  // with the whole screen

    // The dialogs are read after their scenes are gone.
    std::vector<std::shared_ptr<SceneController>> dialogs;
    for (const auto& below : GetNodeTree(node))
        if (below->IsDialog && !below->AnswersFirst) dialogs.push_back(below->Controller.GetEvenDestroyed());

    Pointer::Instance().HoldTouches();
    co_await PerformUnloadNode(co_await PrepareToUnloadNode(node, true, {}));
    CleanUpResources();
    for (const auto& dialog : dialogs) DeliverResult(*dialog);
    Pointer::Instance().DeliverTouches();
}

void SceneManager::DeliverResult(SceneController& dialog) {
    const auto parent = dialog._node->ParentNode;
    const bool isListening = parent && IsSettled(*parent) && !parent->IsLeaving() && !parent->IsEmpty();
    if (isListening) parent->Controller->Call("OnDialogResult", &SceneController::OnDialogResult, dialog);
}

bool SceneManager::CanReplaceSceneArgs(const std::string& endpoint) const {
    const auto node = FindNodeInHierarchy(IsNamed(endpoint));
    return node && !node->IsEmpty() && IsSettled(*node) && !node->IsLeaving();
}

void SceneManager::ReplaceSceneArgs(const std::string& endpoint, std::shared_ptr<Bundle> args) {
    if (!CanReplaceSceneArgs(endpoint)) return;
    const auto node = FindNodeInHierarchy(IsNamed(endpoint));
    node->Args = std::move(args);
    node->Controller->Call("OnReceiveSceneArgs", &SceneController::OnReceiveSceneArgs);
}

Task<> SceneManager::WaitForNode(MatchCondition condition) {
    const auto node = FindNodeInHierarchy(condition);
    while (node && !node->IsEmpty()) co_await NextFrame();
}

void SceneManager::CleanUpResources() {
    const bool isQuiet = std::ranges::all_of(_hierarchy, [](const auto& node) { return IsSettled(*node); });
    if (isQuiet) Resources::Instance().ReleaseUnused();
}

void SceneManager::OnFullScreenDialogTransition(bool visible) {
    for (const auto& node : _hierarchy)
        if (!node->IsEmpty()) node->Controller->SceneRenderer->SetEnabled(node->IsFullscreenDialog || !visible);
}

std::shared_ptr<SceneNode> SceneManager::FindNodeInHierarchy(const MatchCondition& condition) const {
    const auto found = std::ranges::find_if(_hierarchy, [&](const auto& node) { return condition(*node); });
    return found == _hierarchy.end() ? nullptr : *found;
}

SceneNodes SceneManager::FindNodesInHierarchy(const MatchCondition& condition) const {
    SceneNodes found;
    for (const auto& node : _hierarchy)
        if (condition(*node)) found.push_back(node);
    return found;
}

SceneNodes SceneManager::GetNodeTree(const std::shared_ptr<SceneNode>& node) const {
    SceneNodes tree{node};
    for (const auto& child : FindNodesInHierarchy([&](const SceneNode& other) { return other.ParentNode == node; }))
        std::ranges::copy(GetNodeTree(child), std::back_inserter(tree));
    return tree;
}

}  // namespace Tavrinomek::Core
