#include "repositories/TournamentsRepository.h"

#include "cloud/ClientData.h"
#include "cloud/CloudNews.h"
#include "cloud/DominoesCloudServices.h"
#include "core/Collections.h"
#include "core/Log.h"
#include "core/time/Dates.h"
#include "storage/database/CommonDatabase.h"
#include "storage/mappers/CloudWords.h"
#include "storage/mappers/EntityMappers.h"
#include "storage/mappers/EntryMappers.h"

namespace Tavrinomek::Common {

Task<bool> TournamentsRepository::RegisterPlayerInTournaments(GameId game, GameMode gameMode) {
    try {
        co_await _cloud.GroupedLeaderboards->RegisterUser({{}, TournamentsOf(game, gameMode)});
        co_return true;
    } catch (const std::exception& failure) {
        Log::Warning(failure);
        co_return false;
    }
}

Task<std::optional<PlayerTournamentInfo>> TournamentsRepository::GetPlayerTournamentInfo(
    LoadingMode loadingMode, TournamentClass tournamentClass) {
    const auto read = [&]() -> std::optional<PlayerTournamentInfo> {
        const std::string ownId = ClientData::PlayerId();
        const auto tournament = _cache.SelectTournamentByClass(ToCloudWord(tournamentClass));
        if (!tournament) return std::nullopt;
        return PlayerTournamentInfoMapper::Map(*tournament, _cache.SelectTournamentAwards(tournament->Id),
                                               _cache.SelectTournamentPlayer(tournament->Id, ownId), ownId);
    };
    co_return co_await ReadCached(
        loadingMode, CloudTopic::Tournaments, "", [&] { return _cloud.GroupedLeaderboards->GetLeaderboards(); },
        [&](const std::vector<GroupedLeaderboardData>& tournaments) { SaveTournaments(tournaments); }, read);
}

void TournamentsRepository::SaveTournaments(const std::vector<GroupedLeaderboardData>& tournaments) const {
    const std::string ownId = ClientData::PlayerId();
    _cache.Tournaments.Delete();
    for (const auto& tournament : tournaments) {
        CloudNews::Instance().AskAgainAt(ToDateTime(tournament.finishedAt));
        _cache.Tournaments.Insert(TournamentEntryMapper::Map(tournament));
        if (tournament.playerParticipating)
            _cache.TournamentPlayers.Insert(BaseTournamentPlayerEntryMapper::Map(tournament, ownId));
        else
            _cache.DeleteTournamentPlayer(tournament.id, ownId);
        SaveAwards(_cache.TournamentAwards, tournament.id, tournament.awards);
    }
    _cache.ForgetPastTournaments(ownId);
}

Task<std::vector<TournamentPlayer>> TournamentsRepository::GetTournamentPlayers(LoadingMode loadingMode,
                                                                                std::string tournamentId) {
    const std::string ownId = ClientData::PlayerId();
    const auto request = [&] {
        return _cloud.GroupedLeaderboards->GetResult({{}, tournamentId, DominoesCloudServices::MaxAllowedLimit});
    };
    const auto save = [&](const GroupedLeaderboardResultData& data) {
        _cache.ClearTournamentPlayers(tournamentId, ownId);
        for (const auto& player : *data.playerScores) {
            if (player.playerId.empty()) continue;
            _cache.InsertPlayer(PlayerEntryMapper::Map(player), ownId);
            _cache.TournamentPlayers.Insert(BaseTournamentPlayerEntryMapper::Map(player, tournamentId));
        }
    };
    const auto read = [&] {
        return MapTo(_cache.SelectTournamentPlayers(tournamentId),
                     [&](const auto& entry) { return TournamentPlayerMapper::Map(entry, ownId); });
    };
    co_return co_await ReadCached(loadingMode, CloudTopic::TournamentPlayers, tournamentId, request, save, read);
}

}  // namespace Tavrinomek::Common
