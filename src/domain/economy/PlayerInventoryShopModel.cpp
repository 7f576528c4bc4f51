#include "domain/economy/PlayerInventoryShopModel.h"

#include "core/Collections.h"
#include "core/Log.h"
#include "domain/analytics/EventFunctions.h"
#include "repositories/BalanceRepository.h"
#include "repositories/InventoryRepository.h"
#include "repositories/ShopRepository.h"
#include "storage/stores/EnvironmentRepository.h"

namespace Tavrinomek::Common {

namespace {

std::optional<CatalogItem> FirstCatalogItem(const ShopItem& shopItem) {
    for (const auto& content : shopItem.Content)
        if (content.HasCatalogItem()) return content.CatalogItem;
    return std::nullopt;
}

bool Contains(const ShopItem& shopItem, const std::string& catalogItemId) {
    return std::ranges::any_of(shopItem.Content, [&](const ContentItem& content) {
        return content.HasCatalogItem() && content.CatalogItem->Id == catalogItemId;
    });
}

std::set<std::string> OwnedStyles(const IPlayerInventoryShopModel::Items& items) {
    std::set<std::string> owned;
    for (const auto& item : items)
        if (item.IsOwned) owned.insert(item.CatalogItemId);
    return owned;
}

}  // namespace

PlayerInventoryShopModel::PlayerInventoryShopModel()
    : PlayerInventoryShopModel({std::make_shared<InventoryRepository>(), std::make_shared<BalanceRepository>(),
                                std::make_shared<ShopRepository>(), std::make_shared<EnvironmentRepository>(),
                                std::make_shared<AnalyticsManager>()}) {}

Task<OperationResult> PlayerInventoryShopModel::Initialize(LoadingMode loadingMode,
                                                           PlayerInventoryShopItemGroup group) {
    if (std::exchange(_isLoading, true)) co_return OperationResult::None;
    _group = group;
    try {
        auto items = co_await LoadItems(loadingMode);
        _isLoading = false;
        if (items.empty()) co_return OperationResult::Error;
        MarkPurchases(items);
        KeepPlaces(items);
        _items.Set(std::move(items));
        co_return OperationResult::Success;
    } catch (const std::exception& failure) {
        Log::Warning(failure);
        _isLoading = false;
        co_return OperationResult::ServerError;
    }
}

// While the player owns the same ones, all that are shown stay where they are, since a finger may be on its way there.
void PlayerInventoryShopModel::KeepPlaces(Items& items) const {
    const Items& shown = _items.Get();
    if (OwnedStyles(items) != OwnedStyles(shown)) return;
    std::ranges::stable_sort(items, {}, [&](const PlayerInventoryShopItem& item) {
        return std::ranges::find(shown, item.CatalogItemId, &PlayerInventoryShopItem::CatalogItemId) - shown.begin();
    });
}

Task<IPlayerInventoryShopModel::Items> PlayerInventoryShopModel::LoadItems(LoadingMode loadingMode) {
    if (loadingMode == LoadingMode::Remote) {
        co_await Delay(1);
        _services.Balance->RefreshPlayerBalance();
    }
    const bool isApplication = _group == PlayerInventoryShopItemGroup::Application;
    const auto onSale = _services.Shop->GetShopItems(
        loadingMode, isApplication ? ShopItemGroup::ApplicationStyles : ShopItemGroup::DominoesStyles);
    const auto inventory = _services.Inventory->GetPlayerInventory(loadingMode, "");
    co_await WhenAll({WithoutResult(onSale), WithoutResult(inventory)});
    // Something may have been bought while the slower answer came.
    co_return Merge(onSale.Result(), co_await _services.Inventory->GetPlayerInventory(LoadingMode::Local, ""));
}

// Styles that this build doesn't know are left out, owned or not.
IPlayerInventoryShopModel::Items PlayerInventoryShopModel::Merge(
    const std::vector<ShopItem>& onSale, const std::vector<PlayerInventoryItem>& inventory) const {
    const bool isApplication = _group == PlayerInventoryShopItemGroup::Application;
    const auto styleClass = isApplication ? CatalogItemClass::ApplicationStyle : CatalogItemClass::DominoesStyle;
    const auto knownStyles =
        isApplication ? _services.Environment->GetApplicationStyles() : _services.Environment->GetDominoesStyles();
    const auto isKnown = [&](const CatalogItem& item) { return std::ranges::count(knownStyles, item.Source) > 0; };
    const auto shopItems = Filter(onSale, [&](const ShopItem& shopItem) {
        const auto style = FirstCatalogItem(shopItem);
        return style && isKnown(*style);
    });

    const auto activeStyle = ActiveStyle().Get().Value;
    const auto row = [&](const CatalogItem& style, const ShopItem* shopItem, bool isOwned) {
        PlayerInventoryShopItem item;
        item.CatalogItemId = style.Id;
        item.Catalog = style;
        item.IsOwned = isOwned;
        item.IsEquipped = style.Source == activeStyle;
        if (shopItem) item.ShopItemId = shopItem->Id;
        if (shopItem && !shopItem->IsFree()) item.Payment = shopItem->Payments[0];
        return item;
    };

    Items owned;
    Items others;
    for (const auto& [style, amount] : inventory) {
        if (style.ItemClass != styleClass || !isKnown(style)) continue;
        const auto shopItem =
            std::ranges::find_if(shopItems, [&](const ShopItem& shopItem) { return Contains(shopItem, style.Id); });
        owned.push_back(row(style, shopItem == shopItems.end() ? nullptr : &*shopItem, true));
    }
    for (const auto& shopItem : shopItems) {
        const auto style = *FirstCatalogItem(shopItem);
        if (!std::ranges::count(owned, style.Id, &PlayerInventoryShopItem::CatalogItemId))
            others.push_back(row(style, &shopItem, false));
    }
    std::ranges::stable_sort(owned, std::greater(), &PlayerInventoryShopItem::GetComparerWeight);
    std::ranges::stable_partition(owned, &PlayerInventoryShopItem::IsEquipped);  // however much it has cost
    std::ranges::stable_sort(others, std::greater(), &PlayerInventoryShopItem::GetComparerWeight);
    return With(owned, others);
}

std::optional<PlayerInventoryShopItem> PlayerInventoryShopModel::Find(const std::string& shopItemId,
                                                                      const std::string& catalogItemId) const {
    for (const auto& item : _items.Get())
        if (item.CatalogItemId == catalogItemId && item.ShopItemId == shopItemId) return item;
    return std::nullopt;
}

EquipInventoryResult PlayerInventoryShopModel::EquipInventoryItem(const std::string& shopItemId,
                                                                  const std::string& catalogItemId) {
    const auto item = Find(shopItemId, catalogItemId);
    if (!item) return EquipInventoryResult::ErrorNotFound;
    if (item->IsEquipped) return EquipInventoryResult::ErrorAlreadyEquipped;
    if (!item->IsOwned) return EquipInventoryResult::ErrorNotOwned;

    const auto& style = item->Catalog.Source;
    ActiveStyle().Set({style});
    _items.Edit([&](Items& items) {
        for (auto& other : items)
            other.IsEquipped = other.CatalogItemId == catalogItemId && other.ShopItemId == shopItemId;
    });
    if (_group == PlayerInventoryShopItemGroup::Application)
        DesignApplicationChangedHandlerFunction(_services.Analytics).Execute(style);
    else
        DesignDiceChangedHandlerFunction(_services.Analytics).Execute(style);
    return EquipInventoryResult::Success;
}

Task<PurchaseOperationResult> PlayerInventoryShopModel::PurchaseInventoryItem(std::string shopItemId,
                                                                              std::string catalogItemId) {
    const auto item = Find(shopItemId, catalogItemId);
    if (!item || item->IsProcessing) co_return PurchaseOperationResult::Error;
    if (item->IsOwned) co_return PurchaseOperationResult::Success;
    if (!CanPay(*item)) co_return PurchaseOperationResult::ErrorNotEnoughBalance;

    const auto purchase = Buy(*item);
    _items.Edit([this](Items& items) { MarkPurchases(items); });
    const auto result = co_await purchase;
    const bool isBought = result == PurchaseOperationResult::Success;
    if (isBought) {
        _services.Balance->RefreshPlayerBalance();
        _services.Inventory->RefreshPlayerInventory();
    }
    _items.Edit([&](Items& items) {
        MarkPurchases(items);
        for (auto& shown : items)
            if (isBought && shown.CatalogItemId == catalogItemId) shown.IsOwned = true;
    });
    co_return result;
}

Task<PurchaseOperationResult> PlayerInventoryShopModel::Buy(PlayerInventoryShopItem item) {
    try {
        const auto currency = item.HasPayment() ? item.Payment->Currency : CurrencyId::None;
        const bool isBought = co_await _services.Shop->BuyShopItem(item.ShopItemId, currency);
        co_return isBought ? PurchaseOperationResult::Success : PurchaseOperationResult::Error;
    } catch (const std::exception& failure) {
        Log::Warning(failure);
        co_return PurchaseOperationResult::ErrorServer;
    }
}

bool PlayerInventoryShopModel::CanPay(const PlayerInventoryShopItem& item) const {
    return !item.HasPayment() ||
           _services.Balance->GetPlayerBalance().GetCurrencyAmount(item.Payment->Currency) >= item.Payment->Amount;
}

void PlayerInventoryShopModel::MarkPurchases(Items& items) const {
    for (auto& item : items)
        item.IsProcessing = !item.ShopItemId.empty() && _services.Shop->IsBeingBought(item.ShopItemId);
}

IMutableProperty<SettingsValue<std::string>>& PlayerInventoryShopModel::ActiveStyle() const {
    return _group == PlayerInventoryShopItemGroup::Application ? _services.Settings.ActiveApplicationStyle
                                                               : _services.Settings.ActiveDominoesStyle;
}

}  // namespace Tavrinomek::Common
