#include "presentation/models/TournamentViewModels.h"

#include "base/Clock.h"
#include "presentation/PageEndpoints.h"

namespace Tavrinomek::Common {

bool PlayerTournamentViewModel::IsTournamentCompleted() const { return Clock::Instance().UtcNow() > TournamentEndDate; }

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

TournamentClass ToTournamentClass(OnlineTournamentsPage page) {
    switch (page) {
        case OnlineTournamentsPage::AllFives: return TournamentClass::LeagueAllFives;
        case OnlineTournamentsPage::Draw: return TournamentClass::LeagueDraw;
        case OnlineTournamentsPage::Block: return TournamentClass::LeagueBlock;
        default: return TournamentClass::Undefined;
    }
}

GameId ToGameId(OnlineTournamentsPage page) {
    switch (page) {
        case OnlineTournamentsPage::AllFives: return GameId::AllFives;
        case OnlineTournamentsPage::Draw: return GameId::Draw;
        case OnlineTournamentsPage::Block: return GameId::Block;
        default: return GameId::None;
    }
}

std::string OnlineTournamentsPageEndpointMapper::Map(TournamentClass tournamentClass) {
    for (const auto page : {OnlineTournamentsPage::AllFives, OnlineTournamentsPage::Draw, OnlineTournamentsPage::Block})
        if (ToTournamentClass(page) == tournamentClass) return FindWord(OnlineTournamentsPageEndpoints, page);
    return "";
}

}  // namespace Tavrinomek::Common
