// The player's league: how everybody in their group stands, and the way through all leagues; and the tournament of the
// league.
#pragma once

#include "presentation/presenters/RankingPresenter.h"

namespace Tavrinomek::Common {

// Names are enough here, because the presenters hold these types through shared_ptr; the default
// constructors, which create the objects, are defined in the .cpp file.
class IApplicationInfoRepository;
class LeaguesModel;
class PlayerLeagueCard;

class ILeagueFragmentView : public IRankingView<LeagueRecyclerItemViewModel> {
public:
    virtual void SetLeaguesOverview(const std::vector<PlayerLeagueOverviewViewModel>& leagues) = 0;
    // The position counts from 0 in the list last given to SetLeaguesOverview. Smooth scrolling is
    // asked for just when the player's league was found and the data came with
    // LoadingMode::Remote.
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

    // It serves two purposes in a load: it is awaited for the player's own league, and then asked
    // for the list of all leagues.
    const std::shared_ptr<LeaguesModel> _leaguesModel;
    const std::shared_ptr<IApplicationInfoRepository> _info;
    // Kept here as well as sent, so that the overview belongs to the presenter and OnAttachView
    // can connect a view to it.
    DataSource<std::vector<PlayerLeagueOverviewViewModel>> _leagues;
    // Empty means that no overview was shown yet. That differs from a negative number, which means
    // that an overview was shown but had no active league.
    std::optional<int> _ownLeague;  // to which the player was led
};

class ILeagueTourneyFragmentView : public IRankingView<TournamentPlayerViewModel> {
public:
    virtual void SetLeague(const std::optional<PlayerLeagueViewModel>& league) = 0;  // none: it is on its way
    virtual void OpenLeague() = 0;
    virtual void OpenHelp(const std::string& info) = 0;
    virtual void GoBack() = 0;
};

class LeagueTourneyFragmentPresenter final : public TournamentRankingPresenter<ILeagueTourneyFragmentView> {
public:
    LeagueTourneyFragmentPresenter();
    LeagueTourneyFragmentPresenter(std::shared_ptr<ITournamentsRepository> tournaments,
                                   std::shared_ptr<PlayerLeagueCard> leagueCard,
                                   std::shared_ptr<IApplicationInfoRepository> info)
        : TournamentRankingPresenter(std::move(tournaments)),
          _leagueCard(std::move(leagueCard)),
          _info(std::move(info)) {}

    void TrackLeagueTourneyFragmentOpen();
    void OnBackClick() { Tell(&ILeagueTourneyFragmentView::GoBack); }
    void OnInfoClick();
    void OnLeagueCardClick() { Tell(&ILeagueTourneyFragmentView::OpenLeague); }

private:
    void OnAttachView() override;
    // Fixes the kind of tournament and hands on the base's task unchanged. The loading mode must
    // be passed through, or the base couldn't tell which kind of load was asked for.
    Task<> Load(LoadingMode loadingMode) override { return LoadTournament(TournamentClass::League, loadingMode); }

    // The card has its own source and its own loading, apart from the ranking's Load, so either
    // can arrive first.
    const std::shared_ptr<PlayerLeagueCard> _leagueCard;
    const std::shared_ptr<IApplicationInfoRepository> _info;
};

}  // namespace Tavrinomek::Common
