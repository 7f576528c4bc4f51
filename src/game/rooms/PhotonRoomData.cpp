#include "game/rooms/PhotonRoomData.h"

#include "game/rooms/SerializableProperties.h"

namespace Tavrinomek::Common {

namespace {

const PhotonPlayer* Find(const std::vector<PhotonPlayer>& players, const std::string& id) {
    const auto found = std::ranges::find(players, id, &PhotonPlayer::Id);
    return found == players.end() ? nullptr : &*found;
}

}  // namespace

PhotonPlayer PhotonPlayer::Bot(std::string id, std::string name, RoomProperties properties) {
    return {.Id = std::move(id),
            .IsBot = true,
            .IsOnline = true,
            .Nickname = std::move(name),
            .Properties = std::move(properties)};
}

bool PhotonRoom::IsOfFriends() const {
    return SerializableDominoesRoomProperties::From(Properties).RoomType == "lobby";
}

const PhotonPlayer* PhotonRoom::FindPlayer(const std::string& id) const { return Find(Players, id); }

PhotonRoom PhotonRoomData::TakeSnapshot(bool isMaster) const {
    PhotonRoom room = *this;
    room.IsMaster = isMaster;
    return room;
}

void PhotonRoomData::Clear() {
    Id.clear();
    IsUnreachable = true;
    Refusal = RoomAnswer::Done;
    IsOnline = false;
    MaxPlayers = 0;
    Properties.clear();
    Players.clear();
}

void PhotonRoomData::SetupOfflineRoom(const std::string& id, int maxPlayers, const RoomProperties& properties) {
    Clear();
    Id = id;
    IsUnreachable = false;
    IsPublic = false;
    IsOpen = true;
    MaxPlayers = maxPlayers;
    Properties = properties;
}

void PhotonRoomData::ApplyRemoteData(const std::optional<PhotonRoom>& remote) {
    if (remote) {
        Id = remote->Id;
        IsUnreachable = false;
        IsPublic = remote->IsPublic;
        IsOpen = remote->IsOpen;
        MaxPlayers = remote->MaxPlayers;
        Properties = remote->Properties;
    }
    IsOnline = remote && remote->IsOnline;
    ApplyRemotePlayers(remote ? remote->Players : std::vector<PhotonPlayer>());
}

void PhotonRoomData::ApplyRemotePlayers(const std::vector<PhotonPlayer>& remote) {
    if (IsOpen)
        std::erase_if(Players, [&](const PhotonPlayer& player) {
            return !player.IsMe && !player.IsBot && !Find(remote, player.Id);
        });
    for (auto& player : Players) {
        const auto* reported = Find(remote, player.Id);
        if (reported) player = *reported;
        player.IsOnline = reported || player.IsMe;
        player.IsAway = reported && reported->IsAway;
    }
    for (const auto& player : remote)
        if (!FindPlayer(player.Id)) Players.push_back(player);
}

}  // namespace Tavrinomek::Common
