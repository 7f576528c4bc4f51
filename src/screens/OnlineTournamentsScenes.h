// The tournaments of the three variants of the game, below the player's league. Each tab is a scene of its own.
#pragma once

#include "presentation/presenters/OnlineTournamentsPresenters.h"
#include "screens/RankingScene.h"
#include "screens/StartsGames.h"

namespace Tavrinomek::Common {

class LeagueCardView;
class PrizeView;

class OnlineTournamentsFragmentScene final : public DominoesFragmentScene<OnlineTournamentsFragmentPresenter>,
                                             public IOnlineTournamentsFragmentView {
    void BindView() override;
    void OnCreateScene() override;
    void OnExitScene() override { Presenter().DetachView(); }
    void OnChildHierarchyChanged(const SceneNodes& children) override;

    void NavigateTo(OnlineTournamentsPage page) override;
    void SetActiveTournamentsPage(OnlineTournamentsPage page) override;
    void SetLeague(const std::optional<PlayerLeagueViewModel>& league) override;
    void OpenLeague() override;
    void OpenHelp(const std::string& info) override;
    void GoBack() override;

    Handle<AbstractButton> _btnInfo;
    Handle<AbstractButton> _btnBack;
    Handle<LeagueCardView> _leagueCardView;
    Handle<TabButtonView> _allFivesTab;
    Handle<TabButtonView> _drawTab;
    Handle<TabButtonView> _blockTab;

    BOOST_DESCRIBE_CLASS(OnlineTournamentsFragmentScene, (DominoesFragmentScene), (), (),
                         (_btnInfo, _btnBack, _leagueCardView, _allFivesTab, _drawTab, _blockTab))
};

class OnlineTournamentsPageFragmentScene final
    : public StartsGames<RankingScene<OnlineTournamentsPageFragmentPresenter, IOnlineTournamentsPageFragmentView>> {
    void BindView() override;
    void OnCreateScene() override;
    void OnDialogResult(SceneController& dialog) override;
    void SetDominoesGame(const std::optional<DominoesGameViewModel>& dominoesGame) override;
    void SetPlayers(const std::vector<TournamentPlayerViewModel>& players) override;

    Handle<AbstractButton> _btnStartGame;
    Handle<Label> _gamePriceText;
    Handle<SceneObject> _priceBackground;
    Handle<SceneObject> _firstPrizeContent;
    Handle<PrizeView> _firstPrize;

    BOOST_DESCRIBE_CLASS(OnlineTournamentsPageFragmentScene, (StartsGames), (), (),
                         (_btnStartGame, _gamePriceText, _priceBackground, _firstPrizeContent, _firstPrize))
};

}  // namespace Tavrinomek::Common
