#include "screens/MiniGamesScenes.h"

#include "platform/scene/Fields.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(MiniGamesDialogScene)
ENGINE_COMPONENT(ShopFragmentScene)
ENGINE_COMPONENT(ShopDialogScene)
ENGINE_COMPONENT(NotEnoughBalanceDialogScene)

void ShopFragmentScene::OnCreateScene() {
    OffersMiniGames::OnCreateScene();
    Presenter().TrackShopFragmentOpen();
}

void ShopFragmentScene::BindView() {
    OffersMiniGames::BindView();
    _btnBack->OnClickListener = [this] { Presenter().OnBtnCloseClick(); };
    _btnInfo->OnClickListener = [this] { Presenter().OnBtnInfoClick(); };
}

void ShopDialogScene::OnCreateScene() {
    OffersMiniGames::OnCreateScene();
    Presenter().Initialize(Argument<ShopDialogViewModel>());
    Presenter().TrackShopDialogOpen();
}

void NotEnoughBalanceDialogScene::OnCreateScene() {
    DialogScene::OnCreateScene();
    Presenter().AttachView(this);
    Presenter().LoadData().Forget();
    Presenter().TrackNotEnoughBalanceDialogOpen();
}

void NotEnoughBalanceDialogScene::BindView() {
    _adGameCard->OnClickListener = [this] { Presenter().OnBtnWatchAdClick(); };
    _goToShopCard->OnClickListener = [this] { Presenter().OnBtnGoToShopClick(); };
}

// A dialog of another scene goes with that scene.
void NotEnoughBalanceDialogScene::OpenShop() {
    Navigator().OpenMainMenu(MainMenuPage::Shop, false);
    if (Node().ParentNode) return;
    Presenter().DetachView();
    constexpr float untilTheShopIsThere = 0.25f;
    PostDelay([this] { CloseScene(); }, untilTheShopIsThere);
}

}  // namespace Tavrinomek::Common
