#include "repositories/InventoryRepository.h"

#include "cloud/DominoesCloudServices.h"
#include "core/Collections.h"
#include "storage/database/CommonDatabase.h"
#include "storage/mappers/EntityMappers.h"
#include "storage/mappers/EntryMappers.h"

namespace Tavrinomek::Common {

void InventoryRepository::RefreshPlayerInventory() { GetPlayerInventory(LoadingMode::Remote, "").Forget(); }

Task<std::vector<PlayerInventoryItem>> InventoryRepository::GetPlayerInventory(LoadingMode loadingMode,
                                                                               std::string playerId) {
    const auto save = [&](const UserInventoryData& data) {
        const std::string owner = PlayerOrOwnId(playerId);
        _cache.PlayersInventory.DeleteOf(owner);
        for (const auto& item : *data.inventory) SaveCatalogItem(item);
        _cache.PlayersInventory.Insert(PlayerInventoryEntryMapper::Map(*data.inventory, owner));
    };
    const auto read = [&] {
        return MapTo(_cache.SelectPlayerInventory(PlayerOrOwnId(playerId)), PlayerInventoryItemMapper::Map);
    };
    co_return co_await ReadCached(
        loadingMode, CloudTopic::Inventory, PlayerOrOwnId(playerId),
        [&] { return _cloud.Users->GetInventory({.playerId = playerId}); }, save, read);
}

}  // namespace Tavrinomek::Common
