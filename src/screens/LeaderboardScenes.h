// The best players of the day, of the month and of all time. Each tab is a scene of its own below the page.
#pragma once

#include "presentation/presenters/LeaderboardPresenters.h"
#include "screens/RankingScene.h"

namespace Tavrinomek::Common {

class LeaderboardFragmentScene final : public DominoesFragmentScene<LeaderboardFragmentPresenter>,
                                       public ILeaderboardFragmentView {
    void BindView() override;
    void OnCreateScene() override;
    void OnExitScene() override { Presenter().DetachView(); }
    void OnChildHierarchyChanged(const SceneNodes& children) override;

    void NavigateTo(LeaderboardPage page) override;
    void SetActiveLeaderboardPage(LeaderboardPage page) override;
    void GoBack() override;
    void OpenHelp(const std::string& info) override;

    Handle<AbstractButton> _btnBack;
    Handle<AbstractButton> _btnInfo;
    Handle<TabButtonView> _dailyTab;
    Handle<TabButtonView> _monthlyTab;
    Handle<TabButtonView> _allTimeTab;

    BOOST_DESCRIBE_CLASS(LeaderboardFragmentScene, (DominoesFragmentScene), (), (),
                         (_btnBack, _btnInfo, _dailyTab, _monthlyTab, _allTimeTab))
};

class LeaderboardPageFragmentScene final
    : public RankingScene<LeaderboardPageFragmentPresenter, ILeaderboardPageFragmentView> {
    void OnCreateScene() override;
    void SetPlayers(const std::vector<TournamentPlayerViewModel>& players) override;

    std::vector<Handle<LaurelAvatarView>> _firstPlaces;  // the first one first

    BOOST_DESCRIBE_CLASS(LeaderboardPageFragmentScene, (RankingScene), (), (), (_firstPlaces))
};

}  // namespace Tavrinomek::Common
