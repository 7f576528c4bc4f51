// The player's league as pages show it on a card that leads to it.
//
//     Show(_leagueCard->League(), &IXView::SetLeague);
//     _leagueCard->Load().Forget();
#pragma once

#include <optional>

#include "base/Task.h"
#include "base/flow/Property.h"
#include "game/records/Options.h"
#include "presentation/models/LeagueViewModels.h"

namespace Tavrinomek::Common {

class LeaguesModel;

class PlayerLeagueCard final : public std::enable_shared_from_this<PlayerLeagueCard> {
public:
    PlayerLeagueCard();
    explicit PlayerLeagueCard(std::shared_ptr<LeaguesModel> leagues) : _leagues(std::move(leagues)) {}

    // None while it is on its way; one that only says "League" when nobody knows it.
    const IProperty<std::optional<PlayerLeagueViewModel>>& League() const { return _league; }
    Task<> Load();

private:
    Task<> Load(LoadingMode loadingMode);

    const std::shared_ptr<LeaguesModel> _leagues;
    BehaviorProperty<std::optional<PlayerLeagueViewModel>> _league{std::nullopt};
};

}  // namespace Tavrinomek::Common
