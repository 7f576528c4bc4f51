// The variants of the game on offer, with their names, descriptions and prices.
#pragma once

#include <vector>

#include "game/records/DominoesGame.h"

namespace Tavrinomek::Common {

class IDominoesGamesRepository {
public:
    virtual ~IDominoesGamesRepository() = default;

    virtual std::vector<DominoesGame> GetDominoesGames() const = 0;  // all when the configuration names none
};

class DominoesGamesRepository final : public IDominoesGamesRepository {
public:
    std::vector<DominoesGame> GetDominoesGames() const override;
};

}  // namespace Tavrinomek::Common
