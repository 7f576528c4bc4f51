#include "domain/profile/LeaguesModel.h"

#include "cloud/HttpException.h"
#include "repositories/LeaguesRepository.h"

namespace Tavrinomek::Common {

LeaguesModel::LeaguesModel() : LeaguesModel(std::make_shared<LeaguesRepository>()) {}

Task<PlayerLeagueInfo> LeaguesModel::GetPlayerLeagueInfo(LoadingMode loadingMode) {
    try {
        const auto league = co_await _leagues->GetPlayerLeagueInfo(loadingMode);
        if (league) {
            PlayerLeagueInfo info{*league};
            info.Members =
                co_await _leagues->GetPlayerLeagueResults(league->Id, league->GroupId, league->Season, loadingMode);
            // The next season may have begun while the members came.
            if (const auto current = co_await _leagues->GetPlayerLeagueInfo(LoadingMode::Local)) info.League = *current;
            const auto me = std::ranges::find(info.Members, true, &LeaguePlayer::IsMe);
            if (me != info.Members.end()) info.Player = *me;
            co_return info;
        }
        if (loadingMode == LoadingMode::Local) throw LeagueNotLoaded();
    } catch (const HttpException& failure) {
        if (failure.Code != 404) throw;
        _leagues->DeleteLeagueResults();
    }
    co_return PlayerLeagueInfo{LeagueInfo::Default(), LeaguePlayer::None(), {}};
}

Task<std::vector<LeaguePlayer>> LeaguesModel::GetPlayerLeagueResults(LoadingMode loadingMode) {
    const auto league = co_await _leagues->GetPlayerLeagueInfo(loadingMode);
    if (league)
        co_return co_await _leagues->GetPlayerLeagueResults(league->Id, league->GroupId, league->Season, loadingMode);
    if (loadingMode == LoadingMode::Local) throw LeagueNotLoaded();
    co_return std::vector<LeaguePlayer>();
}

std::vector<BaseLeagueInfo> LeaguesModel::GetLeagues() const { return _leagues->GetLeagues(); }

}  // namespace Tavrinomek::Common
