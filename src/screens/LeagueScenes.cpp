#include "screens/LeagueScenes.h"

#include "platform/scene/Fields.h"
#include "presentation/IDominoesNavigator.h"
#include "ui/views/ContestCards.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(LeagueFragmentScene)
ENGINE_COMPONENT(LeagueTourneyFragmentScene)

void LeagueFragmentScene::OnCreateScene() {
    RankingScene::OnCreateScene();
    Presenter().AttachView(this);
    Presenter().LoadData().Forget();
    Presenter().TrackLeagueFragmentOpen();
}

void LeagueFragmentScene::BindView() {
    RankingScene::BindView();
    _btnBack->OnClickListener = [this] { Presenter().OnBtnBackClick(); };
    _btnInfo->OnClickListener = [this] { Presenter().OnBtnInfoClick(); };
    _leaguesAlbum->OnPageTransitionListener = &PlayerLeagueAlbumItemsAdapter::ShowTransition;
    _leaguesAlbum->SetAdapter(_leagueAlbumItemsAdapter);
}

void LeagueFragmentScene::SetLeaguesOverview(const std::vector<PlayerLeagueOverviewViewModel>& leagues) {
    _leagueAlbumItemsAdapter->SetData(leagues);
}
void LeagueFragmentScene::ScrollToPlayerLeague(int position, bool smoothScroll) {
    ScrollInNextFrame(_leaguesAlbum, *_leagueAlbumItemsAdapter, position, smoothScroll);
}
void LeagueFragmentScene::OpenHelp(const std::string& info) { Navigator().OpenInfoDialg(info); }
void LeagueFragmentScene::GoBack() { Navigator().GoBackOrDefault(); }

void LeagueTourneyFragmentScene::OnCreateScene() {
    RankingScene::OnCreateScene();
    Presenter().AttachView(this);
    Presenter().LoadData().Forget();
    Presenter().TrackLeagueTourneyFragmentOpen();
}

void LeagueTourneyFragmentScene::BindView() {
    RankingScene::BindView();
    _btnBack->OnClickListener = [this] { Presenter().OnBackClick(); };
    _btnInfo->OnClickListener = [this] { Presenter().OnInfoClick(); };
    _leagueCardView->OnClickListener = [this] { Presenter().OnLeagueCardClick(); };
}

void LeagueTourneyFragmentScene::SetLeague(const std::optional<PlayerLeagueViewModel>& league) {
    _leagueCardView->SetModel(league);
}
void LeagueTourneyFragmentScene::OpenLeague() { Navigator().OpenMainMenu(MainMenuPage::League, false); }
void LeagueTourneyFragmentScene::OpenHelp(const std::string& info) { Navigator().OpenInfoDialg(info); }
void LeagueTourneyFragmentScene::GoBack() { Navigator().GoBackOrDefault(); }

}  // namespace Tavrinomek::Common
