// The room that this player is in, as the whole game sees it: online with others, or offline against a bot. It carries
// the messages of the services that ride on the room, and lets a game go on when the connection is lost.
#pragma once

#include <typeindex>

#include "base/flow/DataSource.h"
#include "game/rooms/PhotonApi.h"
#include "game/rooms/PhotonRoomData.h"
#include "game/rooms/PhotonServerEventsPublisher.h"

namespace Tavrinomek::Common {

class PhotonGameServer final : public std::enable_shared_from_this<PhotonGameServer> {
public:
    static constexpr const char* ServerVersion = "tk-photon-server-v1.0";

    static PhotonGameServer& Instance();

    PhotonGameServer();
    explicit PhotonGameServer(std::shared_ptr<RoomClient> client);

    // Services are made here, and hear of everything in the order in which they were registered.
    template <class Service>
    void RegisterService() {
        if (CanRegister(typeid(Service))) Register(typeid(Service), std::make_shared<Service>());
    }
    template <class Service>
    bool IsServiceRegistered() const {
        return _services.contains(typeid(Service));
    }
    template <class Service>
    std::shared_ptr<Service> GetService() const {
        return std::static_pointer_cast<Service>(FindService(typeid(Service)));
    }

    // Only between these two the server follows the realtime client and has a room.
    void StartServer();
    void StopServer();
    bool IsStarted() const { return bool(_photonServiceDisposables); }

    // The room that was found or made, or the unreachable one. A later request, leaving or stopping ends the search.
    Task<PhotonRoom> CreateRoom(CreateOrJoinRoomForm form);
    void LeaveCurrentRoom();
    void SwitchRoomOffline();  // everybody keeps their seat, but from now on only this device plays

    void AddBotPlayer(const AddBotPlayerForm& form);                                      // to an offline room
    void ReplacePlayersWithBots(const std::map<std::string, AddBotPlayerForm>& players);  // by the id of the player
    void SetRoomClosed(bool closed);  // lets nobody in any more, or everybody again
    void GiveSeatAway();              // that is kept for somebody who was cut off
    void SetRoomPrivate(bool privateRoom);

    void SetPlayerData(const std::string& playerName, const RoomProperties& properties);
    void SetPlayerData(const RoomProperties& properties);
    void SetPlayerName(const std::string& playerName);

    bool IsMaster() const { return _photonApi->IsMasterClient(); }
    std::string GetClientId() const { return _localPlayerData.Id; }
    std::string CreateNetworkEntityId() const { return PhotonApi::CreateNetworkEntityId(); }
    std::string CreateRoomId() const { return _photonApi->CreateRoomId(); }  // leads there also from other machines
    std::string FindWayHere() const { return _photonApi->FindWayHere(); }    // as it is now
    std::optional<std::string> FindMissingServer() const { return _photonApi->FindMissingServer(); }
    bool IsLinkCut() const { return _photonApi->IsLinkCut(); }
    PhotonPlayer GetLocalPlayer() const { return _localPlayerData; }
    PhotonRoom GetRoom() const { return _roomData.TakeSnapshot(IsMaster()); }
    std::vector<PhotonPlayer> GetCurrentPlayers() const { return _roomData.Players; }
    std::optional<RoomProperty> GetRoomProperty(const std::string& key) const;
    bool IsRoomUnreachable() const { return _roomData.IsUnreachable; }
    bool IsRoomOnline() const { return !_roomData.IsUnreachable && _roomData.IsOnline; }
    bool IsRoomFilled() const { return _roomData.IsFilled(); }  // also when there is none

    // Both begin with the latest value.
    const ISource<PhotonRoom>& GetRoomStateObservable() const { return _roomStatePublisher; }
    const ISource<PhotonPlayer>& GetLocalPlayerStateObservable() const { return _localPlayerStatePublisher; }

    // Sends a message to the same service of all players in the room. This player's own services get it at once, or
    // after the message that they are handling. Cached messages also reach those who join later.
    void PostData(uint8_t requestCode, const std::string& data, bool cache);
    void ClearCache(uint8_t requestCode);
    Task<bool> Delivery() const { return _photonApi->Delivery(); }  // whether the others' room has got everything

private:
    bool CanRegister(std::type_index type) const;
    void Register(std::type_index type, std::shared_ptr<IPhotonService> service);
    const std::shared_ptr<IPhotonService>& FindService(std::type_index type) const;

    CancellationToken BeginRoomRequest();
    void SetupOfflineRoom(const CreateOrJoinRoomForm& form);
    void ClearRoom();
    void UpdateLocalPlayer();
    bool CanChangeRoom(bool isAsRequested, const char* refusal) const;

    void OnRemoteRoomChanged(const std::optional<PhotonRoom>& room);
    void OnReceivePhotonEvent(const RoomEvent& event);
    void NotifyRoomChanged();
    void NotifyPlayerAndRoomChanged();

    void AssertCanPost(uint8_t requestCode) const;

    const std::shared_ptr<PhotonApi> _photonApi;
    std::map<std::type_index, std::shared_ptr<IPhotonService>> _services;
    PhotonServerEventsPublisher _serverEventsPublisher;
    CompositeDisposable _servicesDisposables;

    PhotonRoomData _roomData;
    PhotonPlayer _localPlayerData;
    DataSource<PhotonRoom> _roomStatePublisher;
    DataSource<PhotonPlayer> _localPlayerStatePublisher;

    CancellationSource _roomRequest;  // of the search under way
    std::unique_ptr<CompositeDisposable> _photonServiceDisposables;
};

}  // namespace Tavrinomek::Common
