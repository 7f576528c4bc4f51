#include "ui/views/ContestCards.h"

#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "core/time/Dates.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(LeagueCardView)
ENGINE_COMPONENT(TournamentCardView)

namespace {

StringId StatusText(LeagueZoneVariant zone) {
    switch (zone) {
        case LeagueZoneVariant::Promotion: return StringId::Game_League_PlayerZoneStatus_Promotion;
        case LeagueZoneVariant::Elimination: return StringId::Game_League_PlayerZoneStatus_Demotion;
        case LeagueZoneVariant::Safe: break;
    }
    return StringId::Game_League_PlayerZoneStatus_Safe;
}

}  // namespace

void ContestCardView::SetState(const State& state) {
    const bool isParticipating = state.IsPlayerParticipating && !state.IsNone;
    _loadingIndicator->SetVisible(state.IsLoading);
    _cardContent->SetActive(!state.IsLoading);
    _footerContent->SetActive(!state.IsLoading && isParticipating);
    _emptyViewContent->SetActive(!state.IsLoading && !isParticipating);
    _subtitleInprogress->SetActive(false);
    _subtitleCompleted->SetActive(false);
    const bool hasEnd = !state.IsNone && state.EndDate > ToDateTime(0);
    if (!hasEnd) return;
    SetCompleted(state.IsCompleted);
    if (state.IsCompleted) return;
    _timerView->SetOnTimerEndsAction([this] { SetCompleted(true); });
    _timerView->SetEndDate(state.EndDate);
}

void ContestCardView::SetCompleted(bool isCompleted) {
    _subtitleInprogress->SetActive(!isCompleted);
    _subtitleCompleted->SetActive(isCompleted);
}

void LeagueCardView::SetModel(const std::optional<PlayerLeagueViewModel>& league) {
    if (!league || league->IsNone()) return SetState({.IsLoading = !league, .IsNone = true});
    SetState({.IsPlayerParticipating = league->IsPlayerParticipating(),
              .IsCompleted = league->IsCompleted(),
              .EndDate = league->EndDate().value_or(DateTime())});
    if (league->League) {
        _leagueNameText->SetText(league->League->LeagueName);
        _leagueTierText->SetText(league->League->Tier == 0 ? "" : std::to_string(league->League->Tier));
        _leagueIconView->SetLeague(league->League->DivisionIconPath, league->League->Tier);
    }
    if (league->Player) _userZoneText->SetText(ToText(StatusText(league->Player->Zone)));
}

void TournamentCardView::SetModel(const PlayerTournamentViewModel& tournament) {
    SetState({.IsLoading = tournament.IsLoading,
              .IsNone = tournament.IsNone(),
              .IsPlayerParticipating = tournament.IsPlayerParticipating,
              .IsCompleted = tournament.IsTournamentCompleted(),
              .EndDate = tournament.TournamentEndDate});
    if (tournament.IsNone()) return;
    _cardTitleText->SetText(tournament.TournamentName);
    _userNameText->SetText(tournament.PlayerName);
    _userScoreText->SetText(ToReadableNumber(tournament.PlayerScore));
    _userPlaceText->SetText(ToReadableNumber(tournament.PlayerPosition));
}

}  // namespace Tavrinomek::Common
