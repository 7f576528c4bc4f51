// The page with the badges that the player has earned, and the dialog that tells what one of them is for.
#pragma once

#include "presentation/presenters/PlayerContent.h"

namespace Tavrinomek::Common {

class IApplicationInfoRepository;

class IAchievementsView : public IView {
public:
    virtual void SetAchievements(const std::vector<AchievementViewModel>& achievements) = 0;
    virtual void SetContentState(ContentState state) = 0;
    virtual void OpenAchievementInfo(const AchievementViewModel& achievement) = 0;
    virtual void OpenInfo(const std::string& text) = 0;
    virtual void GoBack() = 0;
};

class AchievementsPresenter final : public Presenter<IAchievementsView> {
public:
    struct Models {
        std::shared_ptr<AchievementsContent> Achievements;
        std::shared_ptr<IApplicationInfoRepository> ApplicationInfo;
    };
    AchievementsPresenter();
    explicit AchievementsPresenter(Models models) : _models(std::move(models)) {}

    void TrackAchievementsFragmentOpen();
    void LoadData() { _models.Achievements->Load("").Forget(); }

    void OnAhievementClick(const AchievementViewModel& achievement) {
        Tell(&IAchievementsView::OpenAchievementInfo, achievement);
    }
    void OnBtnBackClick() { Tell(&IAchievementsView::GoBack); }
    void OnBtnInfoClick();

private:
    void OnAttachView() override;

    const Models _models;
};

class IAchievementDialogView : public IView {
public:
    virtual void SetAchievement(const AchievementViewModel& achievement) = 0;
    virtual void Close() = 0;
};

class AchievementDialogPresenter final : public Presenter<IAchievementDialogView> {
public:
    void Initialize(const AchievementViewModel& achievement) {
        Tell(&IAchievementDialogView::SetAchievement, achievement);
    }
    void TrackAchievementDialogOpen();
    void OnBtnBackClick() { Tell(&IAchievementDialogView::Close); }
};

}  // namespace Tavrinomek::Common
