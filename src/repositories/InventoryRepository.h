// What players own: styles and achievements.
#pragma once

#include "base/Task.h"
#include "game/records/CatalogItem.h"
#include "game/records/Options.h"
#include "repositories/CachedRepository.h"

namespace Tavrinomek::Common {

class IInventoryRepository {
public:
    virtual ~IInventoryRepository() = default;

    // Asks the server in the background.
    virtual void RefreshPlayerInventory() = 0;

    // Without an id: of this player. The most powerful item comes first.
    virtual Task<std::vector<PlayerInventoryItem>> GetPlayerInventory(LoadingMode loadingMode,
                                                                      std::string playerId) = 0;
};

class InventoryRepository : public IInventoryRepository,
                            public CachedRepository,
                            public std::enable_shared_from_this<InventoryRepository> {
public:
    using CachedRepository::CachedRepository;

    void RefreshPlayerInventory() override;
    Task<std::vector<PlayerInventoryItem>> GetPlayerInventory(LoadingMode loadingMode, std::string playerId) override;
};

}  // namespace Tavrinomek::Common
