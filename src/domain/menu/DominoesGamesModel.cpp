#include "domain/menu/DominoesGamesModel.h"

#include "repositories/DominoesGamesRepository.h"

namespace Tavrinomek::Common {

DominoesGamesModel::DominoesGamesModel() : DominoesGamesModel(std::make_shared<DominoesGamesRepository>()) {}

std::vector<DominoesGame> DominoesGamesModel::GetDominoesGames() const { return _games->GetDominoesGames(); }

std::optional<DominoesGame> DominoesGamesModel::GetDominoesGame(DominoesGameId gameId) const {
    for (const auto& game : _games->GetDominoesGames())
        if (game.Id == gameId) return game;
    return std::nullopt;
}

}  // namespace Tavrinomek::Common
