// The page on which players choose how the game looks: one tab with styles of the tiles, one with styles of everything
// else. Owned styles are put on by a tap; others are bought first.
#pragma once

#include "base/Task.h"
#include "game/records/MiniGame.h"
#include "game/records/Options.h"
#include "presentation/IDominoesNavigator.h"
#include "presentation/models/ContentState.h"
#include "presentation/models/DialogViewModels.h"
#include "presentation/models/InventoryShopItemViewModel.h"
#include "presentation/presenters/Presenter.h"

namespace Tavrinomek::Common {

class IApplicationInfoRepository;
class IPlayerInventoryShopModel;

class IInventoryFragmentView : public IView {
public:
    virtual void GoBack() = 0;
    virtual void OpenHelp(const std::string& info) = 0;
    virtual void NavigateTo(InventoryPage page) = 0;
    virtual void SetActiveInventoryPage(InventoryPage page) = 0;
};

class InventoryPresenter final : public Presenter<IInventoryFragmentView> {
public:
    InventoryPresenter();
    explicit InventoryPresenter(std::shared_ptr<IApplicationInfoRepository> info) : _info(std::move(info)) {}

    void TrackInventoryFragmentOpen();
    void OpenStartInventoryPage() { OnDominoesTabClick(); }
    void OnOpenInventoryPage(InventoryPage page) { _activePage.Set(page); }

    void OnBtnBackClick() { Tell(&IInventoryFragmentView::GoBack); }
    void OnBtnInfoClick();
    void OnDominoesTabClick() { Tell(&IInventoryFragmentView::NavigateTo, InventoryPage::Dominoes); }
    void OnApplicationTabClick() { Tell(&IInventoryFragmentView::NavigateTo, InventoryPage::Application); }

private:
    void OnAttachView() override { Show(_activePage, &IInventoryFragmentView::SetActiveInventoryPage); }

    const std::shared_ptr<IApplicationInfoRepository> _info;
    BehaviorProperty<InventoryPage> _activePage{InventoryPage::None};
};

class IInventoryPageView : public IView {
public:
    virtual void OpenPurchaseConfirmationDialog(InventoryPage page, const InventoryShopItemViewModel& item) = 0;
    virtual void OpenNotEnoughBalanceDialog(const ShopDialogViewModel& shopDialog) = 0;
    virtual void OpenPurchaseErrorDialog(const MessageBoxDialogViewModel& messageBox) = 0;
    virtual void SetInventory(const std::vector<InventoryShopItemViewModel>& inventory) = 0;
    virtual void SetContentState(ContentState contentState) = 0;
};

class InventoryPagePresenter final : public Presenter<IInventoryPageView> {
public:
    InventoryPagePresenter();
    explicit InventoryPagePresenter(std::shared_ptr<IPlayerInventoryShopModel> inventory)
        : _inventory(std::move(inventory)) {}

    Task<> Initialize(InventoryPage page);
    void OnInventoryItemClick(const InventoryShopItemViewModel& item);
    void OnConfirmPurchaseInventoryItem(const InventoryShopItemViewModel& item);

private:
    void OnAttachView() override;
    void OnDetachView() override { ++_lastChoice; }
    Task<> Load(LoadingMode loadingMode);
    bool IsBeingBought(const InventoryShopItemViewModel& item) const;
    Task<> PurchaseAndEquip(InventoryShopItemViewModel item);
    void ShowPurchaseResult(PurchaseOperationResult result, const InventoryShopItemViewModel& item);

    const std::shared_ptr<IPlayerInventoryShopModel> _inventory;
    InventoryPage _page = InventoryPage::None;
    BehaviorProperty<std::vector<InventoryShopItemViewModel>> _inventoryItems{{}};
    BehaviorProperty<ContentState> _contentState{ContentState::None};

    // What was bought is put on only if the player has chosen nothing else meanwhile.
    int _lastChoice = 0;
};

}  // namespace Tavrinomek::Common
