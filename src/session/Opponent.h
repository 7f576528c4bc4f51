// The player on the other side of the table.
#pragma once

#include <vector>

#include "base/flow/Source.h"
#include "game/records/DominoesPlayer.h"

namespace Tavrinomek::Common {

// The first player of the room who isn't this one, whenever there is one.
inline Flow<DominoesPlayer> OpponentOf(const ISource<std::vector<DominoesPlayer>>& players) {
    const auto isOpponent = [](const DominoesPlayer& player) { return !player.IsMe; };
    return players.Filter([isOpponent](const auto& room) { return std::ranges::any_of(room, isOpponent); })
        .Map([isOpponent](const auto& room) { return *std::ranges::find_if(room, isOpponent); });
}

}  // namespace Tavrinomek::Common
