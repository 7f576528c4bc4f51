#include "repositories/LeaderboardRepository.h"

#include "cloud/ClientData.h"
#include "cloud/DominoesCloudServices.h"
#include "core/Collections.h"
#include "storage/database/CommonDatabase.h"
#include "storage/mappers/EntityMappers.h"
#include "storage/mappers/EntryMappers.h"

namespace Tavrinomek::Common {

Task<std::vector<TournamentPlayer>> LeaderboardRepository::GetLeaderboardPlayers(LoadingMode loadingMode) {
    const std::string ownId = ClientData::PlayerId();
    const auto save = [&](const LeaderboardData& data) {
        _cache.ClearLeaderboard(ownId);
        for (const auto& player : With(data.top->first, data.top->rest)) {
            if (!player.IsValid()) continue;
            _cache.InsertPlayer(PlayerEntryMapper::Map(player), ownId);
            _cache.LeaderboardPlayers.Insert(BaseLeaderboardPlayerEntryMapper::Map(player));
        }
    };
    const auto read = [&] {
        return MapTo(_cache.SelectLeaderboardPlayers(),
                     [&](const auto& entry) { return TournamentPlayerMapper::Map(entry, ownId); });
    };
    co_return co_await ReadCached(
        loadingMode, CloudTopic::Leaderboard, "", [&] { return _cloud.Leaderboard->GetLeaderboard(); }, save, read);
}

}  // namespace Tavrinomek::Common
