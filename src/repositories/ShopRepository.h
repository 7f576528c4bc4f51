// What the shop offers, and buying it.
#pragma once

#include "base/Task.h"
#include "game/records/Options.h"
#include "game/records/ShopItem.h"
#include "repositories/CachedRepository.h"

namespace Tavrinomek::Common {

class IShopRepository {
public:
    virtual ~IShopRepository() = default;

    virtual Task<std::vector<ShopItem>> GetShopItems(LoadingMode loadingMode, ShopItemGroup group) = 0;

    // True, or a failed task. It is paid from now on, and the player's as soon as the task ends.
    virtual Task<bool> BuyShopItem(std::string itemId, CurrencyId currency) = 0;
    virtual bool IsBeingBought(const std::string& itemId) const = 0;
};

class ShopRepository : public IShopRepository,
                       public CachedRepository,
                       public std::enable_shared_from_this<ShopRepository> {
public:
    using CachedRepository::CachedRepository;

    Task<std::vector<ShopItem>> GetShopItems(LoadingMode loadingMode, ShopItemGroup group) override;
    Task<bool> BuyShopItem(std::string itemId, CurrencyId currency) override;
    bool IsBeingBought(const std::string& itemId) const override;

private:
    void AddToInventory(const std::string& shopItemId) const;
};

}  // namespace Tavrinomek::Common
