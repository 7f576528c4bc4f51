// The menu's page for playing with friends: what a private table is, and the way to a new one.
#pragma once

#include "presentation/presenters/Presenter.h"

namespace Tavrinomek::Common {

class IApplicationInfoRepository;
class IPlayersRepository;

class ILobbyFragmentView : public IView {
public:
    // This comes from the task that OnAttachView starts and doesn't wait for, so a view shouldn't
    // count on having the avatar once attaching is done.
    virtual void SetAvatar(const std::string& avatar) = 0;
    virtual void OpenLobby() = 0;
    virtual void GoBack() = 0;
    virtual void OpenHelp(const std::string& info) = 0;
};

// There is no page state in here: clicks are handed straight to the view, and the repositories are
// needed just for the avatar and the help text.
class LobbyFragmentPresenter final : public Presenter<ILobbyFragmentView> {
public:
    LobbyFragmentPresenter();
    LobbyFragmentPresenter(std::shared_ptr<IApplicationInfoRepository> info,
                           std::shared_ptr<IPlayersRepository> players)
        : _info(std::move(info)), _players(std::move(players)) {}

    void TrackLobbyFragmentOpen();

    void OnBtnBackClick() { Tell(&ILobbyFragmentView::GoBack); }
    void OnBtnCreateLobbyClick() { Tell(&ILobbyFragmentView::OpenLobby); }
    void OnBtnInfoClick();

private:
    void OnAttachView() override;

    const std::shared_ptr<IApplicationInfoRepository> _info;
    const std::shared_ptr<IPlayersRepository> _players;
};

}  // namespace Tavrinomek::Common
