// The game's end of the realtime client, and the only code that talks to it. Requests for a room become tasks, its
// news become sources, its rooms and players those of the game.
#pragma once

#include <optional>

#include "core/flow/DataSource.h"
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
    bool IsConnectedToMaster = false;                               // and logged in
    Engine::RoomAnswer DisconnectCause = Engine::RoomAnswer::Done;  // of the last disconnection
};

class PhotonApi final : public std::enable_shared_from_this<PhotonApi>, private Engine::RoomListener {
public:
    static constexpr const char* PhotonApiVersion = "1.0";

    // Players whose games name different server versions never meet.
    PhotonApi(std::shared_ptr<Engine::RoomClient> client, std::string serverVersion);
    ~PhotonApi();

    const std::string& ClientId() const { return _clientId; }
    bool IsMasterClient() const { return _client->IsMaster(); }
    static std::string CreateNetworkEntityId();

    // These two begin with how things are now.
    Core::Flow<ServiceConnection> GetConnectionObservable() const;
    Core::Flow<std::optional<PhotonRoom>> GetRoomObservable() const;
    const Core::ISource<Engine::RoomEvent>& GetOnReceiveDataEventObservable() const { return _onReceiveData; }
    const Core::ISource<PhotonPlayer>& GetOnPlayerEnterEventObservable() const { return _onPlayerEnter; }
    const Core::ISource<PhotonPlayer>& GetOnPlayerLeftEventObservable() const { return _onPlayerLeft; }
    const Core::ISource<std::vector<PhotonPlayer>>& GetOnRoomPlayersObservable() const { return _onRoomPlayers; }

    // Whether the client is connected afterwards. Throws when nobody answers.
    Engine::Task<bool> Connect(bool online);

    // The room that this client is in afterwards, or none when it was refused. A request whose token is cancelled goes
    // no further and ends with OperationCancelled.
    using RoomTask = Engine::Task<std::optional<PhotonRoom>>;
    RoomTask JoinRoom(CreateOrJoinRoomForm form, Engine::CancellationToken token = {});
    RoomTask CreateRoom(CreateOrJoinRoomForm form, Engine::CancellationToken token = {});
    RoomTask CreateOrJoinRoom(CreateOrJoinRoomForm form, Engine::CancellationToken token = {});

    std::optional<PhotonRoom> GetCurrentRoom() const;
    std::vector<PhotonPlayer> GetRoomPlayers() const;
    void LeaveCurrentRoom() { _client->LeaveRoom(); }
    void Disconnect() { _client->Disconnect(); }

    // Outside a room these do nothing.
    void RaiseEvent(uint8_t code, std::string content, bool cache);
    void ClearEvents(uint8_t code) { _client->ClearCachedEvents(code); }
    void SetRoomVisible(bool isVisible) { _client->SetRoomVisible(isVisible); }
    void SetRoomOpen(bool isOpen) { _client->SetRoomOpen(isOpen); }

    void SetPlayerNickname(const std::string& nickname) { _client->SetNickname(nickname); }
    void SetPlayerProperties(const Engine::RoomProperties& properties) { _client->SetPlayerProperties(properties); }

private:
    void OnConnected() override;
    void OnReady() override;
    void OnDisconnected(Engine::RoomAnswer cause) override;
    void OnJoinedRoom() override;
    void OnLeftRoom() override;
    void OnRoomChanged() override;
    void OnPlayerEntered(const Engine::RoomPlayer& player) override;
    void OnPlayerLeft(const Engine::RoomPlayer& player) override;
    void OnPlayerChanged(const Engine::RoomPlayer& player) override;
    void OnEvent(const Engine::RoomEvent& event) override;

    ServiceConnection GetConnection() const;
    PhotonPlayer MapPlayer(const Engine::RoomPlayer& player) const;

    const std::shared_ptr<Engine::RoomClient> _client;
    const std::string _serverVersion;
    const std::string _clientId;
    const std::string _clientSecret;
    Engine::RoomAnswer _disconnectCause = Engine::RoomAnswer::Done;

    Core::EventsSource<ServiceConnection> _onConnection;
    Core::EventsSource<std::optional<PhotonRoom>> _onRoom;
    Core::EventsSource<Engine::RoomEvent> _onReceiveData;
    Core::EventsSource<PhotonPlayer> _onPlayerEnter;
    Core::EventsSource<PhotonPlayer> _onPlayerLeft;
    Core::EventsSource<std::vector<PhotonPlayer>> _onRoomPlayers;
};

}  // namespace Tavrinomek::Common
