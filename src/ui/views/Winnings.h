// What a player has won flies from where it was won to the balance that they see, which counts up as it arrives. Any
// screen does it in one line, as soon as it is certain that the player gets it:
//
//     FlyToBalance({CurrencyId::Chips, 250}, _prize->Rect());
//
// Nothing has to wait for it, and the scene may close meanwhile. The balance itself comes from the server as ever,
// before or after: BalanceView holds back only what is still in the air. Where no balance of that currency can be seen
// nothing flies, and the next one that the player sees counts up.
#pragma once

#include "game/records/PlayerBalance.h"
#include "platform/scene/UIRect.h"

namespace Tavrinomek::Common {

// The delay, in seconds, is for a prize that is still being shown: the balance waits for it from now on.
void FlyToBalance(const CurrencyAmount& won, const UIRect& from, float delay = 0);

}  // namespace Tavrinomek::Common
