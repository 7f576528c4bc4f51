#include "presentation/presenters/RateAppPresenters.h"

#include "domain/menu/RateAppModel.h"

namespace Tavrinomek::Common {

void RateAppPresenter::OnViewReady() {
    RateAppModel::UpdateReviewState();
    Tell(&IRateAppView::OpenRateAppDialog);
}

void RateAppPresenter::OnRateAppDialogResult(RateAppDialogResultVariant result) {
    if (result == RateAppDialogResultVariant::Later) return Tell(&IRateAppView::Close);
    RateAppModel::SetUserRatedApp(true);
    Tell(&IRateAppView::ShowThanks);
}

}  // namespace Tavrinomek::Common
