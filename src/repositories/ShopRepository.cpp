#include "repositories/ShopRepository.h"

#include "cloud/ClientData.h"
#include "cloud/DominoesCloudServices.h"
#include "repositories/BalanceRepository.h"
#include "storage/database/CommonDatabase.h"
#include "storage/mappers/CloudWords.h"
#include "storage/mappers/EntityMappers.h"
#include "storage/mappers/EntryMappers.h"

namespace Tavrinomek::Common {

namespace {

constexpr const char* Store = "googlePlay";

}  // namespace

Task<std::vector<ShopItem>> ShopRepository::GetShopItems(LoadingMode loadingMode, ShopItemGroup group) {
    const auto word = ToCloudWord(group);
    const auto request = [&] {
        GetShopDataForm form;
        form.store = Store;
        form.limit = DominoesCloudServices::MaxAllowedLimit;
        form.group = word.value_or("");
        return _cloud.Shop->GetItems(std::move(form));
    };
    const auto save = [&](const ShopItemsData& data) {
        _cache.DeleteShops(word);
        for (const auto& item : *data.items) {
            for (const auto& content : item.content)
                if (HasId(content.catalogItem)) SaveCatalogItem(*content.catalogItem);
            _cache.Shop.Insert(ShopEntryMapper::Map(item));
            _cache.ShopItems.Insert(BaseShopItemEntryMapper::Map(item));
        }
    };
    co_return co_await ReadCached(loadingMode, CloudTopic::Shop, word.value_or(""), request, save,
                                  [&] { return ShopItemMapper::Map(_cache.SelectShopItems(word)); });
}

void ShopRepository::AddToInventory(const std::string& shopItemId) const {
    for (const auto& content : _cache.ShopItems.SelectOf(shopItemId))
        if (!content.PurchaseCatalogId.empty())
            _cache.PlayersInventory.InsertOrIgnore({ClientData::PlayerId(), content.PurchaseCatalogId, 1});
}

bool ShopRepository::IsBeingBought(const std::string& itemId) const { return BalanceRepository::IsBeingPaid(itemId); }

Task<bool> ShopRepository::BuyShopItem(std::string itemId, CurrencyId currency) {
    const std::string currencyId = ToCloudWord(currency).value_or("");
    const auto offer = _cache.Shop.Find(itemId);
    const auto keep = [&](const EmptyFunctionResult&) {
        AddToInventory(itemId);
        return MoneyData();
    };
    const auto purchase = _cloud.Shop->BuyItem({{}, itemId, currencyId});
    const PaymentEntry price{.CurrencyId = currencyId, .Amount = offer ? offer->PriceAmount : 0, .What = itemId};
    const auto answer = co_await std::make_shared<BalanceRepository>(_cloud, _cache)->Pay({}, price, purchase, keep);
    co_return answer.IsSuccess();
}

}  // namespace Tavrinomek::Common
