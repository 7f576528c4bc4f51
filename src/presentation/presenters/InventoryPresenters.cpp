#include "presentation/presenters/InventoryPresenters.h"

#include "core/Collections.h"
#include "core/Log.h"
#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "domain/analytics/EventFunctions.h"
#include "domain/economy/PlayerInventoryShopModel.h"
#include "presentation/presenters/CachedThenNew.h"
#include "repositories/ApplicationInfoRepository.h"

namespace Tavrinomek::Common {

InventoryPresenter::InventoryPresenter() : InventoryPresenter(std::make_shared<ApplicationInfoRepository>()) {}

void InventoryPresenter::TrackInventoryFragmentOpen() { InventoryFragmentOpenHandlerFunction().Execute(); }
void InventoryPresenter::OnBtnInfoClick() { Tell(&IInventoryFragmentView::OpenHelp, _info->GetInventoryInfo()); }

InventoryPagePresenter::InventoryPagePresenter()
    : InventoryPagePresenter(std::make_shared<PlayerInventoryShopModel>()) {}

void InventoryPagePresenter::OnAttachView() {
    Show(_contentState, &IInventoryPageView::SetContentState);
    Show(_inventoryItems, &IInventoryPageView::SetInventory);
    Listen(_inventory->InventoryItems(), Bind(this, [this](const std::vector<PlayerInventoryShopItem>& items) {
               _inventoryItems.Set(MapTo(items, InventoryShopItemViewModelMapper::Map));
           }));
}

Task<> InventoryPagePresenter::Initialize(InventoryPage page) {
    _page = page;
    co_await CachedThenNew(this, [this](LoadingMode loadingMode) { return Load(loadingMode); });
}

Task<> InventoryPagePresenter::Load(LoadingMode loadingMode) {
    const bool hasInventory = !_inventoryItems.Get().empty();
    if (!hasInventory) _contentState.Set(ContentState::Loading);
    const auto group = _page == InventoryPage::Dominoes ? PlayerInventoryShopItemGroup::Dominoes
                                                        : PlayerInventoryShopItemGroup::Application;
    const auto result = co_await _inventory->Initialize(loadingMode, group);
    if (result == OperationResult::Success)
        _contentState.Set(ContentState::Available);
    else if (!hasInventory)
        _contentState.Set(ContentState::Empty);
}

bool InventoryPagePresenter::IsBeingBought(const InventoryShopItemViewModel& item) const {
    return std::ranges::any_of(_inventoryItems.Get(), [&](const InventoryShopItemViewModel& shown) {
        return shown.IsLoading && shown.CatalogItemId == item.CatalogItemId;
    });
}

void InventoryPagePresenter::OnInventoryItemClick(const InventoryShopItemViewModel& item) {
    if (IsBeingBought(item)) return;
    const auto result = _inventory->EquipInventoryItem(item.ShopItemId, item.CatalogItemId);
    ++_lastChoice;
    if (result != EquipInventoryResult::ErrorNotOwned) return;
    if (item.IsFree)
        PurchaseAndEquip(item).Forget();
    else
        Tell(&IInventoryPageView::OpenPurchaseConfirmationDialog, _page, item);
}

void InventoryPagePresenter::OnConfirmPurchaseInventoryItem(const InventoryShopItemViewModel& item) {
    if (!IsBeingBought(item)) PurchaseAndEquip(item).Forget();
}

Task<> InventoryPagePresenter::PurchaseAndEquip(InventoryShopItemViewModel item) {
    const int choice = ++_lastChoice;
    const auto result = co_await _inventory->PurchaseInventoryItem(item.ShopItemId, item.CatalogItemId);
    if (choice != _lastChoice) co_return Log::Info("PurchaseAndEquipInventoryItem canceled");
    ShowPurchaseResult(result, item);
}

void InventoryPagePresenter::ShowPurchaseResult(PurchaseOperationResult result,
                                                const InventoryShopItemViewModel& item) {
    if (result == PurchaseOperationResult::Success)
        _inventory->EquipInventoryItem(item.ShopItemId, item.CatalogItemId);
    else if (result == PurchaseOperationResult::ErrorNotEnoughBalance)
        Tell(&IInventoryPageView::OpenNotEnoughBalanceDialog, ShopDialogViewModel());
    else
        Tell(&IInventoryPageView::OpenPurchaseErrorDialog,
             MessageBoxDialogViewModel::CreateNegative(ToText(StringId::App_Error_Title),
                                                       ToText(StringId::App_Error_Message),
                                                       ToText(StringId::App_Button_OK)));
}

}  // namespace Tavrinomek::Common
