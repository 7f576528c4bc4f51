#include "game/commands/DominoesPhotonServer.h"

#include "game/commands/DominoesGameService.h"
#include "game/rooms/ChatService.h"

namespace Tavrinomek::Common {

void DominoesPhotonServer::Create() {
    auto& server = PhotonGameServer::Instance();
    server.RegisterService<DominoesGameService>();
    server.RegisterService<ChatService>();
}

}  // namespace Tavrinomek::Common
