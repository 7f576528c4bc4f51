// The variants of the game that are offered to the player.
#pragma once

#include <memory>
#include <vector>

#include "game/records/DominoesGame.h"

namespace Tavrinomek::Common {

class IDominoesGamesRepository;

class DominoesGamesModel {
public:
    DominoesGamesModel();
    explicit DominoesGamesModel(std::shared_ptr<IDominoesGamesRepository> games) : _games(std::move(games)) {}

    std::vector<DominoesGame> GetDominoesGames() const;
    std::optional<DominoesGame> GetDominoesGame(DominoesGameId gameId) const;  // none for one that isn't offered

private:
    const std::shared_ptr<IDominoesGamesRepository> _games;
};

}  // namespace Tavrinomek::Common
