#include "presentation/presenters/LeaderboardPresenters.h"

#include "domain/analytics/EventFunctions.h"
#include "repositories/ApplicationInfoRepository.h"
#include "repositories/LeaderboardRepository.h"

namespace Tavrinomek::Common {

LeaderboardFragmentPresenter::LeaderboardFragmentPresenter()
    : LeaderboardFragmentPresenter(std::make_shared<ApplicationInfoRepository>()) {}

void LeaderboardFragmentPresenter::TrackLeaderboardFragmentOpen() {
    LeaderboardFragmentOpenHandlerFunction().Execute();
}

void LeaderboardFragmentPresenter::OnBtnInfoClick() {
    Tell(&ILeaderboardFragmentView::OpenHelp, _info->GetLeaderboardInfo());
}

LeaderboardPageFragmentPresenter::LeaderboardPageFragmentPresenter()
    : LeaderboardPageFragmentPresenter(std::make_shared<TournamentsRepository>(),
                                       std::make_shared<LeaderboardRepository>()) {}

Task<> LeaderboardPageFragmentPresenter::Load(LoadingMode loadingMode) {
    if (_leaderboardPage == LeaderboardPage::General) return LoadGeneralRanking(loadingMode);
    const bool isDaily = _leaderboardPage == LeaderboardPage::Daily;
    return LoadTournament(isDaily ? TournamentClass::Daily : TournamentClass::Monthly, loadingMode);
}

Task<> LeaderboardPageFragmentPresenter::LoadGeneralRanking(LoadingMode loadingMode) {
    const auto players = co_await _leaderboard->GetLeaderboardPlayers(loadingMode);
    if (players.empty())
        ShowNoContest();
    else
        ShowContest(std::nullopt, true, loadingMode);
    ShowPlayers(
        MapTo(players, [](const TournamentPlayer& player) { return TournamentPlayerViewModelMapper::Map(player); }),
        loadingMode);
}

}  // namespace Tavrinomek::Common
