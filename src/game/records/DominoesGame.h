// The variants on the main menu, and what comes of asking to start one.
#pragma once

#include <optional>
#include <string>

#include "game/rules/GameId.h"

namespace Tavrinomek::Common {

struct DominoesGame {
    DominoesGameId Id = DominoesGameId::None;
    std::string Description;
    std::string Name;
    std::string ShortName;
    int Cost = 0;  // of one game
};

enum class StartGameError { None = 0, NotEnoughBalance = 1, NoInternetConnection = 2, GameNotFound = 3 };

struct StartGameResult {
    bool IsSuccess = false;
    bool IsWinningScoreMultiplierAvailable = false;
    Common::GameMode GameMode = Common::GameMode::None;
    StartGameError Error = StartGameError::None;
    std::optional<DominoesGame> Game;
    bool LoadSavedGame = false;

    static StartGameResult GameNotFound() { return {.Error = StartGameError::GameNotFound}; }
};

}  // namespace Tavrinomek::Common
