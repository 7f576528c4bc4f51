#include "screens/LobbyFragmentScene.h"

#include "platform/scene/Fields.h"
#include "presentation/IDominoesNavigator.h"
#include "ui/views/PictureViews.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(LobbyFragmentScene)

void LobbyFragmentScene::OnCreateScene() {
    DominoesFragmentScene::OnCreateScene();
    Presenter().AttachView(this);
    Presenter().TrackLobbyFragmentOpen();
}

void LobbyFragmentScene::BindView() {
    _btnCreateLobby->OnClickListener = [this] { Presenter().OnBtnCreateLobbyClick(); };
    _btnInfo->OnClickListener = [this] { Presenter().OnBtnInfoClick(); };
    _btnBack->OnClickListener = [this] { Presenter().OnBtnBackClick(); };
}

void LobbyFragmentScene::SetAvatar(const std::string& avatar) { _playerAvatar->SetImage(avatar); }
void LobbyFragmentScene::OpenLobby() {
    LeaveFor("Lobby", [this] { Navigator().OpenLobby(""); });
}
void LobbyFragmentScene::GoBack() { Navigator().GoBackOrDefault(); }
void LobbyFragmentScene::OpenHelp(const std::string& info) { Navigator().OpenInfoDialg(info); }

}  // namespace Tavrinomek::Common
