#include "presentation/presenters/QuitGamePresenters.h"

#include "domain/analytics/EventFunctions.h"
#include "domain/economy/AdsModel.h"

namespace Tavrinomek::Common {

void QuitGameDialogPresenter::Initialize(QuitGameInfo info) {
    _info = std::move(info);
    Show(*_info, &IQuitGameDialogView::SetQuitGameInfo);
}

void QuitGameDialogPresenter::TrackQuitGameDialogOpen() { QuitGameDialogOpenHandlerFunction().Execute(); }

void QuitGameDialogPresenter::OnViewReady() { Tell(&IQuitGameDialogView::ShowMrec, AdPlacement::Mrec::QuitGameDialog); }

void QuitGameDialogPresenter::OnBtnLeaveClick() {
    Tell(&IQuitGameDialogView::CloseWithResult, true);
    QuitGameDialogResultLeaveHandlerFunction().Execute();
}

void QuitGameDialogPresenter::OnBtnStayClick() {
    Tell(&IQuitGameDialogView::CloseWithResult, false);
    QuitGameDialogResultPlayHandlerFunction().Execute();
}

void QuitSoloGameDialogPresenter::OnViewReady() {
    Tell(&IQuitSoloGameDialogView::ShowMrec, AdPlacement::Mrec::QuitGameDialog);
}

AdBreakDialogPresenter::AdBreakDialogPresenter() : AdBreakDialogPresenter(std::make_shared<AdsModel>()) {}

void AdBreakDialogPresenter::Initialize(std::string placement, std::vector<CustomAdEvent> customEvents) {
    _placement = std::move(placement);
    _customEvents = std::move(customEvents);
}

void AdBreakDialogPresenter::OnViewReady() {
    if (_adsModel->IsAdAvailableForUser(AdType::Interstitial, _placement))
        Tell(&IAdBreakDialogView::ShowInterstitialAd, _placement, _customEvents);
    else
        Tell(&IAdBreakDialogView::Close);
}

}  // namespace Tavrinomek::Common
