#include "game/rules/GameId.h"

namespace Tavrinomek::Common {

const char* TextOf(GameId game) {
    switch (game) {
        case GameId::AllFives: return "all-fives";
        case GameId::Draw: return "draw";
        case GameId::Block: return "block";
        default: return "";
    }
}

GameId GameIdConverter::ToGameId(DominoesGameId game) {
    const bool isKnown = game >= DominoesGameId::AllFives && game <= DominoesGameId::Block;
    return isKnown ? GameId(game) : GameId::None;
}

DominoesGameId GameIdConverter::ToDominoesGameId(GameId game) { return DominoesGameId(ToGameId(DominoesGameId(game))); }

}  // namespace Tavrinomek::Common
