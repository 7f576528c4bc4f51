// A finished game as the local player sees it: for the result screens and the cloud.
#pragma once

#include "game/rules/GameState.h"

namespace Tavrinomek::Common {

struct GameResult {
    GameId PlayedGame = GameId::None;
    Common::GameMode GameMode = Common::GameMode::None;
    GameState ResultState;
    bool IsWin = false;              // they won the last round
    int GameScore = 0;               // their score after the last round
    int FinalGameScore = 0;          // see MultiplyScore
    float OnWinScoreMultiplier = 1;  // 1 unless they won
    int TotalRouns = 0;
    int RoundsWon = 0;
    TimeSpan GameDuration;
    std::string MatchId;           // the same for both players
    bool IsFinishedAlone = false;  // the computer has played the opponent's last moves
    std::string OpponentFirebasePlayerId;
};

// Cut to a whole number. Multipliers have one decimal, which a float holds only nearly: 170 times 1.3 is 221.
inline int MultiplyScore(int score, float multiplier) {
    return int(int64_t(score) * std::lround(multiplier * 10) / 10);
}

}  // namespace Tavrinomek::Common
