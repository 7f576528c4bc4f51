// A finished game with its two players, for the screens that follow it.
#pragma once

#include "game/records/DominoesPlayer.h"
#include "game/rules/GameResult.h"

namespace Tavrinomek::Common {

struct GameResultViewModel {
    GameResult Result;
    DominoesPlayer MainPlayer;
    DominoesPlayer OpponentPlayer;
    Common::GameMode GameMode = Common::GameMode::None;

    float WinScoreMultiplier() const { return Result.OnWinScoreMultiplier; }
    int MainPlayerFinalScore() const { return Result.FinalGameScore; }
    bool IsMainPlayerWins() const { return Result.IsWin; }
    int MainPlayerGameScore() const { return Result.GameScore; }
    int TotalRounds() const { return Result.TotalRouns; }
    int RoundsWon() const { return Result.RoundsWon; }
    TimeSpan GameDuration() const { return Result.GameDuration; }
};

}  // namespace Tavrinomek::Common
