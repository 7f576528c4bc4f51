// The menu's page for playing with friends.
#pragma once

#include "presentation/presenters/LobbyFragmentPresenter.h"
#include "ui/scenes/DominoesScene.h"

namespace Tavrinomek::Common {

class AbstractButton;
class AvatarView;

class LobbyFragmentScene final : public DominoesFragmentScene<LobbyFragmentPresenter>, public ILobbyFragmentView {
    void BindView() override;
    void OnCreateScene() override;
    void OnExitScene() override { Presenter().DetachView(); }

    void SetAvatar(const std::string& avatar) override;
    void OpenLobby() override;
    void GoBack() override;
    void OpenHelp(const std::string& info) override;

    Handle<AbstractButton> _btnCreateLobby;
    Handle<AbstractButton> _btnInfo;
    Handle<AbstractButton> _btnBack;
    Handle<AvatarView> _playerAvatar;

    BOOST_DESCRIBE_CLASS(LobbyFragmentScene, (DominoesFragmentScene), (), (),
                         (_btnCreateLobby, _btnInfo, _btnBack, _playerAvatar))
};

}  // namespace Tavrinomek::Common
