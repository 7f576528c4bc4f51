#include "screens/ProfileScenes.h"

#include "core/Collections.h"
#include "platform/scene/Fields.h"
#include "ui/lists/ItemsView.h"
#include "ui/views/ContestCards.h"
#include "ui/views/PlayerCards.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(MyProfileFragmentScene)
ENGINE_COMPONENT(ProfileDialogScene)

namespace {

std::optional<GameStatisticsViewModel> Find(const std::vector<GameStatisticsViewModel>& statistics,
                                            StatisticsVariant variant) {
    const auto found = std::ranges::find(statistics, variant, &GameStatisticsViewModel::Variant);
    return found == statistics.end() ? std::nullopt : std::optional(*found);
}

// Zeros tell nothing: statistics without a game are as good as none.
std::vector<GameStatisticsViewModel> WithGames(const std::vector<GameStatisticsViewModel>& statistics) {
    return Filter(statistics, [](const GameStatisticsViewModel& game) { return game.GamesPlayed > 0; });
}

// All games first, then one variant after the other. Those without a game are hidden.
void ShowSections(const std::vector<Handle<GameStatisticsSectionView>>& sections,
                  const std::vector<GameStatisticsViewModel>& statistics) {
    constexpr StatisticsVariant order[] = {StatisticsVariant::Overview, StatisticsVariant::AllFives,
                                           StatisticsVariant::Draw, StatisticsVariant::Block};
    for (size_t i = 0; i < sections.size(); ++i) sections[i]->SetModel(Find(statistics, order[i]));
}

}  // namespace

void MyProfileFragmentScene::OnCreateScene() {
    DominoesFragmentScene::OnCreateScene();
    Presenter().AttachView(this);
    Presenter().LoadData();
    Presenter().TrackMyProfileFragmentOpen();
}

void MyProfileFragmentScene::BindView() {
    _btnBack->OnClickListener = [this] { Presenter().OnBtnBackClick(); };
    _btnInfo->OnClickListener = [this] { Presenter().OnBtnInfoClick(); };
    _achievementsCard->OnClickListener = [this] { Presenter().OnBtnAchievementsClick(); };
    _leaderboardCard->OnClickListener = [this] { Presenter().OnBtnLeaderboardClick(); };
    _appearanceCard->OnClickListener = [this] { Presenter().OnBtnAppearanceClick(); };
    _playerProfileCard->OnClickListener = [this] { Presenter().OnPlayerCardClick(); };
    _leagueCard->OnClickListener = [this] { Presenter().OnLeagueCardClick(); };
}

void MyProfileFragmentScene::SetGameStatistics(const std::vector<GameStatisticsViewModel>& gameStatistics) {
    const auto played = WithGames(gameStatistics);
    _statisticsCard->SetActive(!played.empty());
    _noGamesView->SetActive(played.empty() && !gameStatistics.empty());
    _playerProfileCard->SetStatistics(Find(played, StatisticsVariant::Overview));
    ShowSections(_gameStatistics, played);
}
void MyProfileFragmentScene::SetPlayerProfile(const PlayerProfileViewModel& playerProfile) {
    _playerProfileCard->SetModel(playerProfile);
}
void MyProfileFragmentScene::SetPlayerLeague(const std::optional<PlayerLeagueViewModel>& playerLeague) {
    _leagueCard->SetModel(playerLeague);
}

void MyProfileFragmentScene::OpenProfileEditor() { Navigator().OpenProfileEditor(); }
void MyProfileFragmentScene::OpenHelp(const std::string& text) { Navigator().OpenInfoDialg(text); }
void MyProfileFragmentScene::OpenMainMenuPage(MainMenuPage mainMenuPage) {
    Navigator().OpenMainMenu(mainMenuPage, false);
}
void MyProfileFragmentScene::GoBack() { Navigator().GoBackOrDefault(); }

void ProfileDialogScene::OnCreateScene() {
    DialogScene::OnCreateScene();
    Presenter().AttachView(this);
    Presenter().LoadData(Argument<std::string>("profile-id"));
    Presenter().TrackProfileDialogOpen();
}

void ProfileDialogScene::BindView() {
    _achievementsAdapter->OnClickListener = [this](const AchievementViewModel& achievement) {
        Presenter().OnAchievementClick(achievement);
    };
    _achievementsContainer->SetAdapter(_achievementsAdapter);
}

void ProfileDialogScene::SetPlayerAchievements(const std::vector<AchievementViewModel>& achievements) {
    _achievementsAdapter->SetData(achievements);
}
void ProfileDialogScene::SetPlayerAchievementsState(ContentState state) {
    _achievementsContainer->Object().SetActive(state == ContentState::Available);
    _achievementsLoaderView->SetActive(state == ContentState::Loading);
    _achievementsEmptyView->SetActive(state == ContentState::Empty);
}
void ProfileDialogScene::SetGameStatistics(const std::vector<GameStatisticsViewModel>& gameStatistics) {
    const auto played = WithGames(gameStatistics);
    const bool isNew = played.empty() && !gameStatistics.empty();
    _noGamesView->SetActive(isNew);
    _achievementsSection->SetActive(!isNew);
    ShowSections(_gameStatistics, played);
}
void ProfileDialogScene::SetPlayerProfile(const PlayerProfileViewModel& playerProfile) {
    _playerProfileCard->SetModel(playerProfile);
}
void ProfileDialogScene::OpenAchievementInfo(const AchievementViewModel& achievement) {
    Navigator().OpenAchievementDialog(achievement);
}

}  // namespace Tavrinomek::Common
