#include "presentation/presenters/ProfilePresenters.h"

#include "domain/analytics/EventFunctions.h"
#include "domain/profile/LeaguesModel.h"
#include "presentation/presenters/CachedThenNew.h"
#include "repositories/ApplicationInfoRepository.h"

namespace Tavrinomek::Common {

MyProfileFragmentPresenter::MyProfileFragmentPresenter()
    : MyProfileFragmentPresenter({std::make_shared<PlayerProfileContent>(), std::make_shared<LeaguesModel>(),
                                  std::make_shared<ApplicationInfoRepository>()}) {}

void MyProfileFragmentPresenter::OnAttachView() {
    Show(_models.Player->Statistics(), &IMyProfileFragmentView::SetGameStatistics);
    Show(_models.Player->Profile(), &IMyProfileFragmentView::SetPlayerProfile);
    Show(_playerLeague, &IMyProfileFragmentView::SetPlayerLeague);
}

void MyProfileFragmentPresenter::TrackMyProfileFragmentOpen() { MyProfileFragmentOpenHandlerFunction().Execute(); }

Task<> MyProfileFragmentPresenter::LoadData() {
    _models.Player->Load("").Forget();
    co_await CachedThenNew([this](LoadingMode mode) { return LoadLeague(mode); });
    const bool isUnknown = !_playerLeague.Get();
    if (isUnknown) _playerLeague.Set(PlayerLeagueViewModel());
}

Task<> MyProfileFragmentPresenter::LoadLeague(LoadingMode loadingMode) {
    _playerLeague.Set(PlayerLeagueViewModelMapper::Map(co_await _models.Leagues->GetPlayerLeagueInfo(loadingMode)));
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
