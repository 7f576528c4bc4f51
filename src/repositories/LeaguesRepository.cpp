#include "repositories/LeaguesRepository.h"

#include "cloud/ClientData.h"
#include "cloud/CloudNews.h"
#include "cloud/DominoesCloudServices.h"
#include "core/Collections.h"
#include "core/Log.h"
#include "core/time/Dates.h"
#include "storage/database/CommonDatabase.h"
#include "storage/mappers/EntityMappers.h"
#include "storage/mappers/EntryMappers.h"

namespace Tavrinomek::Common {

namespace {

constexpr int LeagueCount = 15;

}  // namespace

Task<std::optional<LeagueInfo>> LeaguesRepository::GetPlayerLeagueInfo(LoadingMode loadingMode) {
    const auto read = [&]() -> std::optional<LeagueInfo> {
        const auto league = _cache.SelectLeague(ClientData::PlayerId());
        if (!league) return std::nullopt;
        return LeagueInfoMapper::Map(*league, _cache.SelectLeagueAwards(league->Id));
    };
    co_return co_await ReadCached(
        loadingMode, CloudTopic::League, "", [&] { return _cloud.Leagues->GetScore(); },
        [&](const LeagueScoreData& score) { SaveLeague(score); }, read);
}

void LeaguesRepository::SaveLeague(const LeagueScoreData& score) const {
    const std::string ownId = ClientData::PlayerId();
    _cache.InsertPlayer(PlayerEntryMapper::Map(score), ownId);  // the profile may come later
    _cache.UpdateLeague(ownId, score.leagueId);
    CloudNews::Instance().AskAgainAt(ToDateTime(score.league->scheduledStopAt));
    _cache.Leagues.Insert(LeagueEntryMapper::Map(score));
    if (!score.IsPlayerParticipating()) _cache.DeleteLeaguePlayer(score.leagueId, ownId);
    SaveAwards(_cache.LeagueAwards, score.leagueId, score.league->awards);
}

Task<std::vector<LeaguePlayer>> LeaguesRepository::GetPlayerLeagueResults(std::string leagueId, std::string groupId,
                                                                          int season, LoadingMode loadingMode) {
    if (loadingMode == LoadingMode::Remote) {
        const bool isTold = co_await Renew(
            CloudTopic::LeaguePlayers, "", [&] { return _cloud.Leagues->GetResult({{}, groupId, season, leagueId}); },
            [&](const LeagueResultData& league) { SaveLeaguesPlayers(league); });
        if (!isTold) Log::PublicWarning("ILeaguesRepository.GetPlayerLeagueResults fails!");
    }
    const std::string ownId = ClientData::PlayerId();
    co_return MapTo(_cache.SelectLeaguePlayers(ownId),
                    [&](const auto& entry) { return LeaguePlayerMapper::Map(entry, ownId); });
}

void LeaguesRepository::SaveLeaguesPlayers(const LeagueResultData& league) const {
    const std::string ownId = ClientData::PlayerId();
    _cache.ClearLeaguePlayers(ownId);
    for (const auto& player : league.result) {
        if (!player.IsValid()) continue;
        _cache.InsertPlayer(PlayerEntryMapper::Map(player, league.leagueId), ownId);
        _cache.LeaguePlayers.Insert(BaseLeaguePlayerEntryMapper::Map(player, league));
    }
}

std::vector<BaseLeagueInfo> LeaguesRepository::GetLeagues() {
    std::vector<BaseLeagueInfo> leagues;
    for (int i = 0; i < LeagueCount; ++i) leagues.push_back(BaseLeagueInfoMapper::Map(std::to_string(i), i));
    return leagues;
}

void LeaguesRepository::DeleteLeagueResults() {
    SaveInTransaction([this] { _cache.LeaguePlayers.Delete(); });
}

}  // namespace Tavrinomek::Common
