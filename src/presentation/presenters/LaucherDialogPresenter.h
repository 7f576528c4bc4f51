// The start of the game: a bar that fills while everything comes up, then the music and the first real screen, which is
// the page that the player had open last, or the lobby of a friend who has invited them.
#pragma once

#include "presentation/IDominoesNavigator.h"
#include "presentation/presenters/Presenter.h"

namespace Tavrinomek::Common {

class IApplicationInitializationModel;
struct InitializationState;
struct PlayerPrefsRepository;

class ILauncherDialogView : public IView {
public:
    virtual void SetInitializationProgess(float progress) = 0;  // from 0 to 1
    virtual void OpenMainMenu(MainMenuPage page) = 0;
    virtual void OpenLobby(const std::string& inviteRoomId) = 0;
    virtual void PlayBackgroundMusic() = 0;
};

class LaucherDialogPresenter final : public Presenter<ILauncherDialogView> {
public:
    LaucherDialogPresenter();
    explicit LaucherDialogPresenter(std::shared_ptr<IApplicationInitializationModel> initialization);

    void OnViewReady();

private:
    void OnAttachView() override;
    void OnInitializationStateChanged(const InitializationState& state);
    void OnInitializationCompleted();

    const std::shared_ptr<IApplicationInitializationModel> _initializationModel;
};

struct InitializationProgressMapper {
    static float Map(const InitializationState& state);
};

}  // namespace Tavrinomek::Common
