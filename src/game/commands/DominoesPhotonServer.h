// Sets up the room server of the running game with all that rides on it.
#pragma once

namespace Tavrinomek::Common {

struct DominoesPhotonServer {
    static void Create();
};

}  // namespace Tavrinomek::Common
