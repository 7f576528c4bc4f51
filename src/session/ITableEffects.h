// What each event of a game looks and sounds like at the table, beside the tiles themselves: words, flying points,
// sounds, vibrations, fireworks. GameEventController says when, TableEffects how.
#pragma once

#include <string>

namespace Tavrinomek::Common {

class ITableEffects {
public:
    // The hand weight of a player who has laid their last tile: the domino mark is shown in place of a number.
    static constexpr int DominoHandWeight = -1;

    virtual ~ITableEffects() = default;

    // A turn begins.
    virtual void ScheduleStartTurnReminder(float delay) = 0;  // "your turn", in place of one that still waits
    virtual void StopStartTurnReminder() = 0;
    virtual void NotifyOpponentPlayerMustPickDiceFromBoneyard() = 0;
    virtual void NotifyMainPlayerMustPickDiceFromBoneyard() = 0;

    // A player moves.
    virtual void NotifyOpponentPlayerPassed() = 0;
    virtual void NotifyMainPlayerPassed() = 0;
    virtual void DoPlayPickDiceFeedback() = 0;  // sound and vibration
    virtual void DoDropDiceFeedback() = 0;
    virtual void NotifySpinnerPlaced() = 0;

    // The move scores.
    virtual void PlayBoardScoreAnimation() = 0;
    virtual void PlayOnScoreSfx() = 0;
    virtual void NotifyOpponentPlayerScore(int score) = 0;
    virtual void NotifyMainPlayerScore(int score) = 0;
    virtual void ShowMainPlayerDeltaScore(int score) = 0;  // points on their way to the player's score
    virtual void ShowOppponentPlayerDeltaScore(int score) = 0;

    // A round begins, and ends.
    virtual void NotifyRoundStarted(const std::string& message) = 0;
    virtual void NotifyRoundMissed(const std::string& result) = 0;  // by a player who was away
    virtual void ShowEndRoundReason(const std::string& reason) = 0;
    virtual void PlayRoundBlockedSfx() = 0;
    virtual void ShowMainPlayerHandWeight(int weight) = 0;
    virtual void ShowOpponentPlayerHandWeight(int weight) = 0;
    virtual void PlayRoundWinVfx() = 0;
};

}  // namespace Tavrinomek::Common
