// Players as one meets them: the own profile among the pages of the menu, and the dialog about somebody.
#pragma once

#include "presentation/presenters/ProfilePresenters.h"
#include "ui/lists/Adapters.h"
#include "ui/scenes/DialogScene.h"

namespace Tavrinomek::Common {

class GameStatisticsSectionView;
class ItemsView;
class LeagueCardView;
class PlayerProfileCardView;

class MyProfileFragmentScene final : public DominoesFragmentScene<MyProfileFragmentPresenter>,
                                     public IMyProfileFragmentView {
    void BindView() override;
    void OnCreateScene() override;
    void OnExitScene() override { Presenter().DetachView(); }

    void SetGameStatistics(const std::vector<GameStatisticsViewModel>& gameStatistics) override;
    void SetPlayerProfile(const PlayerProfileViewModel& playerProfile) override;
    void SetPlayerLeague(const std::optional<PlayerLeagueViewModel>& playerLeague) override;
    void OpenProfileEditor() override;
    void OpenHelp(const std::string& text) override;
    void OpenMainMenuPage(MainMenuPage mainMenuPage) override;
    void GoBack() override;

    Handle<AbstractButton> _btnBack;
    Handle<AbstractButton> _btnInfo;
    Handle<PlayerProfileCardView> _playerProfileCard;
    Handle<LeagueCardView> _leagueCard;
    Handle<AbstractButton> _leaderboardCard;
    Handle<AbstractButton> _achievementsCard;
    Handle<AbstractButton> _appearanceCard;
    Handle<SceneObject> _statisticsCard;
    std::vector<Handle<GameStatisticsSectionView>> _gameStatistics;
    Handle<SceneObject> _noGamesView;  // in place of the statistics

    BOOST_DESCRIBE_CLASS(MyProfileFragmentScene, (DominoesFragmentScene), (), (),
                         (_btnBack, _btnInfo, _playerProfileCard, _leagueCard, _leaderboardCard, _achievementsCard,
                          _appearanceCard, _statisticsCard, _gameStatistics, _noGamesView))
};

class ProfileDialogScene final : public DialogScene<ProfileDialogPresenter>, public IProfileDialogView {
    void BindView() override;
    void OnCreateScene() override;
    void OnExitScene() override { Presenter().DetachView(); }

    void SetPlayerAchievements(const std::vector<AchievementViewModel>& achievements) override;
    void SetPlayerAchievementsState(ContentState state) override;
    void SetGameStatistics(const std::vector<GameStatisticsViewModel>& gameStatistics) override;
    void SetPlayerProfile(const PlayerProfileViewModel& playerProfile) override;
    void OpenAchievementInfo(const AchievementViewModel& achievement) override;
    void Close() override { CloseScene(); }

    Handle<PlayerProfileCardView> _playerProfileCard;
    std::vector<Handle<GameStatisticsSectionView>> _gameStatistics;
    Handle<SceneObject> _noGamesView;  // in place of badges and statistics
    Handle<SceneObject> _achievementsSection;
    Handle<SceneObject> _achievementsLoaderView;
    Handle<SceneObject> _achievementsEmptyView;
    Handle<ItemsView> _achievementsContainer;
    const std::shared_ptr<PlayerAchievementsAdapter> _achievementsAdapter =
        std::make_shared<PlayerAchievementsAdapter>();

    BOOST_DESCRIBE_CLASS(ProfileDialogScene, (DialogScene), (), (),
                         (_playerProfileCard, _gameStatistics, _noGamesView, _achievementsSection,
                          _achievementsLoaderView, _achievementsEmptyView, _achievementsContainer))
};

}  // namespace Tavrinomek::Common
