/*
 * Takes the id from the variant's description instead of casting it.
 */
#include "game/rules/GameId.h"

#include "game/DominoesVariants.h"

namespace Tavrinomek::Common {

GameId GameIdConverter::ToGameId(DominoesGameId game) { return VariantOf(game).Game; }

}  // namespace Tavrinomek::Common
