#include "presentation/presenters/LobbyFragmentPresenter.h"

#include "domain/analytics/EventFunctions.h"
#include "presentation/presenters/PrizeGamePresenter.h"
#include "repositories/ApplicationInfoRepository.h"
#include "repositories/PlayersRepository.h"

namespace Tavrinomek::Common {

LobbyFragmentPresenter::LobbyFragmentPresenter()
    : LobbyFragmentPresenter(std::make_shared<ApplicationInfoRepository>(), std::make_shared<PlayersRepository>()) {}

Task<> LobbyFragmentPresenter::ShowAvatar() {
    const auto avatar = co_await LoadOwnAvatar(_players);
    if (!avatar.empty()) Tell(&ILobbyFragmentView::SetAvatar, avatar);
}

void LobbyFragmentPresenter::TrackLobbyFragmentOpen() { LobbyFragmentOpenHandlerFunction().Execute(); }

void LobbyFragmentPresenter::OnBtnInfoClick() { Tell(&ILobbyFragmentView::OpenHelp, _info->GetLobbyInfo()); }

}  // namespace Tavrinomek::Common
