/*
 * Keeps the league card up to date: each pass of Load overwrites the property with what the model
 * returns.
 */
#include "presentation/presenters/PlayerLeagueCard.h"

#include "domain/profile/LeaguesModel.h"
#include "presentation/presenters/CachedThenNew.h"

namespace Tavrinomek::Common {

PlayerLeagueCard::PlayerLeagueCard() : PlayerLeagueCard(std::make_shared<LeaguesModel>()) {}

Task<> PlayerLeagueCard::Load() {
    co_await CachedThenNew(this, [this](LoadingMode loadingMode) { return Load(loadingMode); });
    // Reached after the passes; if they left no league, a basic one ends the waiting state.
    if (!_league.Get()) _league.Set(PlayerLeagueViewModel{.League = LeagueViewModelMapper::Map(BaseLeagueInfo())});
}

Task<> PlayerLeagueCard::Load(LoadingMode loadingMode) {
    _league.Set(PlayerLeagueViewModelMapper::Map(co_await _leagues->GetPlayerLeagueInfo(loadingMode)));
}

}  // namespace Tavrinomek::Common
