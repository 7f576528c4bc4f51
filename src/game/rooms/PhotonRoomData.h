// The room server's own picture of the current room. It follows what the realtime client reports and outlives the
// connection, so that a game can go on without one.
#pragma once

#include <optional>

#include "game/rooms/PhotonRoom.h"

namespace Tavrinomek::Common {

struct PhotonRoomData : PhotonRoom {
    PhotonRoom TakeSnapshot(bool isMaster) const;

    // No room any more.
    void Clear();
    void SetupOfflineRoom(const std::string& id, int maxPlayers, const RoomProperties& properties);

    // Without a room the client has lost this one: it stays as it is, but nobody else is there.
    void ApplyRemoteData(const std::optional<PhotonRoom>& remote);

    // Players keep their places. Who has left disappears from an open room; from a closed one, where a game may be
    // running, they are merely offline.
    void ApplyRemotePlayers(const std::vector<PhotonPlayer>& remote);
};

}  // namespace Tavrinomek::Common
