// Two looks at a player: the own page with its ways to league, badges and styles, and the dialog in which one sees
// somebody else.
#pragma once

#include "presentation/IDominoesNavigator.h"
#include "presentation/models/LeagueViewModels.h"
#include "presentation/presenters/PlayerContent.h"

namespace Tavrinomek::Common {

class IApplicationInfoRepository;
class PlayerLeagueCard;

class IMyProfileFragmentView : public IPlayerProfileView {
public:
    virtual void SetPlayerLeague(const std::optional<PlayerLeagueViewModel>& playerLeague) = 0;  // null: it is loading
    virtual void OpenProfileEditor() = 0;
    virtual void OpenHelp(const std::string& text) = 0;
    virtual void OpenMainMenuPage(MainMenuPage mainMenuPage) = 0;
    virtual void GoBack() = 0;
};

class MyProfileFragmentPresenter final : public Presenter<IMyProfileFragmentView> {
public:
    struct Models {
        std::shared_ptr<PlayerProfileContent> Player;
        std::shared_ptr<PlayerLeagueCard> League;
        std::shared_ptr<IApplicationInfoRepository> ApplicationInfo;
    };
    MyProfileFragmentPresenter();
    explicit MyProfileFragmentPresenter(Models models) : _models(std::move(models)) {}

    void TrackMyProfileFragmentOpen();
    void LoadData();

    void OnBtnBackClick() { Tell(&IMyProfileFragmentView::GoBack); }
    void OnBtnInfoClick();
    void OnBtnLeaderboardClick() { Tell(&IMyProfileFragmentView::OpenMainMenuPage, MainMenuPage::Leaderboard); }
    void OnBtnAchievementsClick() { Tell(&IMyProfileFragmentView::OpenMainMenuPage, MainMenuPage::Achievements); }
    void OnBtnAppearanceClick() { Tell(&IMyProfileFragmentView::OpenMainMenuPage, MainMenuPage::Inventory); }
    void OnLeagueCardClick() { Tell(&IMyProfileFragmentView::OpenMainMenuPage, MainMenuPage::League); }
    void OnPlayerCardClick() { Tell(&IMyProfileFragmentView::OpenProfileEditor); }

private:
    void OnAttachView() override;

    const Models _models;
};

class IProfileDialogView : public IPlayerProfileView {
public:
    virtual void SetPlayerAchievements(const std::vector<AchievementViewModel>& achievements) = 0;
    virtual void SetPlayerAchievementsState(ContentState state) = 0;
    virtual void OpenAchievementInfo(const AchievementViewModel& achievement) = 0;
    virtual void Close() = 0;
};

class ProfileDialogPresenter final : public Presenter<IProfileDialogView> {
public:
    struct Models {
        std::shared_ptr<PlayerProfileContent> Player;
        std::shared_ptr<AchievementsContent> Achievements;
    };
    ProfileDialogPresenter();
    explicit ProfileDialogPresenter(Models models) : _models(std::move(models)) {}

    void TrackProfileDialogOpen();
    void LoadData(const std::string& playerId);

    void OnAchievementClick(const AchievementViewModel& achievement) {
        Tell(&IProfileDialogView::OpenAchievementInfo, achievement);
    }
    void OnBtnCloseClick() { Tell(&IProfileDialogView::Close); }

private:
    void OnAttachView() override;

    const Models _models;
};

}  // namespace Tavrinomek::Common
