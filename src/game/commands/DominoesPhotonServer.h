// Sets up the room server of the running game with all that rides on it.
#pragma once

namespace Tavrinomek::Common {

class PhotonGameServer;

struct DominoesPhotonServer {
    static void Create();
    static void RegisterServices(PhotonGameServer& server);
};

}  // namespace Tavrinomek::Common
