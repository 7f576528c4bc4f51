#include "screens/InventoryScenes.h"

#include "platform/scene/Fields.h"
#include "screens/Tabs.h"
#include "ui/lists/ItemsView.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(InventoryFragmentScene)
ENGINE_COMPONENT(InventoryPageFragmentScene)
ENGINE_COMPONENT(PurchaseConfirmationDialogScene)

void InventoryFragmentScene::OnCreateScene() {
    DominoesFragmentScene::OnCreateScene();
    Presenter().AttachView(this);
    Presenter().OpenStartInventoryPage();
    Presenter().TrackInventoryFragmentOpen();
}

void InventoryFragmentScene::BindView() {
    _btnBack->OnClickListener = [this] { Presenter().OnBtnBackClick(); };
    _btnInfo->OnClickListener = [this] { Presenter().OnBtnInfoClick(); };
    _applicationTab->OnClickListener = [this] { Presenter().OnApplicationTabClick(); };
    _dominoesTab->OnClickListener = [this] { Presenter().OnDominoesTabClick(); };
}

void InventoryFragmentScene::OnChildHierarchyChanged(const SceneNodes& children) {
    if (const auto page = FindOpenTab(InventoryPageEndpoints, children)) Presenter().OnOpenInventoryPage(*page);
}

void InventoryFragmentScene::NavigateTo(InventoryPage page) { OpenTab(*this, InventoryPageEndpoints, page); }

void InventoryFragmentScene::SetActiveInventoryPage(InventoryPage page) {
    _applicationTab->SetSelected(page == InventoryPage::Application);
    _dominoesTab->SetSelected(page == InventoryPage::Dominoes);
}
void InventoryFragmentScene::GoBack() { Navigator().GoBackOrDefault(); }
void InventoryFragmentScene::OpenHelp(const std::string& info) { Navigator().OpenInfoDialg(info); }

void InventoryPageFragmentScene::OnCreateScene() {
    DominoesFragmentScene::OnCreateScene();
    Presenter().AttachView(this);
    Presenter().Initialize(TabOf(*this, InventoryPageEndpoints)).Forget();
}

void InventoryPageFragmentScene::BindView() {
    _adapter->OnClickListener = [this](const InventoryShopItemViewModel& item) {
        Presenter().OnInventoryItemClick(item);
    };
    _container->SetAdapter(_adapter);
}

void InventoryPageFragmentScene::OnDialogResult(SceneController& dialog) {
    const auto* question = dynamic_cast<PurchaseConfirmationDialogScene*>(&dialog);
    if (!question) return;
    const auto answer = question->Result();
    if (answer.InventoryShopItem && answer.IsPurchaseConfirmed)
        Presenter().OnConfirmPurchaseInventoryItem(*answer.InventoryShopItem);
}

void InventoryPageFragmentScene::OpenPurchaseConfirmationDialog(InventoryPage page,
                                                                const InventoryShopItemViewModel& item) {
    Navigator().OpenPuchaseConfirmationDialog(*this, page, item);
}
void InventoryPageFragmentScene::OpenNotEnoughBalanceDialog(const ShopDialogViewModel& shopDialog) {
    Navigator().OpenShopDialog(shopDialog);
}
void InventoryPageFragmentScene::OpenPurchaseErrorDialog(const MessageBoxDialogViewModel& messageBox) {
    Navigator().OpenMessageBoxDialog(*this, messageBox);
}
void InventoryPageFragmentScene::SetContentState(ContentState contentState) {
    _contentView->SetActive(contentState == ContentState::Available);
    _loaderView->SetActive(contentState == ContentState::Loading);
    _emptyView->SetActive(contentState == ContentState::Empty);
}

void PurchaseConfirmationDialogScene::OnCreateScene() {
    DialogScene::OnCreateScene();
    _btnCancel->OnClickListener = [this] { Answer(false); };
    _btnBuy->OnClickListener = [this] { Answer(true); };

    const bool isApplication = Argument("Page", InventoryPage::None) == InventoryPage::Application;
    auto& preview = isApplication ? *_applicationStyleView : *_dominoesStyleView;
    preview.Object().SetActive(true);
    preview.SetModel(Argument<InventoryShopItemViewModel>("Data"));
}

}  // namespace Tavrinomek::Common
