// The menu's page for playing with friends: what a private table is, and the way to a new one.
#pragma once

#include "presentation/presenters/Presenter.h"

namespace Tavrinomek::Common {

class IApplicationInfoRepository;

class ILobbyFragmentView : public IView {
public:
    virtual void OpenLobby() = 0;
    virtual void GoBack() = 0;
    virtual void OpenHelp(const std::string& info) = 0;
};

class LobbyFragmentPresenter final : public Presenter<ILobbyFragmentView> {
public:
    LobbyFragmentPresenter();
    explicit LobbyFragmentPresenter(std::shared_ptr<IApplicationInfoRepository> info) : _info(std::move(info)) {}

    void TrackLobbyFragmentOpen();

    void OnBtnBackClick() { Tell(&ILobbyFragmentView::GoBack); }
    void OnBtnCreateLobbyClick() { Tell(&ILobbyFragmentView::OpenLobby); }
    void OnBtnInfoClick();

private:
    const std::shared_ptr<IApplicationInfoRepository> _info;
};

}  // namespace Tavrinomek::Common
