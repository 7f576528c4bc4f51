// The menu's page for playing with friends.
#pragma once

#include "presentation/presenters/LobbyFragmentPresenter.h"
#include "ui/scenes/DominoesScene.h"

namespace Tavrinomek::Common {

class AbstractButton;

class LobbyFragmentScene final : public DominoesFragmentScene<LobbyFragmentPresenter>, public ILobbyFragmentView {
    void BindView() override;
    void OnCreateScene() override;
    void OnExitScene() override { Presenter().DetachView(); }

    void OpenLobby() override;
    void GoBack() override;
    void OpenHelp(const std::string& info) override;

    Handle<AbstractButton> _btnCreateLobby;
    Handle<AbstractButton> _btnInfo;
    Handle<AbstractButton> _btnBack;

    BOOST_DESCRIBE_CLASS(LobbyFragmentScene, (DominoesFragmentScene), (), (), (_btnCreateLobby, _btnInfo, _btnBack))
};

}  // namespace Tavrinomek::Common
