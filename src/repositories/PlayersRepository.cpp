#include "repositories/PlayersRepository.h"

#include "cloud/ClientData.h"
#include "cloud/DominoesCloudServices.h"
#include "storage/database/CommonDatabase.h"
#include "storage/mappers/EntityMappers.h"
#include "storage/mappers/EntryMappers.h"

namespace Tavrinomek::Common {

namespace {

std::optional<PlayerProfile> ReadProfile(CommonDatabase& cache, const std::string& playerId) {
    const auto player = cache.Players.Find(playerId);
    if (!player) return std::nullopt;
    return PlayerProfileMapper::Map(*player, ClientData::PlayerId(), cache.Leagues.Find(player->LeagueId));
}

}  // namespace

PlayersRepository::PlayersRepository()
    : PlayersRepository(DominoesCloudServices::Instance(), CommonDatabase::Instance()) {}

PlayersRepository::PlayersRepository(DominoesCloudServices& cloud, CommonDatabase& cache)
    : CachedRepository(cloud, cache),
      _onPlayerProfileChanged(
          cache.Players.OnDataChanged()
              .Map([&cache] { return ReadProfile(cache, ClientData::PlayerId()); })
              .Filter([](const std::optional<PlayerProfile>& profile) { return profile.has_value(); })
              .Map([](const std::optional<PlayerProfile>& profile) { return *profile; })) {}

Task<std::optional<PlayerProfile>> PlayersRepository::GetPlayerProfile(LoadingMode loadingMode, std::string playerId) {
    if (loadingMode == LoadingMode::Remote)
        co_await KeptAnswers::About(CloudTopic::Players)
            .Renew(
                PlayerOrOwnId(playerId), [&] { return _cloud.Players->Get({.playerId = playerId}); },
                [&](const PlayerData& player) { SavePlayer(player); });
    co_return ReadProfile(_cache, PlayerOrOwnId(playerId));
}

void PlayersRepository::SavePlayer(const PlayerData& player) const {
    const bool isSaved = SaveInTransaction([&] {
        // What is known of the league is more than the profile tells.
        if (HasId(player.league)) _cache.Leagues.InsertOrIgnore(LeagueEntryMapper::Map(*player.league));
        _cache.Players.Insert(PlayerEntryMapper::Map(player));
    });
    if (isSaved && player.playerId == ClientData::PlayerId()) _cache.Players.NotifyDataSetChanged();
}

}  // namespace Tavrinomek::Common
