// The player's league: the album of all leagues, and the players of the group in their zones. And the tournament of the
// league.
#pragma once

#include "presentation/presenters/LeaguePresenters.h"
#include "screens/RankingScene.h"

namespace Tavrinomek::Common {

class LeagueCardView;

class LeagueFragmentScene final
    : public RankingScene<LeagueFragmentPresenter, ILeagueFragmentView, LeagueRecyclerItemsAdapter> {
    void BindView() override;
    void OnCreateScene() override;

    void SetLeaguesOverview(const std::vector<PlayerLeagueOverviewViewModel>& leagues) override;
    void ScrollToPlayerLeague(int position, bool smoothScroll) override;
    void OpenHelp(const std::string& info) override;
    void GoBack() override;

    Handle<AbstractButton> _btnBack;
    Handle<AbstractButton> _btnInfo;
    Handle<AlbumView> _leaguesAlbum;
    const std::shared_ptr<PlayerLeagueAlbumItemsAdapter> _leagueAlbumItemsAdapter =
        std::make_shared<PlayerLeagueAlbumItemsAdapter>();

    BOOST_DESCRIBE_CLASS(LeagueFragmentScene, (RankingScene), (), (), (_btnBack, _btnInfo, _leaguesAlbum))
};

class LeagueTourneyFragmentScene final
    : public RankingScene<LeagueTourneyFragmentPresenter, ILeagueTourneyFragmentView> {
    void BindView() override;
    void OnCreateScene() override;

    void SetLeague(const std::optional<PlayerLeagueViewModel>& league) override;
    void OpenLeague() override;
    void OpenHelp(const std::string& info) override;
    void GoBack() override;

    Handle<AbstractButton> _btnInfo;
    Handle<AbstractButton> _btnBack;
    Handle<LeagueCardView> _leagueCardView;

    BOOST_DESCRIBE_CLASS(LeagueTourneyFragmentScene, (RankingScene), (), (), (_btnInfo, _btnBack, _leagueCardView))
};

}  // namespace Tavrinomek::Common
