#include "game/rules/GameId.h"

namespace Tavrinomek::Common {

GameId GameIdConverter::ToGameId(DominoesGameId game) {
    const bool isKnown = game >= DominoesGameId::AllFives && game <= DominoesGameId::Block;
    return isKnown ? GameId(game) : GameId::None;
}

DominoesGameId GameIdConverter::ToDominoesGameId(GameId game) { return DominoesGameId(ToGameId(DominoesGameId(game))); }

}  // namespace Tavrinomek::Common
