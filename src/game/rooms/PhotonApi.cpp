#include "game/rooms/PhotonApi.h"

#include <limits>

#include "app/device/DerivedSecret.h"
#include "base/Random.h"
#include "base/UniqueId.h"
#include "platform/device/Device.h"
#include "platform/device/Preferences.h"

namespace Tavrinomek::Common {

std::string PhotonPrefsManager::InstanceId() {
    return Preferences::Instance().GetOrMakeText(PhotonInstnaceIdKey, [] {
        using Number = std::numeric_limits<int>;
        const int number = Random::Instance().Range(Number::min(), Number::max());
        return NewUniqueId() + "|" + std::to_string(number);
    });
}

std::string PhotonPrefsManager::InstanceSecret() {
    return Preferences::Instance().GetOrMakeText(InstanceSecretKey, NewUniqueId);
}

PhotonApi::PhotonApi(std::shared_ptr<RoomClient> client, std::string serverVersion)
    : _client(std::move(client)),
      _serverVersion(std::move(serverVersion)),
      _clientId(PhotonPrefsManager::InstanceId()),
      _clientSecret(PhotonPrefsManager::InstanceSecret()) {
    _client->AddListener(*this);
}

PhotonApi::~PhotonApi() { _client->RemoveListener(*this); }

std::string PhotonApi::CreateNetworkEntityId() {
    const int number = Random::Instance().Range(0, std::numeric_limits<int>::max());
    return NewUniqueId() + "-" + std::to_string(number);
}

// The server on this machine, as others in the network see it. There is none without a network.
std::optional<ServerAddress> PhotonApi::FindServerForFriends() const {
    auto server = _client->Server();
    if (server.Host == ServerAddress().Host) server.Host = Device::Instance().NetworkAddress();
    return server.Host.empty() ? std::nullopt : std::optional(server);
}

std::string PhotonApi::CreateRoomId() const {
    return CreateNetworkEntityId() + '@' + FindServerForFriends().value_or(_client->Server()).ToString();
}

std::string PhotonApi::FindWayHere() const {
    const auto* room = _client->CurrentRoom();
    const bool isElsewhere = _askedServer != _client->Server();
    const auto server = isElsewhere ? std::optional(_askedServer) : FindServerForFriends();
    if (!room || !server) return "";
    const std::string way = '@' + server->ToString();
    return room->Name.ends_with(way) ? room->Name : room->Name + way;
}

std::optional<std::string> PhotonApi::FindMissingServer() const {
    const bool isChosen = _askedServer != ServerAddress();
    const bool isMissing = _answer == RoomAnswer::NoServer || _answer == RoomAnswer::TimedOut;
    return isChosen && isMissing ? std::optional(_askedServer.ToString()) : std::nullopt;
}

std::optional<ServerAddress> PhotonApi::FindOtherServer(const std::string& roomId) const {
    const size_t at = roomId.rfind('@');
    if (at == std::string::npos) return std::nullopt;
    const auto server = ServerAddress::Parse(roomId.substr(at + 1));
    const bool isUsualOne = server == _client->Server() || server == FindServerForFriends();
    return isUsualOne ? std::nullopt : server;
}

// A link can name any server. What one on another machine learns of this player is of no use anywhere else, so that
// nobody can take their seat there.
RoomLogin PhotonApi::MakeLogin(const std::optional<ServerAddress>& elsewhere) const {
    const std::string version = std::string(PhotonApiVersion) + "|" + _serverVersion;
    const auto server = elsewhere.value_or(_client->Server());
    const bool isThisMachine = server.Host == ServerAddress().Host;
    if (isThisMachine) return {version, _clientId, _clientSecret, elsewhere};
    const std::string address = (elsewhere ? _seat.FirstAddress : server).ToString();
    return {version, DeriveSecret(_clientSecret, "id at " + address), DeriveSecret(_clientSecret, "key at " + address),
            elsewhere};
}

// Where somebody else has a player's id, they take another one, the same every time.
Task<RoomAnswer> PhotonApi::LogIn(RoomLogin login) {
    const auto answer = co_await _client->Connect(login);
    if (answer != RoomAnswer::LoginRefused) co_return answer;
    login.UserId = DeriveSecret(_clientSecret, "in place of " + login.UserId);
    co_return co_await _client->Connect(login);
}

Task<bool> PhotonApi::Connect(bool online, std::optional<ServerAddress> elsewhere, bool isPatient) {
    if (!online) {
        if (!_client->IsConnectedAndReady()) _client->GoOffline();
        co_return true;
    }
    _askedServer = elsewhere.value_or(_client->Server());
    _answer = RoomAnswer::NoServer;  // until it answers
    auto login = MakeLogin(elsewhere);
    login.IsPatient = isPatient;
    _answer = co_await LogIn(std::move(login));
    if (_answer == RoomAnswer::NoServer || _answer == RoomAnswer::TimedOut)
        throw std::runtime_error("Connection unavailable");
    co_return _answer == RoomAnswer::Done;
}

// A search goes on after an outage. Whoever is on the way to a friend is told of it, and tries again.
Task<bool> PhotonApi::Connect(const CreateOrJoinRoomForm& form) {
    const bool isSearch = form.RoomId.empty();
    const auto elsewhere = FindOtherServer(form.RoomId);
    const std::string name = NameOfRoom(form.RoomId);
    if (elsewhere && name != _seat.RoomName) _seat = {name, *elsewhere};
    return Connect(form.Online, elsewhere, isSearch);
}

void PhotonApi::Disconnect() {
    const bool isOwnWish = _client->CurrentRoom() && !_client->IsLinkCut();
    if (isOwnWish) _seat = {};
    _client->Disconnect();
}

PhotonApi::RoomTask PhotonApi::JoinRoom(CreateOrJoinRoomForm form, CancellationToken token) {
    if (!form.Online) co_return std::nullopt;
    const bool isConnected = co_await Connect(form);
    token.ThrowIfCancelled();
    if (!isConnected) co_return std::nullopt;
    _askedRoomId = form.RoomId;
    _answer = co_await (form.RoomId.empty() ? _client->JoinRandomRoom(form.Properties, form.MaxPlayers)
                                            : _client->JoinRoom(NameOfRoom(form.RoomId)));
    token.ThrowIfCancelled();
    if (_answer != RoomAnswer::Done) co_return std::nullopt;
    co_return StayIfAsAsked(form);
}

PhotonApi::RoomTask PhotonApi::CreateRoom(CreateOrJoinRoomForm form, CancellationToken token) {
    const bool isConnected = co_await Connect(form);
    token.ThrowIfCancelled();
    if (!isConnected) co_return std::nullopt;
    _askedRoomId = form.RoomId;
    _answer = co_await _client->CreateRoom({.Name = form.RoomId.empty() ? NewUniqueId() : NameOfRoom(form.RoomId),
                                            .Capacity = form.MaxPlayers,
                                            .IsVisible = !form.PrivateRoom,
                                            .Properties = form.Properties});
    token.ThrowIfCancelled();
    if (_answer != RoomAnswer::Done) co_return std::nullopt;
    co_return StayIfAsAsked(form);
}

PhotonApi::RoomTask PhotonApi::CreateOrJoinRoom(CreateOrJoinRoomForm form, CancellationToken token) {
    auto room = co_await JoinRoom(form, token);
    token.ThrowIfCancelled();
    const bool isLinkLost = form.Online && _client->State() == RoomClientState::Disconnected;
    if (isLinkLost) room = co_await JoinRoom(form, token);  // else two would wait, each in a room of their own
    token.ThrowIfCancelled();
    const bool isTaken = _answer == RoomAnswer::RoomFull || _answer == RoomAnswer::RoomClosed;
    if (!room && !isTaken) room = co_await CreateRoom(form, token);
    co_return room;
}

// With more seats than the game has, somebody could play along unseen.
std::optional<PhotonRoom> PhotonApi::StayIfAsAsked(const CreateOrJoinRoomForm& form) const {
    const auto room = GetCurrentRoom();
    if (!room || room->MaxPlayers == form.MaxPlayers) return room;
    _client->LeaveRoom();
    return std::nullopt;
}

std::optional<PhotonRoom> PhotonApi::GetCurrentRoom() const {
    const auto* room = _client->CurrentRoom();
    if (!room) return std::nullopt;
    return PhotonRoom{.Id = _askedRoomId.empty() ? room->Name : _askedRoomId,
                      .IsUnreachable = false,
                      .IsMaster = _client->IsMaster(),
                      .IsPublic = room->IsVisible,
                      .IsOpen = room->IsOpen,
                      .IsOnline = !_client->IsOffline(),
                      .MaxPlayers = room->Capacity,
                      .Properties = room->Properties,
                      .Players = GetRoomPlayers()};
}

std::vector<PhotonPlayer> PhotonApi::GetRoomPlayers() const {
    std::vector<PhotonPlayer> players;
    if (const auto* room = _client->CurrentRoom())
        for (const auto& player : room->Players) players.push_back(MapPlayer(player));
    return players;
}

PhotonPlayer PhotonApi::MapPlayer(const RoomPlayer& player) const {
    const auto* room = _client->CurrentRoom();
    const auto* me = _client->Me();
    return {.Id = player.UserId,
            .IsMe = me && me->Number == player.Number,
            .IsMaster = room && room->Players.front().Number == player.Number,
            .IsOnline = true,
            .IsAway = player.IsAway,
            .Nickname = player.Nickname,
            .Properties = player.Properties};
}

ServiceConnection PhotonApi::GetConnection() const {
    const bool isOffline = _client->IsOffline();
    return {.IsConnected = isOffline || _client->State() != RoomClientState::Disconnected,
            .IsConnectedToMaster = isOffline || _client->IsConnectedAndReady(),
            .DisconnectCause = _disconnectCause};
}

Flow<ServiceConnection> PhotonApi::GetConnectionObservable() const {
    return _onConnection.StartWith(this, &PhotonApi::GetConnection);
}
Flow<std::optional<PhotonRoom>> PhotonApi::GetRoomObservable() const {
    return _onRoom.StartWith(this, &PhotonApi::GetCurrentRoom);
}

void PhotonApi::RaiseEvent(uint8_t code, std::string content, bool cache) {
    _client->RaiseEvent(code, std::move(content), cache);
}

void PhotonApi::OnConnected() { _onConnection.Accept(GetConnection()); }
void PhotonApi::OnReady() { _onConnection.Accept(GetConnection()); }
void PhotonApi::OnDisconnected(RoomAnswer cause) {
    _disconnectCause = cause;
    _onConnection.Accept(GetConnection());
}

void PhotonApi::OnLinkChanged() { _onRoom.Accept(GetCurrentRoom()); }
void PhotonApi::OnJoinedRoom() { _onRoom.Accept(GetCurrentRoom()); }
void PhotonApi::OnLeftRoom() { _onRoom.Accept(GetCurrentRoom()); }
void PhotonApi::OnRoomChanged() { _onRoom.Accept(GetCurrentRoom()); }
void PhotonApi::OnPlayerEntered(const RoomPlayer& player) {
    _onRoom.Accept(GetCurrentRoom());
    _onPlayerEnter.Accept(MapPlayer(player));
    _onRoomPlayers.Accept(GetRoomPlayers());
}
void PhotonApi::OnPlayerLeft(const RoomPlayer& player) {
    _onRoom.Accept(GetCurrentRoom());
    _onPlayerLeft.Accept(MapPlayer(player));
    _onRoomPlayers.Accept(GetRoomPlayers());
}
void PhotonApi::OnPlayerChanged(const RoomPlayer&) {
    _onRoom.Accept(GetCurrentRoom());
    _onRoomPlayers.Accept(GetRoomPlayers());
}
void PhotonApi::OnEvent(const RoomEvent& event) { _onReceiveData.Accept(event); }

}  // namespace Tavrinomek::Common
