#include "screens/LeaderboardScenes.h"

#include "platform/scene/Fields.h"
#include "screens/Tabs.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(LeaderboardFragmentScene)
ENGINE_COMPONENT(LeaderboardPageFragmentScene)

void LeaderboardFragmentScene::OnCreateScene() {
    DominoesFragmentScene::OnCreateScene();
    Presenter().AttachView(this);
    Presenter().OpenStartLeaderboardPage();
    Presenter().TrackLeaderboardFragmentOpen();
}

void LeaderboardFragmentScene::BindView() {
    _btnBack->OnClickListener = [this] { Presenter().OnBtnBackClick(); };
    _btnInfo->OnClickListener = [this] { Presenter().OnBtnInfoClick(); };
    _dailyTab->OnClickListener = [this] { Presenter().OnTabClick(LeaderboardPage::Daily); };
    _monthlyTab->OnClickListener = [this] { Presenter().OnTabClick(LeaderboardPage::Monthly); };
    _allTimeTab->OnClickListener = [this] { Presenter().OnTabClick(LeaderboardPage::General); };
}

void LeaderboardFragmentScene::OnChildHierarchyChanged(const SceneNodes& children) {
    if (const auto page = FindOpenTab(LeaderboardPageEndpoints, children)) Presenter().OnOpenLeaderboardPage(*page);
}

void LeaderboardFragmentScene::NavigateTo(LeaderboardPage page) { OpenTab(*this, LeaderboardPageEndpoints, page); }

void LeaderboardFragmentScene::SetActiveLeaderboardPage(LeaderboardPage page) {
    _dailyTab->SetSelected(page == LeaderboardPage::Daily);
    _monthlyTab->SetSelected(page == LeaderboardPage::Monthly);
    _allTimeTab->SetSelected(page == LeaderboardPage::General);
}

void LeaderboardFragmentScene::GoBack() { Navigator().GoBackOrDefault(); }
void LeaderboardFragmentScene::OpenHelp(const std::string& info) { Navigator().OpenInfoDialg(info); }

void LeaderboardPageFragmentScene::OnCreateScene() {
    RankingScene::OnCreateScene();
    Presenter().AttachView(this);
    Presenter().LoadData(TabOf(*this, LeaderboardPageEndpoints)).Forget();
}

void LeaderboardPageFragmentScene::SetPlayers(const std::vector<TournamentPlayerViewModel>& players) {
    RankingScene::SetPlayers(players);
    for (size_t i = 0; i < _firstPlaces.size(); ++i) {
        const auto found = std::ranges::find(players, int(i) + 1, &TournamentPlayerViewModel::Position);
        const auto player = found == players.end() ? std::nullopt : std::optional(*found);
        _firstPlaces[i]->SetModel(player);
        _firstPlaces[i]->OnClickListener = [this, player] {
            if (player) Presenter().OnPlayerClick(*player);
        };
    }
}

}  // namespace Tavrinomek::Common
