// The badges that the player has earned, and what one of them is for.
#pragma once

#include "platform/canvas/Label.h"
#include "presentation/presenters/AchievementsPresenters.h"
#include "ui/lists/Adapters.h"
#include "ui/scenes/DialogScene.h"

namespace Tavrinomek::Common {

class ItemsView;

class AchievementsFragmentScene final : public DominoesFragmentScene<AchievementsPresenter>, public IAchievementsView {
    void BindView() override;
    void OnCreateScene() override;
    void OnExitScene() override { Presenter().DetachView(); }

    void SetAchievements(const std::vector<AchievementViewModel>& achievements) override;
    void SetContentState(ContentState state) override;
    void OpenAchievementInfo(const AchievementViewModel& achievement) override;
    void OpenInfo(const std::string& text) override;
    void GoBack() override;

    Handle<AbstractButton> _btnBack;
    Handle<AbstractButton> _btnInfo;
    Handle<ItemsView> _achievementsContainer;
    Handle<SceneObject> _contentView;
    Handle<SceneObject> _loaderView;
    Handle<SceneObject> _emptyView;
    std::vector<Handle<Image>> _places;  // each with the picture of its badge
    Handle<Label> _count;                // how many of them are earned
    const std::shared_ptr<PlayerAchievementsAdapter> _adapter = std::make_shared<PlayerAchievementsAdapter>();

    BOOST_DESCRIBE_CLASS(AchievementsFragmentScene, (DominoesFragmentScene), (), (),
                         (_btnBack, _btnInfo, _achievementsContainer, _contentView, _loaderView, _emptyView, _places,
                          _count))
};

class AchievementDialogScene final : public DialogScene<AchievementDialogPresenter>, public IAchievementDialogView {
    void OnCreateScene() override;
    void OnExitScene() override { Presenter().DetachView(); }
    void OnCloseDialog() override { Presenter().OnBtnBackClick(); }

    void SetAchievement(const AchievementViewModel& achievement) override;
    void Close() override { CloseScene(); }

    Handle<Label> _title;
    Handle<Label> _description;
    Handle<ImageView> _award;

    BOOST_DESCRIBE_CLASS(AchievementDialogScene, (DialogScene), (), (), (_title, _description, _award))
};

}  // namespace Tavrinomek::Common
