// The first two scenes: one brings the application into being, the other shows how the game comes up.
#pragma once

#include "presentation/presenters/LaucherDialogPresenter.h"
#include "ui/scenes/DominoesScene.h"
#include "ui/views/ProgressViews.h"

namespace Tavrinomek::Common {

class LauncherScene final : public AppSceneController {
    void OnCreateScene() override;

    BOOST_DESCRIBE_CLASS(LauncherScene, (AppSceneController), (), (), ())
};

class LauncherDialogScene final : public DominoesScene<LaucherDialogPresenter>, public ILauncherDialogView {
    void OnCreateScene() override;
    void OnEnteredScene() override { Presenter().OnViewReady(); }
    void OnDestroyScene() override { Presenter().DetachView(); }

    void SetInitializationProgess(float progress) override { _progressBar->SetProgress(progress); }
    void OpenMainMenu(MainMenuPage page) override;
    void OpenLobby(const std::string& inviteRoomId) override;
    void PlayBackgroundMusic() override;

    Handle<LauncherProgressBarView> _progressBar;

    BOOST_DESCRIBE_CLASS(LauncherDialogScene, (DominoesScene), (), (), (_progressBar))
};

}  // namespace Tavrinomek::Common
