// The base of the repositories that answer from the cache and ask the cloud for news.
#pragma once

#include <vector>

#include "cloud/KeptAnswers.h"
#include "game/records/Options.h"
#include "game/rules/GameId.h"

namespace Tavrinomek::Common {

struct AwardData;
struct BaseAwardEntry;
struct CatalogItemData;
struct DominoesCloudServices;
class CommonDatabase;
template <class Record>
class Table;

class CachedRepository {
public:
    CachedRepository();
    CachedRepository(DominoesCloudServices& cloud, CommonDatabase& cache) : _cloud(cloud), _cache(cache) {}

protected:
    // Asks the cloud first when that is wanted and saves what it tells, then reads the cache in any case. A refusal and
    // a failed save leave the cache as it was; without an answer the task fails. Of several things of a kind, `which`
    // names the one.
    template <class Request, class Save, class Read>
    Task<std::invoke_result_t<Read&>> ReadCached(LoadingMode loadingMode, CloudTopic topic, std::string which,
                                                 Request request, Save save, Read read) const {
        if (loadingMode == LoadingMode::Remote)
            co_await Renew(topic, std::move(which), std::move(request), std::move(save));
        co_return read();
    }

    // Only the first half of it. Tells whether the cloud has told something.
    template <class Request, class Save>
    Task<bool> Renew(CloudTopic topic, std::string which, Request request, Save save) const {
        const auto keep = [&](const auto& result) { SaveInTransaction([&] { save(result); }); };
        co_return co_await KeptAnswers::About(topic).Renew(which, request, keep);
    }

    // Writes everything that the function does, or nothing of it. A failure is logged; returns whether it was kept.
    bool SaveInTransaction(const std::function<void()>& save) const;

    // An item and those that it contains. One without an id would belong to whatever names no item.
    void SaveCatalogItem(const CatalogItemData& item) const;

    // The awards of a league or a tournament, in place of those that are known.
    void SaveAwards(Table<BaseAwardEntry>& table, const std::string& ownerId,
                    const std::vector<AwardData>& awards) const;

    DominoesCloudServices& _cloud;
    CommonDatabase& _cache;
};

// The id, or that of the player of this device when it is empty.
std::string PlayerOrOwnId(const std::string& playerId);

// The classes of tournaments that a game counts for.
std::vector<std::string> TournamentsOf(GameId game, GameMode gameMode);

}  // namespace Tavrinomek::Common
