// The game's end of the realtime client, and the only code that talks to it. Requests for a room become tasks, its
// news become sources, its rooms and players those of the game.
#pragma once

#include <optional>

#include "base/flow/DataSource.h"
#include "game/rooms/PhotonRoom.h"
#include "platform/rooms/RoomClient.h"

namespace Tavrinomek::Common {

// Who this installation of the game is to others, and the secret that proves it. Made once, kept in the preferences.
struct PhotonPrefsManager {
    static constexpr const char* PhotonInstnaceIdKey = "photon-instance-id";
    static constexpr const char* InstanceSecretKey = "photon-instance-secret";

    static std::string InstanceId();
    static std::string InstanceSecret();
};

struct ServiceConnection {
    bool IsConnected = false;
    bool IsConnectedToMaster = false;               // and logged in
    RoomAnswer DisconnectCause = RoomAnswer::Done;  // of the last disconnection
};

class PhotonApi final : public std::enable_shared_from_this<PhotonApi>, private RoomListener {
public:
    static constexpr const char* PhotonApiVersion = "1.0";

    // Players whose games name different server versions never meet.
    PhotonApi(std::shared_ptr<RoomClient> client, std::string serverVersion);
    ~PhotonApi();

    // Who this player is, except in a room on another machine.
    const std::string& ClientId() const { return _clientId; }
    bool IsMasterClient() const { return _client->IsMaster(); }
    static std::string CreateNetworkEntityId();

    // These two begin with how things are now.
    Flow<ServiceConnection> GetConnectionObservable() const;
    Flow<std::optional<PhotonRoom>> GetRoomObservable() const;
    const ISource<RoomEvent>& GetOnReceiveDataEventObservable() const { return _onReceiveData; }
    const ISource<PhotonPlayer>& GetOnPlayerEnterEventObservable() const { return _onPlayerEnter; }
    const ISource<PhotonPlayer>& GetOnPlayerLeftEventObservable() const { return _onPlayerLeft; }
    const ISource<std::vector<PhotonPlayer>>& GetOnRoomPlayersObservable() const { return _onRoomPlayers; }

    std::string CreateRoomId() const;  // with the way there for other machines

    // The id by which other machines find the current room, as their addresses are now; empty while they can't.
    std::string FindWayHere() const;

    // How the last request for a room ended.
    RoomAnswer LastAnswer() const { return _answer; }

    // The address of the server that the player has chosen, or that an invitation names, if nobody answers there.
    std::optional<std::string> FindMissingServer() const;

    bool IsLinkCut() const { return _client->IsLinkCut(); }

    // Whether the client is connected afterwards. Throws when nobody answers.
    Task<bool> Connect(bool online, std::optional<ServerAddress> elsewhere = {}, bool isPatient = false);

    // The room that this client is in afterwards, or none when it was refused. A request whose token is cancelled goes
    // no further and ends with OperationCancelled.
    using RoomTask = Task<std::optional<PhotonRoom>>;
    RoomTask JoinRoom(CreateOrJoinRoomForm form, CancellationToken token = {});
    RoomTask CreateRoom(CreateOrJoinRoomForm form, CancellationToken token = {});
    RoomTask CreateOrJoinRoom(CreateOrJoinRoomForm form, CancellationToken token = {});

    std::optional<PhotonRoom> GetCurrentRoom() const;
    std::vector<PhotonPlayer> GetRoomPlayers() const;
    void LeaveCurrentRoom() { _client->LeaveRoom(); }
    void Disconnect();

    // Outside a room these do nothing.
    void RaiseEvent(uint8_t code, std::string content, bool cache);
    void ClearEvents(uint8_t code) { _client->ClearCachedEvents(code); }
    Task<bool> Delivery() const { return _client->Delivery(); }
    void SetRoomVisible(bool isVisible) { _client->SetRoomVisible(isVisible); }
    void SetRoomOpen(bool isOpen) { _client->SetRoomOpen(isOpen); }

    void SetPlayerNickname(const std::string& nickname) { _client->SetNickname(nickname); }
    void SetPlayerProperties(const RoomProperties& properties) { _client->SetPlayerProperties(properties); }

private:
    void OnConnected() override;
    void OnReady() override;
    void OnDisconnected(RoomAnswer cause) override;
    void OnLinkChanged() override;
    void OnJoinedRoom() override;
    void OnLeftRoom() override;
    void OnRoomChanged() override;
    void OnPlayerEntered(const RoomPlayer& player) override;
    void OnPlayerLeft(const RoomPlayer& player) override;
    void OnPlayerChanged(const RoomPlayer& player) override;
    void OnEvent(const RoomEvent& event) override;

    std::optional<PhotonRoom> StayIfAsAsked(const CreateOrJoinRoomForm& form) const;
    Task<bool> Connect(const CreateOrJoinRoomForm& form);
    RoomLogin MakeLogin(const std::optional<ServerAddress>& elsewhere) const;
    Task<RoomAnswer> LogIn(RoomLogin login);
    std::optional<ServerAddress> FindServerForFriends() const;
    std::optional<ServerAddress> FindOtherServer(const std::string& roomId) const;
    ServiceConnection GetConnection() const;
    PhotonPlayer MapPlayer(const RoomPlayer& player) const;

    const std::shared_ptr<RoomClient> _client;
    const std::string _serverVersion;
    const std::string _clientId;
    const std::string _clientSecret;
    RoomAnswer _disconnectCause = RoomAnswer::Done;
    ServerAddress _askedServer;
    std::string _askedRoomId;
    RoomAnswer _answer = RoomAnswer::Done;

    // On another machine, which may get another address. Whoever was cut off then comes back as the same player.
    struct Seat {
        std::string RoomName;
        ServerAddress FirstAddress;
    };
    Seat _seat;

    EventsSource<ServiceConnection> _onConnection;
    EventsSource<std::optional<PhotonRoom>> _onRoom;
    EventsSource<RoomEvent> _onReceiveData;
    EventsSource<PhotonPlayer> _onPlayerEnter;
    EventsSource<PhotonPlayer> _onPlayerLeft;
    EventsSource<std::vector<PhotonPlayer>> _onRoomPlayers;
};

}  // namespace Tavrinomek::Common
