#include "session/TableEffects.h"

#include "app/audio/AudioSystem.h"
#include "app/device/VibrationSystem.h"
#include "core/text/Localization.h"
#include "core/text/StringIds.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(TableEffects)

namespace {

constexpr float TileFlight = 0.18f;  // until a tile that was laid is heard on the board

void Feel(AudioId sound, VibrationId vibration) {
    AudioSystem::Instance().Play(sound);
    VibrationSystem::Instance().Play(vibration);
}

void ShowHandWeight(const PlayerViewGroup& player, int weight) {
    player.HandWeight->SetWeight(weight);
    player.HandWeight->SetVisible(true);
}

}  // namespace

// Words.

void TableEffects::ShowHint(StringId text) const { _consoleMessenger->ShowMessage(ToText(text), 1.5f); }

void TableEffects::ShowScoreHint(StringId text, int score) const {
    _consoleMessenger->ShowMessage(ToTextWith(text, std::to_string(score)), 1);
}

// A turn begins.

void TableEffects::ScheduleStartTurnReminder(float delay) {
    StopStartTurnReminder();
    _startTurnReminder = StartRoutine(RemindOfTurn(delay));
}

Routine TableEffects::RemindOfTurn(float delay) {
    co_await Wait::RealSeconds(delay);
    ShowHint(StringId::Game_Hint_YourTurn);
}

void TableEffects::StopStartTurnReminder() {
    _startTurnReminder.Stop();
    _consoleMessenger->Withdraw(ToText(StringId::Game_Hint_YourTurn));
}

void TableEffects::NotifyOpponentPlayerMustPickDiceFromBoneyard() { ShowHint(StringId::Game_Hint_DrawBoneyard_Opp); }

void TableEffects::NotifyMainPlayerMustPickDiceFromBoneyard() { ShowHint(StringId::Game_Hint_DrawBoneyard_Me); }

void TableEffects::WithdrawBoneyardHints() {
    for (const auto hint : {StringId::Game_Hint_DrawBoneyard_Me, StringId::Game_Hint_DrawBoneyard_Opp})
        _consoleMessenger->Withdraw(ToText(hint));
}

// A player moves.

void TableEffects::NotifyOpponentPlayerPassed() { ShowHint(StringId::Game_Hint_Pass_Opp); }

void TableEffects::NotifyMainPlayerPassed() { ShowHint(StringId::Game_Hint_Pass_Me); }

void TableEffects::DoPlayPickDiceFeedback() { Feel(AudioId::PickSfx, VibrationId::Normal); }

void TableEffects::DoDropDiceFeedback() { StartRoutine(LetTileLand()); }

Routine TableEffects::LetTileLand() {
    co_await Wait::RealSeconds(TileFlight);
    Feel(AudioId::DiceSfx, VibrationId::Normal);
}

void TableEffects::NotifySpinnerPlaced() {
    _consoleMessenger->ShowMessage(
        ToText(StringId::Game_Hint_SpinnerPosed_Title) + " " + ToText(StringId::Game_Hint_SpinnerPosed_Description),
        1.5f);
}

// The move scores.

void TableEffects::PlayBoardScoreAnimation() { _board->PlayScoreAnimation(); }

void TableEffects::PlayOnScoreSfx() { Feel(AudioId::OnScoreSfx, VibrationId::Light); }

void TableEffects::NotifyOpponentPlayerScore(int score) {
    ShowScoreHint(StringId::Game_Hint_nOnAllFiveScore_Opp, score);
    RaisePoints(_opponentPlayerPoints, score);
}

void TableEffects::NotifyMainPlayerScore(int score) {
    ShowScoreHint(StringId::Game_Hint_nOnAllFiveScore_Me, score);
    RaisePoints(_mainPlayerPoints, score);
}

void TableEffects::ShowMainPlayerDeltaScore(int score) {
    SendPoints(_mainPlayerPoints, score, _mainPlayerViewGroup, _opponentPlayerViewGroup);
}

void TableEffects::ShowOppponentPlayerDeltaScore(int score) {
    SendPoints(_opponentPlayerPoints, score, _opponentPlayerViewGroup, _mainPlayerViewGroup);
}

void TableEffects::RaisePoints(Handle<ScoreProjectileView>& points, int score) {
    if (points) points->Object().Destroy();
    points = _scoreProjectileManager->Raise(score, _board->FindPlaceBesideLatest(_scoreProjectileManager->Room()));
}

// They wait at the tile that made them; at a round's end they come from what the other player has left in the hand.
void TableEffects::SendPoints(Handle<ScoreProjectileView>& points, int score, const PlayerViewGroup& player,
                              const PlayerViewGroup& other) {
    if (!points) points = _scoreProjectileManager->Raise(score, other.HandWeight->PlaceBeside());
    _scoreProjectileManager->Send(std::exchange(points, nullptr), player.Player->ScorePosition());
}

// A round begins, and ends.

void TableEffects::NotifyRoundStarted(const std::string& message) { _consoleMessenger->ShowMessage(message, 1.5f); }

void TableEffects::NotifyRoundMissed(const std::string& result) {
    _missedRound->SetMessage(result);
    _missedRound->ShowFor(5);
}

void TableEffects::ShowEndRoundReason(const std::string& reason) {
    _endRoundReason->SetReason(reason);
    _endRoundReason->ShowBeside(_board->LatestDiceArea());
}

void TableEffects::PlayRoundBlockedSfx() { AudioSystem::Instance().Play(AudioId::RoundBlocked); }

void TableEffects::ShowMainPlayerHandWeight(int weight) { ShowHandWeight(_mainPlayerViewGroup, weight); }

void TableEffects::ShowOpponentPlayerHandWeight(int weight) { ShowHandWeight(_opponentPlayerViewGroup, weight); }

void TableEffects::PlayRoundWinVfx() {
    for (const auto& burst : _onWinRoundVfx) burst->Play();
    AudioSystem::Instance().Play(AudioId::RoundWin);
}

void TableEffects::ClearRoundResult() {
    for (auto* points : {&_mainPlayerPoints, &_opponentPlayerPoints})
        if (*points) std::exchange(*points, nullptr)->Object().Destroy();
    _mainPlayerViewGroup.HandWeight->SetVisible(false);
    _opponentPlayerViewGroup.HandWeight->SetVisible(false);
    _endRoundReason->SetVisible(false);
}

}  // namespace Tavrinomek::Common
