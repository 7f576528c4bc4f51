#include "platform/rooms/Room.h"

namespace Engine {

namespace {

template <class Players>
auto* Find(Players& players, int number) {
    const auto found =
        std::find_if(players.begin(), players.end(), [&](const auto& player) { return player.Number == number; });
    return found == players.end() ? nullptr : &*found;
}

}  // namespace

const RoomPlayer* Room::FindPlayer(int number) const { return Find(Players, number); }
RoomPlayer* Room::FindPlayer(int number) { return Find(Players, number); }

}  // namespace Engine
