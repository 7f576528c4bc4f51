// The tournament pages: the player's own card and the ranked players.
#pragma once

#include <string>
#include <vector>

#include "game/records/Tournament.h"
#include "presentation/IDominoesNavigator.h"
#include "presentation/models/ImageViewModel.h"
#include "presentation/models/PlayerViewModels.h"

namespace Tavrinomek::Common {

struct PlayerTournamentViewModel : Nullable {
    bool IsLoading = false;
    std::string PlayerName;
    int PlayerPosition = 0;
    int PlayerScore = 0;
    std::string TournamentName;
    DateTime TournamentEndDate;
    bool IsPlayerParticipating = false;

    static PlayerTournamentViewModel None() { return MakeNone<PlayerTournamentViewModel>(); }
    bool IsTournamentCompleted() const;  // at this moment
};

struct TournamentPlayerViewModel : PlayerViewModel {
    int Score = 0;
    int Position = 0;  // 1 is first
    std::vector<ImageViewModel> Prizes;
};

struct PlayerTournamentViewModelMapper {
    static PlayerTournamentViewModel Map(const PlayerTournamentInfo& info);
};
struct TournamentPlayerViewModelMapper {
    static TournamentPlayerViewModel Map(const TournamentPlayer& player, const std::vector<Award>& awards = {},
                                         bool includeInventory = false);
};

// What belongs to a tab of the online tournaments.
TournamentClass ToTournamentClass(OnlineTournamentsPage page);
GameId ToGameId(OnlineTournamentsPage page);
struct OnlineTournamentsPageEndpointMapper {
    static std::string Map(TournamentClass tournamentClass);  // the scene of the tab; empty for other tournaments
};

}  // namespace Tavrinomek::Common
