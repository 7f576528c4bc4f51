// The styles of the game or of its tiles: what the player owns and what they could buy in one list, with the one that
// is in use. Buys them and puts them on.
#pragma once

#include "base/Task.h"
#include "base/flow/Property.h"
#include "game/records/MiniGame.h"
#include "game/records/Options.h"
#include "game/records/PlayerInventoryShopItem.h"
#include "game/records/SettingsValue.h"
#include "storage/stores/SettingsRepository.h"

namespace Tavrinomek::Common {

class IAnalyticsManager;
class IBalanceRepository;
class IEnvironmentRepository;
class IInventoryRepository;
class IShopRepository;

class IPlayerInventoryShopModel {
public:
    using Items = std::vector<PlayerInventoryShopItem>;

    virtual ~IPlayerInventoryShopModel() = default;

    // Owned styles come first. A style that isn't on sale has no shop item.
    virtual const IProperty<Items>& InventoryItems() const = 0;

    // Neither of the two fails. Loading gives None while another load runs.
    virtual Task<OperationResult> Initialize(LoadingMode loadingMode, PlayerInventoryShopItemGroup group) = 0;
    virtual Task<PurchaseOperationResult> PurchaseInventoryItem(std::string shopItemId, std::string catalogItemId) = 0;

    virtual EquipInventoryResult EquipInventoryItem(const std::string& shopItemId,
                                                    const std::string& catalogItemId) = 0;
};

class PlayerInventoryShopModel final : public IPlayerInventoryShopModel,
                                       public std::enable_shared_from_this<PlayerInventoryShopModel> {
public:
    struct Services {
        std::shared_ptr<IInventoryRepository> Inventory;
        std::shared_ptr<IBalanceRepository> Balance;
        std::shared_ptr<IShopRepository> Shop;
        std::shared_ptr<IEnvironmentRepository> Environment;
        std::shared_ptr<IAnalyticsManager> Analytics;
        SettingsRepository& Settings = SettingsRepository::Instance();
    };
    PlayerInventoryShopModel();
    explicit PlayerInventoryShopModel(Services services) : _services(std::move(services)) {}

    const IProperty<Items>& InventoryItems() const override { return _items; }
    Task<OperationResult> Initialize(LoadingMode loadingMode, PlayerInventoryShopItemGroup group) override;
    Task<PurchaseOperationResult> PurchaseInventoryItem(std::string shopItemId, std::string catalogItemId) override;
    EquipInventoryResult EquipInventoryItem(const std::string& shopItemId, const std::string& catalogItemId) override;

private:
    Task<Items> LoadItems(LoadingMode loadingMode);
    Items Merge(const std::vector<ShopItem>& onSale, const std::vector<PlayerInventoryItem>& inventory) const;
    std::optional<PlayerInventoryShopItem> Find(const std::string& shopItemId, const std::string& catalogItemId) const;
    Task<PurchaseOperationResult> Buy(PlayerInventoryShopItem item);
    bool CanPay(const PlayerInventoryShopItem& item) const;
    void MarkPurchases(Items& items) const;
    void KeepPlaces(Items& items) const;

    IMutableProperty<SettingsValue<std::string>>& ActiveStyle() const;

    const Services _services;
    BehaviorProperty<Items> _items{{}};
    bool _isLoading = false;
    PlayerInventoryShopItemGroup _group = PlayerInventoryShopItemGroup::Dominoes;
};

}  // namespace Tavrinomek::Common
