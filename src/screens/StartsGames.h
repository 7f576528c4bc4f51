// What the screens share from which a game can be started: the ways to the table, the wheel, the search and the shop.
//
//     class HomeFragmentScene : public StartsGames<DominoesFragmentScene<HomeFragmentPresenter>, IHomeFragmentView>
//
// A scene that is its own view already stands there alone.
#pragma once

#include "presentation/IDominoesNavigator.h"
#include "presentation/models/DialogViewModels.h"
#include "presentation/models/DominoesGameViewModel.h"

namespace Tavrinomek::Common {

template <class Scene, class... Views>
class StartsGames : public Scene, public Views... {
protected:
    void OpenNotEnoughBalanceDialog(const ShopDialogViewModel& shopDialog) override {
        this->Navigator().OpenShopDialog(shopDialog);
    }
    void OpenOfflineGameConfirmationDialog(const MessageBoxDialogViewModel& messageBox) override {
        this->Navigator().OpenMessageBoxDialog(*this, messageBox);
    }
    void OpenGameScoreMultiplier(const DominoesGameViewModel& dominoesGame) override {
        this->Navigator().OpenGameScoreMultiplierScene(dominoesGame);
    }
    void OpenGameMatchmaking(const DominoesGameViewModel& dominoesGame) override {
        this->Navigator().OpenMatchmaking(dominoesGame);
    }
    void OpenGame(const DominoesGameViewModel& dominoesGame) override { this->Navigator().OpenGame(dominoesGame); }

    BOOST_DESCRIBE_CLASS(StartsGames, (Scene), (), (), ())
};

}  // namespace Tavrinomek::Common
