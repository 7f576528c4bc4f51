// The styles of the game: the page with its two tabs, and the question before one is bought.
#pragma once

#include "presentation/presenters/InventoryPresenters.h"
#include "ui/buttons/Buttons.h"
#include "ui/lists/Adapters.h"
#include "ui/scenes/DialogScene.h"

namespace Tavrinomek::Common {

class ItemsView;

class InventoryFragmentScene final : public DominoesFragmentScene<InventoryPresenter>, public IInventoryFragmentView {
    void BindView() override;
    void OnCreateScene() override;
    void OnExitScene() override { Presenter().DetachView(); }
    void OnChildHierarchyChanged(const SceneNodes& children) override;

    void GoBack() override;
    void OpenHelp(const std::string& info) override;
    void NavigateTo(InventoryPage page) override;
    void SetActiveInventoryPage(InventoryPage page) override;

    Handle<AbstractButton> _btnBack;
    Handle<AbstractButton> _btnInfo;
    Handle<TabButtonView> _applicationTab;
    Handle<TabButtonView> _dominoesTab;

    BOOST_DESCRIBE_CLASS(InventoryFragmentScene, (DominoesFragmentScene), (), (),
                         (_btnBack, _btnInfo, _applicationTab, _dominoesTab))
};

class InventoryPageFragmentScene final : public DominoesFragmentScene<InventoryPagePresenter>,
                                         public IInventoryPageView {
    void BindView() override;
    void OnCreateScene() override;
    void OnExitScene() override { Presenter().DetachView(); }
    void OnDialogResult(SceneController& dialog) override;

    void OpenPurchaseConfirmationDialog(InventoryPage page, const InventoryShopItemViewModel& item) override;
    void OpenNotEnoughBalanceDialog(const ShopDialogViewModel& shopDialog) override;
    void OpenPurchaseErrorDialog(const MessageBoxDialogViewModel& messageBox) override;
    void SetInventory(const std::vector<InventoryShopItemViewModel>& inventory) override {
        _adapter->SetData(inventory);
    }
    void SetContentState(ContentState contentState) override;

    Handle<SceneObject> _contentView;
    Handle<SceneObject> _loaderView;
    Handle<SceneObject> _emptyView;
    Handle<ItemsView> _container;
    const std::shared_ptr<InventoryAdapter> _adapter = std::make_shared<InventoryAdapter>();

    BOOST_DESCRIBE_CLASS(InventoryPageFragmentScene, (DominoesFragmentScene), (), (),
                         (_contentView, _loaderView, _emptyView, _container))
};

class PurchaseConfirmationDialogScene final : public DialogScene<> {
public:
    PurchaseConfirmationDialogResult Result() const { return GetSceneResult<PurchaseConfirmationDialogResult>(); }

private:
    void OnCreateScene() override;
    void OnCloseDialog() override { Answer(false); }
    void Answer(bool isConfirmed) {
        CloseWith(PurchaseConfirmationDialogResult{Argument<InventoryShopItemViewModel>("Data"), isConfirmed});
    }

    Handle<AbstractButton> _btnCancel;
    Handle<AbstractButton> _btnBuy;
    Handle<StylePreviewView> _applicationStyleView;
    Handle<StylePreviewView> _dominoesStyleView;

    BOOST_DESCRIBE_CLASS(PurchaseConfirmationDialogScene, (DialogScene<>), (), (),
                         (_btnCancel, _btnBuy, _applicationStyleView, _dominoesStyleView))
};

}  // namespace Tavrinomek::Common
