#include "server/cloud/Possessions.h"

#include <algorithm>

#include "core/Collections.h"

namespace Tavrinomek::Common {

UserInventoryData Possessions::GetInventory(const Caller& caller, const std::string& userId) const {
    std::vector<UserInventoryItemData> items;
    for (const auto& row : _database.Inventory.SelectOf(userId))
        if (const auto* item = caller.Catalog->FindItem(row.ItemId)) items.push_back({*item, row.Amount});
    return {std::move(items)};
}

ShopItemsData Possessions::GetShopItems(const Caller& caller, const GetShopDataForm& form) const {
    const auto isWanted = [&](const ShopItemData& item) { return form.group.empty() || item.group == form.group; };
    return {"", Filter(caller.Catalog->ShopItems(), isWanted)};
}

void Possessions::BuyItem(const Caller& caller, const BuyShopItemForm& form) {
    const auto* item = caller.Catalog->FindShopItem(form.itemId);
    if (!item) throw Refusal();
    const std::string& userId = caller.User.UserId;
    const bool isOwned = std::ranges::all_of(item->content, [&](const auto& content) {
        return HasId(content.catalogItem) && IsOwned(userId, content.catalogItem->id);
    });
    if (isOwned) return;

    if (!item->price.empty()) {
        const auto price = std::ranges::find(item->price, form.currencyId, &PriceData::currencyId);
        if (price == item->price.end()) throw Refusal();
        _wallets.Pay(caller, price->currencyId, price->amount, item->id);
    }
    for (const auto& content : item->content) Add(userId, content.catalogItem->id, content.amount);
}

void Possessions::Add(const std::string& userId, const std::string& itemId, int32_t amount) {
    _database.Inventory.InsertOrIgnore({userId, itemId, 0});
    _database.Execute("UPDATE INVENTORY SET AMOUNT = AMOUNT + ? WHERE USER_ID = ? AND ITEM_ID = ?",
                      {amount, userId, itemId});
}

void Possessions::GiveStyles(const std::string& userId, const CloudCatalog& catalog,
                             const std::vector<std::string>& dominoes, const std::vector<std::string>& application) {
    for (const auto& item : catalog.DefaultItems()) _database.Inventory.Insert({userId, item, 1});
    for (const auto& [group, styles] :
         {std::pair(CloudCatalog::DominoesStyles, &dominoes), std::pair(CloudCatalog::ApplicationStyles, &application)})
        for (const auto& style : *styles)
            if (const auto* item = catalog.FindStyle(group, style)) _database.Inventory.Insert({userId, item->id, 1});
}

bool Possessions::IsOwned(const std::string& userId, const std::string& itemId) const {
    bool isOwned = false;
    _database.Select("SELECT 1 FROM INVENTORY WHERE USER_ID = ? AND ITEM_ID = ?", {userId, itemId},
                     [&](const SqlRow&) { isOwned = true; });
    return isOwned;
}

}  // namespace Tavrinomek::Common
