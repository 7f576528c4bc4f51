/*
 * Connects the lobby page with its data: attaching starts the loading of the player's avatar, and
 * the info button fetches the help text when it is pressed.
 */
#include "presentation/presenters/LobbyFragmentPresenter.h"

#include "domain/analytics/EventFunctions.h"
#include "presentation/presenters/OwnAvatar.h"
#include "repositories/ApplicationInfoRepository.h"
#include "repositories/PlayersRepository.h"

namespace Tavrinomek::Common {

LobbyFragmentPresenter::LobbyFragmentPresenter()
    : LobbyFragmentPresenter(std::make_shared<ApplicationInfoRepository>(), std::make_shared<PlayersRepository>()) {}

void LobbyFragmentPresenter::OnAttachView() {
    // OnAttachView returns nothing that could be awaited, so the avatar's task is let go.
    ShowOwnAvatar(AttachedView(), &ILobbyFragmentView::SetAvatar, _players).Forget();
}

void LobbyFragmentPresenter::TrackLobbyFragmentOpen() { LobbyFragmentOpenHandlerFunction().Execute(); }

void LobbyFragmentPresenter::OnBtnInfoClick() { Tell(&ILobbyFragmentView::OpenHelp, _info->GetLobbyInfo()); }

}  // namespace Tavrinomek::Common
