#include "ui/scenes/DominoesScene.h"

#include "app/animation/TransitionAnimation.h"
#include "app/audio/AudioSystem.h"
#include "app/themes/EnvironmentSystem.h"
#include "core/text/Localization.h"
#include "presentation/IDominoesNavigator.h"

namespace Tavrinomek::Common {

void AppSceneController::OnCreateScene() {
    Subscriptions().Add(EnvironmentSystem::Instance().OnEnvironmentChanged().Subscribe(
                            Bind(this, &AppSceneController::OnEnvironmentChanged)),
                        LocalizationSystem::Instance().OnLocalizationChanged().Subscribe(
                            Bind(this, &AppSceneController::OnLocalizationChanged)));
}

TransitionOperation AppSceneController::SceneIn(const std::string&) {
    if (!_sceneTransitionIn) return TransitionOperation::Completed();
    return AnimationsUtils::StartTransition(_sceneTransitionIn, _sceneTransitionOut, true);
}

TransitionOperation AppSceneController::SceneOut(const std::string&) {
    if (!_sceneTransitionOut) return TransitionOperation::Completed();
    return AnimationsUtils::StartTransition(_sceneTransitionIn, _sceneTransitionOut, false);
}

void AppSceneController::PlayAudio(AudioId id) const { AudioSystem::Instance().Play(id); }

IDominoesNavigator& DominoesSceneBase::Navigator() const { return IDominoesNavigator::Instance(); }

void DominoesSceneBase::GoBack() const { Navigator().GoBack(); }

}  // namespace Tavrinomek::Common
