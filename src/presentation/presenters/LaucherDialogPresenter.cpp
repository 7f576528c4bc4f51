#include "presentation/presenters/LaucherDialogPresenter.h"

#include "domain/startup/ApplicationInitializationModel.h"
#include "presentation/PageEndpoints.h"
#include "storage/stores/PlayerPrefsRepository.h"

namespace Tavrinomek::Common {

LaucherDialogPresenter::LaucherDialogPresenter()
    : LaucherDialogPresenter(std::make_shared<ApplicationInitializationModel>()) {}

LaucherDialogPresenter::LaucherDialogPresenter(std::shared_ptr<IApplicationInitializationModel> initialization)
    : _initializationModel(std::move(initialization)) {}

void LaucherDialogPresenter::OnAttachView() {
    Listen(_initializationModel->OnInitializationStateChanged(),
           Bind(this, &LaucherDialogPresenter::OnInitializationStateChanged));
    Listen(_initializationModel->OnInitializationCompleted(),
           Bind(this, &LaucherDialogPresenter::OnInitializationCompleted));
}

void LaucherDialogPresenter::OnViewReady() { _initializationModel->InitializeApplication(); }

void LaucherDialogPresenter::OnInitializationStateChanged(const InitializationState& state) {
    Tell(&ILauncherDialogView::SetInitializationProgess, InitializationProgressMapper::Map(state));
}

void LaucherDialogPresenter::OnInitializationCompleted() {
    Tell(&ILauncherDialogView::PlayBackgroundMusic);
    const std::string inviteRoom = _initializationModel->LobbyInviteRoom().Get();
    if (!inviteRoom.empty()) return Tell(&ILauncherDialogView::OpenLobby, inviteRoom);
    Tell(&ILauncherDialogView::OpenMainMenu, PageOrHome(PlayerPrefsRepository().LastOpenedMainMenuPage.Get()));
}

float InitializationProgressMapper::Map(const InitializationState& state) {
    const float finishedSteps = float(state.CompletedSteps.size() + 1) / float(state.InitializationSteps.size() + 1);
    return std::max(state.NomarlizedInitializationProgress, finishedSteps);
}

}  // namespace Tavrinomek::Common
