// Players of a test who each have a room server of their own, and the game's server on loopback where they meet.
#pragma once

#include "game/rooms/PhotonGameServer.h"
#include "platform/device/DataFolder.h"
#include "platform/device/Preferences.h"
#include "server/Server.h"
#include "server/cloud/CloudFunctions.h"
#include "tests/server/Players.h"

namespace Tavrinomek::Common {

inline std::unique_ptr<Server> StartTestServer() {
    ServerSettings settings;
    settings.Address.Port = 0;
    AddCloudFunctions(settings.Functions, {.Folder = DataFolder::Path() / "server", .Now = {}});
    return Server::Start(std::move(settings));
}

// As if every player had an installation of their own.
inline std::shared_ptr<PhotonGameServer> MakeRoomServer(const ServerAddress& address) {
    Preferences::Instance().Delete(PhotonPrefsManager::PhotonInstnaceIdKey);
    Preferences::Instance().Delete(PhotonPrefsManager::InstanceSecretKey);
    const auto client = std::make_shared<RoomClient>();
    client->SetServer(address);
    return std::make_shared<PhotonGameServer>(client);
}

}  // namespace Tavrinomek::Common
