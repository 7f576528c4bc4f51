#include "presentation/presenters/ProfilePresenters.h"

#include "domain/analytics/EventFunctions.h"
#include "presentation/presenters/PlayerLeagueCard.h"
#include "repositories/ApplicationInfoRepository.h"

namespace Tavrinomek::Common {

MyProfileFragmentPresenter::MyProfileFragmentPresenter()
    : MyProfileFragmentPresenter({std::make_shared<PlayerProfileContent>(), std::make_shared<PlayerLeagueCard>(),
                                  std::make_shared<ApplicationInfoRepository>()}) {}

void MyProfileFragmentPresenter::OnAttachView() {
    Show(_models.Player->Statistics(), &IMyProfileFragmentView::SetGameStatistics);
    Show(_models.Player->Profile(), &IMyProfileFragmentView::SetPlayerProfile);
    Show(_models.League->League(), &IMyProfileFragmentView::SetPlayerLeague);
}

void MyProfileFragmentPresenter::TrackMyProfileFragmentOpen() { MyProfileFragmentOpenHandlerFunction().Execute(); }

void MyProfileFragmentPresenter::LoadData() {
    _models.Player->Load("").Forget();
    _models.League->Load().Forget();
}

void MyProfileFragmentPresenter::OnBtnInfoClick() {
    Tell(&IMyProfileFragmentView::OpenHelp, _models.ApplicationInfo->GetProfileInfo());
}

ProfileDialogPresenter::ProfileDialogPresenter()
    : ProfileDialogPresenter({std::make_shared<PlayerProfileContent>(), std::make_shared<AchievementsContent>()}) {}

void ProfileDialogPresenter::OnAttachView() {
    Show(_models.Player->Profile(), &IProfileDialogView::SetPlayerProfile);
    Show(_models.Player->Statistics(), &IProfileDialogView::SetGameStatistics);
    Show(_models.Achievements->Achievements(), &IProfileDialogView::SetPlayerAchievements);
    Show(_models.Achievements->State(), &IProfileDialogView::SetPlayerAchievementsState);
}

void ProfileDialogPresenter::TrackProfileDialogOpen() { ProfileDialogOpenHandlerFunction().Execute(); }

void ProfileDialogPresenter::LoadData(const std::string& playerId) {
    _models.Player->Load(playerId).Forget();
    _models.Achievements->Load(playerId).Forget();
}

}  // namespace Tavrinomek::Common
