// Players of a test who each have a room server of their own, and the game's server on loopback where they meet.
#pragma once

#include "game/rooms/PhotonGameServer.h"
#include "platform/device/Preferences.h"
#include "tests/server/Players.h"
#include "tests/server/TestServer.h"

namespace Tavrinomek::Common {

// As if every player had an installation of their own.
inline std::shared_ptr<PhotonGameServer> MakeRoomServer(const ServerAddress& address) {
    Preferences::Instance().Delete(PhotonPrefsManager::PhotonInstnaceIdKey);
    Preferences::Instance().Delete(PhotonPrefsManager::InstanceSecretKey);
    const auto client = std::make_shared<RoomClient>();
    client->SetServer(address);
    return std::make_shared<PhotonGameServer>(client);
}

}  // namespace Tavrinomek::Common
