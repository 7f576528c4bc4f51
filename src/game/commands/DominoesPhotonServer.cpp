#include "game/commands/DominoesPhotonServer.h"

#include "game/commands/DominoesGameService.h"
#include "game/rooms/ChatService.h"
#include "game/rooms/PrivateTable.h"

namespace Tavrinomek::Common {

void DominoesPhotonServer::Create() { RegisterServices(PhotonGameServer::Instance()); }

void DominoesPhotonServer::RegisterServices(PhotonGameServer& server) {
    server.RegisterService<DominoesGameService>();
    server.RegisterService<ChatService>();
    server.RegisterService<PrivateTable>();
}

}  // namespace Tavrinomek::Common
