// The first page of the menu: a card for each variant of the game, and one for the tournament.
#pragma once

#include "presentation/presenters/HomeFragmentPresenter.h"
#include "screens/StartsGames.h"
#include "ui/lists/ListAdapter.h"
#include "ui/scenes/DominoesScene.h"

namespace Tavrinomek::Common {

class ItemsView;
class StartGameButton;
class TournamentCardView;

class HomeFragmentScene final : public StartsGames<DominoesFragmentScene<HomeFragmentPresenter>, IHomeFragmentView> {
    void BindView() override;
    void OnCreateScene() override;
    void OnExitScene() override { Presenter().DetachView(); }
    void OnDialogResult(SceneController& dialog) override;

    void SetDominoesGames(const std::vector<DominoesGameViewModel>& dominoesGames) override;
    void SetTurneyInfo(const PlayerTournamentViewModel& tournamentInfo) override;
    void OpenTurney() override;
    void OpenStartGameDialog(DominoesGameId dominoesGameId) override;

    Handle<TournamentCardView> _tournamentCard;
    Handle<ItemsView> _gamesRecycler;
    const std::shared_ptr<ModelAdapter<StartGameButton, DominoesGameViewModel>> _dominoesGamesAdapter =
        std::make_shared<ModelAdapter<StartGameButton, DominoesGameViewModel>>();

    BOOST_DESCRIBE_CLASS(HomeFragmentScene, (StartsGames), (), (), (_tournamentCard, _gamesRecycler))
};

}  // namespace Tavrinomek::Common
