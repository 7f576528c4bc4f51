// The best players of the day, of the month and of all time: the page with its tabs, and what each tab shows.
#pragma once

#include "presentation/presenters/RankingPresenter.h"

namespace Tavrinomek::Common {

class IApplicationInfoRepository;
class ILeaderboardRepository;

class ILeaderboardFragmentView : public IView {
public:
    virtual void NavigateTo(LeaderboardPage page) = 0;
    virtual void SetActiveLeaderboardPage(LeaderboardPage page) = 0;
    virtual void GoBack() = 0;
    virtual void OpenHelp(const std::string& info) = 0;
};

class LeaderboardFragmentPresenter final : public Presenter<ILeaderboardFragmentView> {
public:
    LeaderboardFragmentPresenter();
    explicit LeaderboardFragmentPresenter(std::shared_ptr<IApplicationInfoRepository> info) : _info(std::move(info)) {}

    void TrackLeaderboardFragmentOpen();
    // The first page goes through the same request as a tap on a tab, so the view has one way of
    // changing pages.
    void OpenStartLeaderboardPage() { OnTabClick(LeaderboardPage::Daily); }
    // This is the one place that records a page as active. OnTabClick just asks the view to
    // navigate and leaves _activePage alone, so the marked page follows what was really opened and
    // not what was tapped.
    void OnOpenLeaderboardPage(LeaderboardPage page) { _activePage.Accept(page); }

    void OnTabClick(LeaderboardPage page) { Tell(&ILeaderboardFragmentView::NavigateTo, page); }
    void OnBtnBackClick() { Tell(&ILeaderboardFragmentView::GoBack); }
    void OnBtnInfoClick();

private:
    void OnAttachView() override { Show(_activePage, &ILeaderboardFragmentView::SetActiveLeaderboardPage); }

    const std::shared_ptr<IApplicationInfoRepository> _info;
    DataSource<LeaderboardPage> _activePage;
};

class ILeaderboardPageFragmentView : public IRankingView<TournamentPlayerViewModel> {};

class LeaderboardPageFragmentPresenter final : public TournamentRankingPresenter<ILeaderboardPageFragmentView> {
public:
    LeaderboardPageFragmentPresenter();
    LeaderboardPageFragmentPresenter(std::shared_ptr<ITournamentsRepository> tournaments,
                                     std::shared_ptr<ILeaderboardRepository> leaderboard)
        : TournamentRankingPresenter(std::move(tournaments)), _leaderboard(std::move(leaderboard)) {}

    // Load receives nothing but the loading mode, so the page has to be stored before the base
    // class starts. This is a plain function and no coroutine: the page is set as soon as it is
    // called, even if the returned task is awaited later. The overload hides the base's
    // LoadData(), hence the qualified call.
    Task<> LoadData(LeaderboardPage page) {
        _leaderboardPage = page;
        return RankingPresenter::LoadData();
    }

private:
    Task<> Load(LoadingMode loadingMode) override;
    Task<> LoadGeneralRanking(LoadingMode loadingMode);

    const std::shared_ptr<ILeaderboardRepository> _leaderboard;
    LeaderboardPage _leaderboardPage = LeaderboardPage::Daily;
};

}  // namespace Tavrinomek::Common
