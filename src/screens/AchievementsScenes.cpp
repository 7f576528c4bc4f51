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
    SetAchievements({});
    _btnInfo->OnClickListener = [this] { Presenter().OnBtnInfoClick(); };
    _btnBack->OnClickListener = [this] { Presenter().OnBtnBackClick(); };
}

// Each badge lies in its own place. One that the album has no place for follows at its end.
void AchievementsFragmentScene::SetAchievements(const std::vector<AchievementViewModel>& achievements) {
    std::vector<AchievementViewModel> album(_places.size());
    for (const auto& achievement : achievements) {
        const auto place = std::ranges::find_if(
            _places, [&](const auto& picture) { return picture->GetPicture().Name() == achievement.ImagePath; });
        if (place == _places.end())
            album.push_back(achievement);
        else
            album[place - _places.begin()] = achievement;
    }
    _adapter->SetData(album);
    _count->SetText(fmt::format("{} / {}", achievements.size(), album.size()));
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
