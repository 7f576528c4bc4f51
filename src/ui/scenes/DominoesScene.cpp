#include "ui/scenes/DominoesScene.h"

#include "app/animation/TransitionAnimation.h"
#include "app/audio/AudioSystem.h"
#include "app/scenes/SceneManager.h"
#include "app/themes/EnvironmentSystem.h"
#include "core/text/Localization.h"
#include "presentation/IDominoesNavigator.h"
#include "repositories/FirebaseRepository.h"

namespace Tavrinomek::Common {

void AppSceneController::OnCreateScene() {
    const auto isInvitation = [](const DynamicLinkPayload& link) { return !link.LobbyRoomId.empty(); };
    Subscriptions().Add(EnvironmentSystem::Instance().OnEnvironmentChanged().Subscribe(
                            Bind(this, &AppSceneController::OnEnvironmentChanged)),
                        LocalizationSystem::Instance().OnLocalizationChanged().Subscribe(
                            Bind(this, &AppSceneController::OnLocalizationChanged)),
                        FirebaseRepository()
                            .OnReceiveDynamicLink()
                            .Filter(isInvitation)
                            .Subscribe(Bind(this, &AppSceneController::OnInvitation)));
}

TransitionOperation AppSceneController::SceneIn(const std::string&) {
    if (!_sceneTransitionIn) return TransitionOperation::Completed();
    return AnimationsUtils::StartTransition(_sceneTransitionIn, _sceneTransitionOut, true);
}

// Who makes room for another scene stays until that is there.
TransitionOperation AppSceneController::SceneOut(const std::string& toScene) {
    return MakesRoom() ? TransitionOperation::Completed() : SceneCovered(toScene);
}

TransitionOperation AppSceneController::SceneCovered(const std::string&) {
    if (!_sceneTransitionOut) return TransitionOperation::Completed();
    return AnimationsUtils::StartTransition(_sceneTransitionIn, _sceneTransitionOut, false);
}

void AppSceneController::PlayAudio(AudioId id) const { AudioSystem::Instance().Play(id); }

void DominoesSceneBase::ShowPage(const std::string& endpoint) {
    // Made when it is needed: it holds this scene, which holds the routine.
    const auto page = [this, endpoint] { return OpenSceneParams::CreateParams(endpoint).SetParent(*this).Create(); };
    const auto canShow = [this, endpoint, page] {
        const bool isShown = Manager().CanReplaceSceneArgs(endpoint);
        return isShown || Manager().CanOpenScene(page());
    };
    _awaitedPage.Stop();
    _awaitedPage = PostDelay([this, page] { Manager().OpenScene(page()); }, Wait::Until(canShow));
}

IDominoesNavigator& DominoesSceneBase::Navigator() const { return IDominoesNavigator::Instance(); }

void DominoesSceneBase::GoBack() const { Navigator().GoBack(); }

bool DominoesSceneBase::CanLeaveFor(const std::string& endpoint) const {
    return Manager().CanOpenScene(OpenSceneParams::CreateParams(endpoint).Create());
}

void DominoesSceneBase::LeaveFor(const std::string& endpoint, std::function<void()> open) {
    if (CanLeaveFor(endpoint)) return open();
    Post([this, endpoint, open = std::move(open)] { LeaveFor(endpoint, open); });
}

void DominoesSceneBase::GoToFriend() {
    LeaveFor("Lobby", [this] { Navigator().OpenLobby(""); });
}

}  // namespace Tavrinomek::Common
