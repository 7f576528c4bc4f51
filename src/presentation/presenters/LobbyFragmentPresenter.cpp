#include "presentation/presenters/LobbyFragmentPresenter.h"

#include "domain/analytics/EventFunctions.h"
#include "repositories/ApplicationInfoRepository.h"

namespace Tavrinomek::Common {

LobbyFragmentPresenter::LobbyFragmentPresenter()
    : LobbyFragmentPresenter(std::make_shared<ApplicationInfoRepository>()) {}

void LobbyFragmentPresenter::TrackLobbyFragmentOpen() { LobbyFragmentOpenHandlerFunction().Execute(); }

void LobbyFragmentPresenter::OnBtnInfoClick() { Tell(&ILobbyFragmentView::OpenHelp, _info->GetLobbyInfo()); }

}  // namespace Tavrinomek::Common
