#include "app/scenes/SceneController.h"

#include "app/scenes/SceneInputHandler.h"
#include "app/scenes/SceneManager.h"
#include "platform/scene/SceneObject.h"

namespace Tavrinomek::Core {

SceneNode& SceneController::Node() const { return *_node; }

void SceneController::CloseScene() { _sceneManager->CloseScene(*this); }
void SceneController::CloseWithScreen() { _sceneManager->CloseWithScreen(*this); }

void SceneController::ExitScene() {
    if (!std::exchange(_onExitSceneCalled, true)) Call("OnExitScene", &SceneController::OnExitScene);
}

bool SceneController::MakesRoom() const {
    const SceneNode* uppermost = _node.get();  // of those that leave together
    while (uppermost->ParentNode && uppermost->ParentNode->IsLeaving()) uppermost = uppermost->ParentNode.get();
    return !uppermost->IsDialog;
}

namespace {

Routine CallAfter(Wait wait, std::function<void()> action) {
    co_await wait;
    if (action) action();
}

}  // namespace

RoutineHandle SceneController::Post(std::function<void()> action) {
    return PostDelay(std::move(action), Wait::Frame());
}

RoutineHandle SceneController::PostDelay(std::function<void()> action, float seconds) {
    return PostDelay(std::move(action), Wait::RealSeconds(seconds));
}

RoutineHandle SceneController::PostDelay(std::function<void()> action, Wait wait) {
    return StartRoutine(CallAfter(std::move(wait), std::move(action)));
}

void SceneController::OnCreate() {
    _sceneId = Object().Scene();
    _sceneName = _sceneId.Name();
    SceneRenderer = Object().Find<Canvas>();
    if (!SceneRenderer) SceneRenderer = Object().AddComponent<Canvas>();
    _sceneManager = SceneManager::Instance().shared_from_this();
    _node = _sceneManager->GetSceneNode(*this);
    _sceneManager->NotifyControllerState(*this, SceneState::Awake);
    Call("OnCreateScene", &SceneController::OnCreateScene);
}

void SceneController::OnEnable() {
    _backButton =
        SceneInputHandler::Instance().OnBackButtonPressed().Subscribe(Bind(this, &SceneController::HandleBackButton));
    Call("OnEnableSecene", &SceneController::OnEnableSecene);
}

void SceneController::OnStart() {
    _sceneManager->NotifyControllerState(*this, SceneState::Started);
    Call("OnStartScene", &SceneController::OnStartScene);
    if (!Scenes::Instance().HasFocus()) OnApplicationFocus(false);
}

void SceneController::OnApplicationFocus(bool hasFocus) {
    if (_node->IsLeaving()) return;  // the clock belongs to the next scene
    if (hasFocus && _node->State == SceneState::Started) Call("OnResumeScene", &SceneController::OnResumeScene);
    Call("OnSceneFocus", &SceneController::OnSceneFocus, hasFocus);
}

void SceneController::OnDisable() {
    _sceneManager->NotifyControllerState(*this, SceneState::Disabled);
    _backButton->Dispose();
    Call("OnDisableScene", &SceneController::OnDisableScene);
}

void SceneController::OnDestroy() {
    _sceneManager->NotifyControllerState(*this, SceneState::Destroyed);
    ExitScene();
    Call("OnDestroyScene", &SceneController::OnDestroyScene);
}

void SceneController::HandleBackButton() {
    const auto top = _sceneManager->GetTopNode();
    // Nobody hears it while the top scene leaves, or comes as a dialog.
    const bool isMeant = !top || (top == _node && !_node->IsLeaving() && !_sceneManager->IsComingDialog(_sceneId));
    if (isMeant) Call("OnBackButtonPressed", &SceneController::OnBackButtonPressed);
}

}  // namespace Tavrinomek::Core
