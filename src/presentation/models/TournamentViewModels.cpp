#include "presentation/models/TournamentViewModels.h"

#include "core/time/CloudClock.h"
#include "game/DominoesVariants.h"
#include "presentation/PageEndpoints.h"

namespace Tavrinomek::Common {

bool PlayerTournamentViewModel::IsTournamentCompleted() const { return CloudClock::Now() > TournamentEndDate; }

PlayerTournamentViewModel PlayerTournamentViewModelMapper::Map(const PlayerTournamentInfo& info) {
    PlayerTournamentViewModel card;
    if (info.Player) {
        card.PlayerName = info.Player->Nickname;
        card.PlayerPosition = info.Player->Position;
        card.PlayerScore = info.Player->Score;
    }
    card.TournamentName = info.Tournament.Name;
    card.TournamentEndDate = info.Tournament.EndDate;
    card.IsPlayerParticipating = info.HasPlayerInfo() && info.Tournament.PlayerParticipating;
    return card;
}

TournamentPlayerViewModel TournamentPlayerViewModelMapper::Map(const TournamentPlayer& player,
                                                               const std::vector<Award>& awards,
                                                               bool includeInventory) {
    return {PlayerViewModelMapper::Map(player), player.Score, player.Position,
            ImageViewModelMapper::MapPrizes(awards, player.Position, includeInventory)};
}

TournamentClass ToTournamentClass(OnlineTournamentsPage page) { return VariantOf(ToGameId(page)).Tournament; }

GameId ToGameId(OnlineTournamentsPage page) {
    switch (page) {
        case OnlineTournamentsPage::AllFives: return GameId::AllFives;
        case OnlineTournamentsPage::Draw: return GameId::Draw;
        case OnlineTournamentsPage::Block: return GameId::Block;
        default: return GameId::None;
    }
}

std::string OnlineTournamentsPageEndpointMapper::Map(TournamentClass tournamentClass) {
    for (const auto& page : OnlineTournamentsPageEndpoints)
        if (ToTournamentClass(page.Value) == tournamentClass) return std::string(page.Text);
    return "";
}

}  // namespace Tavrinomek::Common
