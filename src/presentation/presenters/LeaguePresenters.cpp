/*
 * Fills the league page from a single answer of the leagues model: the contest's end, the overview
 * of all leagues and the ranked members of the player's group. Attaching connects the view to the
 * stored overview, and each Load replaces it and decides whether the view has to scroll. The
 * league tournament's presenter leaves its ranking to the base class and adds the card of the
 * player's league.
 */
#include "presentation/presenters/LeaguePresenters.h"

#include "domain/analytics/EventFunctions.h"
#include "domain/profile/LeaguesModel.h"
#include "presentation/presenters/PlayerLeagueCard.h"
#include "repositories/ApplicationInfoRepository.h"

namespace Tavrinomek::Common {

LeagueFragmentPresenter::LeagueFragmentPresenter()
    : LeagueFragmentPresenter(std::make_shared<LeaguesModel>(), std::make_shared<ApplicationInfoRepository>()) {}

void LeagueFragmentPresenter::OnAttachView() {
    // The override replaces the base's method, so without this call whatever the base connects for
    // the ranking would be missing.
    RankingPresenter::OnAttachView();
    Show(_leagues, &ILeagueFragmentView::SetLeaguesOverview);
}

void LeagueFragmentPresenter::TrackLeagueFragmentOpen() { LeagueFragmentOpenHandlerFunction().Execute(); }

void LeagueFragmentPresenter::OnBtnInfoClick() { Tell(&ILeagueFragmentView::OpenHelp, _info->GetLeagueInfo()); }

Task<> LeagueFragmentPresenter::Load(LoadingMode loadingMode) {
    const auto playerLeague = co_await _leaguesModel->GetPlayerLeagueInfo(loadingMode);
    const auto card = PlayerLeagueViewModelMapper::Map(playerLeague);
    ShowContest(card.EndDate(), card.IsPlayerParticipating(), loadingMode);
    ShowLeagues(playerLeague, loadingMode);
    ShowPlayers(LeagueRecyclerItemModelMapper::Map(playerLeague.Members, playerLeague.League.Awards), loadingMode);
}

void LeagueFragmentPresenter::ShowLeagues(const PlayerLeagueInfo& playerLeague, LoadingMode loadingMode) {
    const auto leagues = PlayerLeagueOverviewViewModelMapper::Map(_leaguesModel->GetLeagues(), playerLeague);
    const int own = FindPosition(leagues, [](const PlayerLeagueOverviewViewModel& league) {
        return league.LeagueState == PlayerLeagueState::Active;
    });
    // The list goes out before the scroll request, whose position is an index into it.
    _leagues.Accept(leagues);
    // The exchange stores the new position and yields the old one. An empty optional equals no
    // number, so the first call always scrolls: empty to 3 scrolls, 3 to 3 doesn't, 3 to 4 does.
    const bool isThereAlready = std::exchange(_ownLeague, own) == own;  // or looks at others meanwhile
    if (isThereAlready) return;
    // Without an active league the position is negative; the view is then sent to 0, without
    // smooth scrolling.
    Tell(&ILeagueFragmentView::ScrollToPlayerLeague, std::max(own, 0), own >= 0 && loadingMode == LoadingMode::Remote);
}

LeagueTourneyFragmentPresenter::LeagueTourneyFragmentPresenter()
    : LeagueTourneyFragmentPresenter(std::make_shared<TournamentsRepository>(), std::make_shared<PlayerLeagueCard>(),
                                     std::make_shared<ApplicationInfoRepository>()) {}

void LeagueTourneyFragmentPresenter::OnAttachView() {
    TournamentRankingPresenter::OnAttachView();
    Show(_leagueCard->League(), &ILeagueTourneyFragmentView::SetLeague);
    // Attaching can't wait for the card, so its task runs on its own and the result arrives
    // through League().
    _leagueCard->Load().Forget();
}

void LeagueTourneyFragmentPresenter::TrackLeagueTourneyFragmentOpen() {
    LeagueTourneyFragmentOpenHandlerFunction().Execute();
}

void LeagueTourneyFragmentPresenter::OnInfoClick() {
    Tell(&ILeagueTourneyFragmentView::OpenHelp, _info->GetLeagueTurneyInfo());
}

}  // namespace Tavrinomek::Common
