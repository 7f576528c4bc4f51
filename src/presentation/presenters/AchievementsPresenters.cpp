#include "presentation/presenters/AchievementsPresenters.h"

#include "domain/analytics/EventFunctions.h"
#include "repositories/ApplicationInfoRepository.h"

namespace Tavrinomek::Common {

AchievementsPresenter::AchievementsPresenter()
    : AchievementsPresenter({std::make_shared<AchievementsContent>(), std::make_shared<ApplicationInfoRepository>()}) {}

void AchievementsPresenter::OnAttachView() {
    Show(_models.Achievements->State(), &IAchievementsView::SetContentState);
    Show(_models.Achievements->Achievements(), &IAchievementsView::SetAchievements);
}

void AchievementsPresenter::TrackAchievementsFragmentOpen() { AchievementsFragmentOpenHandlerFunction().Execute(); }

void AchievementsPresenter::OnBtnInfoClick() {
    Tell(&IAchievementsView::OpenInfo, _models.ApplicationInfo->GetAchievementsInfo());
}

void AchievementDialogPresenter::TrackAchievementDialogOpen() { AchievementDialogOpenHandlerFunction().Execute(); }

}  // namespace Tavrinomek::Common
