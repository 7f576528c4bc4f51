#include "presentation/presenters/RoundResultDialogPresenter.h"

#include "domain/economy/AdsModel.h"

namespace Tavrinomek::Common {

RoundResultDialogPresenter::RoundResultDialogPresenter() : RoundResultDialogPresenter(std::make_shared<AdsModel>()) {}

void RoundResultDialogPresenter::OnViewReady() {
    if (_adsModel->IsAdsEnabled()) Tell(&IRoundResultDialogView::ShowMrecAd, AdPlacement::Mrec::RoundEndDialog);
}

void RoundResultDialogPresenter::Close() {
    Tell(&IRoundResultDialogView::CloseMrecAd);
    Tell(&IRoundResultDialogView::Close);
}

}  // namespace Tavrinomek::Common
