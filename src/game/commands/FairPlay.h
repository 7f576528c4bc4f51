// What another player may do to the game on this device. They may run a game that was changed to let them win.
#pragma once

#include "game/commands/GameCommand.h"
#include "game/rooms/PhotonRoom.h"
#include "game/rules/GameState.h"

namespace Tavrinomek::Common {

// Whether the command that came with the message counts for this player, who is `me`, in this room and at this point of
// the game.
bool IsFair(const AnyGameCommand& command, const PhotonMessage& message, const std::string& me, const PhotonRoom& room,
            const GameState& game);

// Whether it belongs to a game without this player. Whoever takes the seat of a friend who has left hears it all.
bool IsOfOthers(const AnyGameCommand& command, const std::string& me, const GameState& game);

}  // namespace Tavrinomek::Common
