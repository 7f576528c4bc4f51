#include "screens/AchievementsScenes.h"

#include "platform/scene/Fields.h"
#include "presentation/IDominoesNavigator.h"
#include "ui/lists/ItemsView.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(AchievementsFragmentScene)
ENGINE_COMPONENT(AchievementDialogScene)

void AchievementsFragmentScene::OnCreateScene() {
    DominoesFragmentScene::OnCreateScene();
    Presenter().AttachView(this);
    Presenter().LoadData();
    Presenter().TrackAchievementsFragmentOpen();
}

void AchievementsFragmentScene::BindView() {
    _adapter->OnClickListener = [this](const AchievementViewModel& achievement) {
        Presenter().OnAhievementClick(achievement);
    };
    _achievementsContainer->SetAdapter(_adapter);
    _btnInfo->OnClickListener = [this] { Presenter().OnBtnInfoClick(); };
    _btnBack->OnClickListener = [this] { Presenter().OnBtnBackClick(); };
}

void AchievementsFragmentScene::SetAchievements(const std::vector<AchievementViewModel>& achievements) {
    _adapter->SetData(achievements);
}
void AchievementsFragmentScene::SetContentState(ContentState state) {
    _contentView->SetActive(state == ContentState::Available);
    _loaderView->SetActive(state == ContentState::Loading);
    _emptyView->SetActive(state == ContentState::Empty);
}
void AchievementsFragmentScene::OpenAchievementInfo(const AchievementViewModel& achievement) {
    Navigator().OpenAchievementDialog(achievement);
}
void AchievementsFragmentScene::OpenInfo(const std::string& text) { Navigator().OpenInfoDialg(text); }
void AchievementsFragmentScene::GoBack() { Navigator().GoBackOrDefault(); }

void AchievementDialogScene::OnCreateScene() {
    DialogScene::OnCreateScene();
    Presenter().AttachView(this);
    Presenter().Initialize(Argument<AchievementViewModel>("data"));
    Presenter().TrackAchievementDialogOpen();
}

void AchievementDialogScene::SetAchievement(const AchievementViewModel& achievement) {
    _title->SetText(achievement.Name);
    _description->SetText(achievement.Description);
    _award->SetImage(achievement.ImagePath);
}

}  // namespace Tavrinomek::Common
