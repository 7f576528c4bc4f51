// The player's league: how everybody in their group stands, and the way through all leagues; and the tournament of the
// league.
#pragma once

#include "presentation/presenters/RankingPresenter.h"

namespace Tavrinomek::Common {

class IApplicationInfoRepository;
class LeaguesModel;

class ILeagueFragmentView : public IRankingView<LeagueRecyclerItemViewModel> {
public:
    virtual void SetLeaguesOverview(const std::vector<PlayerLeagueOverviewViewModel>& leagues) = 0;
    virtual void ScrollToPlayerLeague(int position, bool smoothScroll) = 0;
    virtual void OpenHelp(const std::string& info) = 0;
    virtual void GoBack() = 0;
};

class LeagueFragmentPresenter final : public RankingPresenter<ILeagueFragmentView> {
public:
    LeagueFragmentPresenter();
    LeagueFragmentPresenter(std::shared_ptr<LeaguesModel> leagues, std::shared_ptr<IApplicationInfoRepository> info)
        : _leaguesModel(std::move(leagues)), _info(std::move(info)) {}

    void TrackLeagueFragmentOpen();
    void OnBtnBackClick() { Tell(&ILeagueFragmentView::GoBack); }
    void OnBtnInfoClick();

private:
    void OnAttachView() override;
    Task<> Load(LoadingMode loadingMode) override;
    void ShowLeagues(const PlayerLeagueInfo& playerLeague, LoadingMode loadingMode);

    const std::shared_ptr<LeaguesModel> _leaguesModel;
    const std::shared_ptr<IApplicationInfoRepository> _info;
    DataSource<std::vector<PlayerLeagueOverviewViewModel>> _leagues;
};

}  // namespace Tavrinomek::Common
