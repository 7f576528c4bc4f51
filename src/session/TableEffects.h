// Shows and sounds what happens at the table of a running game.
#pragma once

#include "platform/canvas/ParticleBurst.h"
#include "session/ITableEffects.h"
#include "session/PlayerViewGroup.h"
#include "ui/table/BoardView.h"
#include "ui/table/GameConsoleMessenger.h"
#include "ui/table/ScoreProjectileManager.h"
#include "ui/views/MessageViews.h"

namespace Tavrinomek::Common {

class TableEffects final : public Component, public ITableEffects {
public:
    void ScheduleStartTurnReminder(float delay) override;
    void StopStartTurnReminder() override;
    void NotifyOpponentPlayerMustPickDiceFromBoneyard() override;
    void NotifyMainPlayerMustPickDiceFromBoneyard() override;

    void NotifyOpponentPlayerPassed() override;
    void NotifyMainPlayerPassed() override;
    void DoPlayPickDiceFeedback() override;
    void DoDropDiceFeedback() override;
    void NotifySpinnerPlaced() override;

    void PlayBoardScoreAnimation() override;
    void PlayOnScoreSfx() override;
    void NotifyOpponentPlayerScore(int score) override;
    void NotifyMainPlayerScore(int score) override;
    void ShowMainPlayerDeltaScore(int score) override;
    void ShowOppponentPlayerDeltaScore(int score) override;

    void NotifyRoundStarted(const std::string& message) override;
    void NotifyRoundMissed(const std::string& result) override;
    void ShowEndRoundReason(const std::string& reason) override;
    void PlayRoundBlockedSfx() override;
    void ShowMainPlayerHandWeight(int weight) override;
    void ShowOpponentPlayerHandWeight(int weight) override;
    void PlayRoundWinVfx() override;

    void SetHintsEnabled(bool isEnabled) { _consoleMessenger->SetMessangerEnabled(isEnabled); }
    void WithdrawBoneyardHints();  // nobody has to draw any more
    void PlaceHintsOverChat(bool isOpen) { _hintsOverChat->SetVisible(isOpen); }
    void ClearRoundResult();  // what was left in the hands, and why the round has ended

private:
    void ShowHint(StringId text) const;
    void ShowScoreHint(StringId text, int score) const;
    // Points on their way to a player's score.
    void RaisePoints(Handle<ScoreProjectileView>& points, int score);
    void SendPoints(Handle<ScoreProjectileView>& points, int score, const PlayerViewGroup& player,
                    const PlayerViewGroup& other);
    Routine RemindOfTurn(float delay);
    Routine LetTileLand();

    Handle<GameConsoleMessenger> _consoleMessenger;
    Handle<HideableView> _hintsOverChat;
    Handle<ConsoleMessageView> _missedRound;
    Handle<ScoreProjectileManager> _scoreProjectileManager;
    Handle<EndRoundReasonView> _endRoundReason;
    Handle<BoardView> _board;
    PlayerViewGroup _mainPlayerViewGroup;
    PlayerViewGroup _opponentPlayerViewGroup;
    std::vector<Handle<ParticleBurst>> _onWinRoundVfx;
    Handle<ScoreProjectileView> _mainPlayerPoints;  // that still stand at the tile
    Handle<ScoreProjectileView> _opponentPlayerPoints;
    RoutineHandle _startTurnReminder;

    BOOST_DESCRIBE_CLASS(TableEffects, (Component), (), (),
                         (_consoleMessenger, _hintsOverChat, _missedRound, _scoreProjectileManager, _endRoundReason,
                          _board, _mainPlayerViewGroup, _opponentPlayerViewGroup, _onWinRoundVfx))
};

}  // namespace Tavrinomek::Common
