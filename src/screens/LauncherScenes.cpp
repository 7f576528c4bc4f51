#include "screens/LauncherScenes.h"

#include "app/audio/AudioSystem.h"
#include "app/scenes/SceneManager.h"
#include "core/TKApplication.h"
#include "platform/scene/Fields.h"
#include "screens/DominoesApplication.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(LauncherScene)
ENGINE_COMPONENT(LauncherDialogScene)

void LauncherScene::OnCreateScene() {
    TKApplication::Initialize<DominoesApplication>();
    AppSceneController::OnCreateScene();
    Manager().OpenScene(OpenSceneParams::CreateDialogParams<LauncherDialogScene>().Create());
}

void LauncherDialogScene::OnCreateScene() {
    DominoesScene::OnCreateScene();
    Presenter().AttachView(this);
}

void LauncherDialogScene::OpenMainMenu(MainMenuPage page) {
    Navigator().OpenMainMenu(page, false);
    CloseScene();
}

void LauncherDialogScene::OpenLobby(const std::string& inviteRoomId) {
    Navigator().OpenLobby(inviteRoomId);
    CloseScene();
}

void LauncherDialogScene::PlayBackgroundMusic() { AudioSystem::Instance().StartMusic(); }

}  // namespace Tavrinomek::Common
