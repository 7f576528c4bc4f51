#include "domain/menu/StartGameModel.h"

#include "core/Log.h"
#include "domain/analytics/GameFlowFunctions.h"
#include "domain/menu/DominoesGamesModel.h"
#include "repositories/ConfigRepository.h"
#include "repositories/DominoesGamesRepository.h"

namespace Tavrinomek::Common {

StartGameModel::StartGameModel()
    : StartGameModel(std::make_shared<DominoesGamesRepository>(), std::make_shared<ConfigRepository>(),
                     std::make_shared<AnalyticsManager>()) {}

StartGameModel::StartGameModel(std::shared_ptr<IDominoesGamesRepository> games,
                               std::shared_ptr<IConfigRepository> config, std::shared_ptr<IAnalyticsManager> analytics)
    : _games(std::move(games)), _config(std::move(config)), _analytics(std::move(analytics)) {}

void StartGameModel::StartGame(DominoesGameId gameId, GameMode gameMode, bool loadSavedGame) {
    try {
        const auto result = Answer(gameId, gameMode, loadSavedGame);
        RequestStartGameHandlerFunction(_analytics).Execute(gameId);
        _onStartGameResult.Accept(result);
    } catch (const std::exception& failure) {
        Log::Error(failure);
    }
}

StartGameResult StartGameModel::Answer(DominoesGameId gameId, GameMode gameMode, bool loadSavedGame) const {
    const auto game = DominoesGamesModel(_games).GetDominoesGame(gameId);
    if (!game) return StartGameResult::GameNotFound();
    return {.IsSuccess = true,
            .IsWinningScoreMultiplierAvailable = CheckGameScoreMultiplierAvailabilityFunction(_config).Execute(),
            .GameMode = gameMode,
            .Game = game,
            .LoadSavedGame = loadSavedGame};
}

}  // namespace Tavrinomek::Common
