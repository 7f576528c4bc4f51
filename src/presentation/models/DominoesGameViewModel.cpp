#include "presentation/models/DominoesGameViewModel.h"

#include "core/Collections.h"

namespace Tavrinomek::Common {

DominoesGameViewModel DominoesGameViewModelMapper::Map(const DominoesGame& dominoesGame, GameMode gameMode) {
    DominoesGameViewModel game;
    game.Id = dominoesGame.Id;
    game.Name = dominoesGame.Name;
    game.ShortName = dominoesGame.ShortName;
    game.Description = dominoesGame.Description;
    game.Cost = dominoesGame.Cost;
    game.GameMode = gameMode;
    return game;
}

std::vector<DominoesGameViewModel> DominoesGameViewModelMapper::Map(const std::vector<DominoesGame>& dominoesGames) {
    return MapTo(dominoesGames, [](const DominoesGame& game) { return Map(game); });
}

}  // namespace Tavrinomek::Common
