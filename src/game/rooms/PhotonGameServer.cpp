#include "game/rooms/PhotonGameServer.h"

#include <boost/core/demangle.hpp>

#include "base/Singletons.h"
#include "core/Log.h"
#include "game/rooms/MessageText.h"

namespace Tavrinomek::Common {

namespace {

void Assert(bool condition, const char* name) {
    if (!condition) throw std::logic_error(name);
}

std::shared_ptr<RoomClient> SharedRoomClient() {
    RoomClient::Instance();
    return Singletons::Find<RoomClient>();
}

// The realtime service keeps the other codes for itself.
bool IsRequestCode(uint8_t code) { return 0 < code && code < 200; }

}  // namespace

PhotonGameServer& PhotonGameServer::Instance() { return Singletons::Get<PhotonGameServer>(); }

PhotonGameServer::PhotonGameServer() : PhotonGameServer(SharedRoomClient()) {}

PhotonGameServer::PhotonGameServer(std::shared_ptr<RoomClient> client)
    : _photonApi(std::make_shared<PhotonApi>(std::move(client), ServerVersion)),
      _localPlayerData{.Id = _photonApi->ClientId(), .IsMe = true, .IsMaster = true, .IsOnline = true},
      _roomStatePublisher(GetRoom()),
      _localPlayerStatePublisher(GetLocalPlayer()) {}

// Services.

bool PhotonGameServer::CanRegister(std::type_index type) const {
    if (_services.contains(type)) Log::Warning("service already registered " + boost::core::demangle(type.name()));
    return !_services.contains(type);
}

void PhotonGameServer::Register(std::type_index type, std::shared_ptr<IPhotonService> service) {
    _services[type] = service;
    _servicesDisposables.Add(_serverEventsPublisher.Subscribe(*service));
    service->OnRegister(*this);
    if (IsStarted()) service->OnServerStart();
}

const std::shared_ptr<IPhotonService>& PhotonGameServer::FindService(std::type_index type) const {
    const auto found = _services.find(type);
    if (found == _services.end())
        throw std::logic_error("Service [" + boost::core::demangle(type.name()) + "] is not registered");
    return found->second;
}

// Start and stop.

void PhotonGameServer::StartServer() {
    if (IsStarted()) return;
    auto disposables = std::make_unique<CompositeDisposable>();
    disposables->Add(
        _photonApi->GetRoomObservable().Subscribe(Bind(this, &PhotonGameServer::OnRemoteRoomChanged)),
        _photonApi->GetOnReceiveDataEventObservable().Subscribe(Bind(this, &PhotonGameServer::OnReceivePhotonEvent)));
    _photonServiceDisposables = std::move(disposables);
    _serverEventsPublisher.NotifyServerStart();
}

void PhotonGameServer::StopServer() {
    if (!IsStarted()) return;
    _photonServiceDisposables.reset();
    _roomRequest.Cancel();
    _photonApi->Disconnect();
    ClearRoom();
    NotifyPlayerAndRoomChanged();
    _serverEventsPublisher.NotifyServerShutdown();
}

// Rooms.

Task<PhotonRoom> PhotonGameServer::CreateRoom(CreateOrJoinRoomForm form) {
    Assert(IsStarted(), "AssertServerStarted");
    Assert(IsRoomUnreachable(), "AssertCurrentRoomIsUnreachable");
    ClearRoom();
    const auto token = BeginRoomRequest();
    try {
        if (form.Online) {
            const auto room = co_await _photonApi->CreateOrJoinRoom(form, token);
            token.ThrowIfCancelled();
            if (room) _roomData.ApplyRemoteData(room);
            if (room) UpdateLocalPlayer();
        } else {
            SetupOfflineRoom(form);
        }
    } catch (const std::exception& failure) {
        // What has overtaken this request has also decided about the room.
        if (token.IsCancelled()) {
            Log::PublicInfo("!create room canceled");
            co_return PhotonRoom();
        }
        Log::Warning(failure);
        _photonApi->Disconnect();
        ClearRoom();
    }
    if (IsRoomUnreachable() && form.PrivateRoom) _roomData.Refusal = _photonApi->LastAnswer();
    NotifyPlayerAndRoomChanged();
    co_return GetRoom();
}

CancellationToken PhotonGameServer::BeginRoomRequest() {
    _roomRequest.Cancel();
    _roomRequest = {};
    return _roomRequest.Token();
}

void PhotonGameServer::SetupOfflineRoom(const CreateOrJoinRoomForm& form) {
    _photonApi->Disconnect();
    _roomData.SetupOfflineRoom(form.RoomId.empty() ? CreateNetworkEntityId() : form.RoomId, form.MaxPlayers,
                               form.Properties);
    _roomData.Players.push_back(_localPlayerData);
}

void PhotonGameServer::ClearRoom() {
    _roomData.Clear();
    _localPlayerData.Id = _photonApi->ClientId();
    _localPlayerData.IsMaster = true;
}

void PhotonGameServer::UpdateLocalPlayer() {
    const auto me = std::ranges::find(_roomData.Players, true, &PhotonPlayer::IsMe);
    if (me != _roomData.Players.end()) _localPlayerData.Id = me->Id;
    _localPlayerData.IsMaster = IsMaster();
}

void PhotonGameServer::LeaveCurrentRoom() {
    Assert(IsStarted(), "AssertServerStarted");
    _roomRequest.Cancel();
    _photonApi->LeaveCurrentRoom();
    ClearRoom();
    NotifyPlayerAndRoomChanged();
}

void PhotonGameServer::SwitchRoomOffline() {
    if (!IsRoomOnline()) return;
    _photonApi->Disconnect();
    _localPlayerData.IsMaster = true;
    _roomData.IsOnline = false;
    NotifyPlayerAndRoomChanged();
}

void PhotonGameServer::AddBotPlayer(const AddBotPlayerForm& form) {
    Assert(!IsRoomUnreachable(), "AssertCurrentRoomIsNotUnreachable");
    Assert(!IsRoomOnline(), "AssertCurrentRoomIsOffline");
    if (IsRoomFilled()) return;
    _roomData.Players.push_back(
        PhotonPlayer::Bot(form.Id.empty() ? CreateNetworkEntityId() : form.Id, form.Name, form.Properties));
    NotifyRoomChanged();
}

void PhotonGameServer::ReplacePlayersWithBots(const std::map<std::string, AddBotPlayerForm>& players) {
    if (players.empty()) return Log::Warning("ReplacePlayersWithBots Count = 0!");
    Assert(!IsRoomUnreachable(), "AssertCurrentRoomIsNotUnreachable");
    SwitchRoomOffline();
    for (auto& player : _roomData.Players) {
        const auto bot = players.find(player.Id);
        if (bot != players.end()) player = PhotonPlayer::Bot(player.Id, bot->second.Name, bot->second.Properties);
    }
    NotifyRoomChanged();
}

void PhotonGameServer::SetRoomClosed(bool closed) {
    const bool isAsRequested = _roomData.IsOpen != closed;
    if (!CanChangeRoom(isAsRequested, "room close state is already as requested or not master client")) return;
    _photonApi->SetRoomOpen(!closed);
    _photonApi->SetRoomVisible(!closed);
    _roomData.IsOpen = _roomData.IsPublic = !closed;
    NotifyRoomChanged();
}

void PhotonGameServer::GiveSeatAway() {
    if (IsRoomOnline() && !IsRoomFilled()) _photonApi->SetRoomOpen(true);
}

void PhotonGameServer::SetRoomPrivate(bool privateRoom) {
    const bool isAsRequested = _roomData.IsPublic != privateRoom;
    if (!CanChangeRoom(isAsRequested, "room private state is already as requested or not master client")) return;
    _photonApi->SetRoomVisible(!privateRoom);
    _roomData.IsPublic = !privateRoom;
    NotifyRoomChanged();
}

bool PhotonGameServer::CanChangeRoom(bool isAsRequested, const char* refusal) const {
    if (IsRoomUnreachable()) {
        Log::PublicWarning("current room is unreachable!");
        return false;
    }
    const bool canChange = !isAsRequested && _localPlayerData.IsMaster;
    if (!canChange) Log::Warning(refusal);
    return canChange;
}

std::optional<RoomProperty> PhotonGameServer::GetRoomProperty(const std::string& key) const {
    const auto found = _roomData.Properties.find(key);
    if (found == _roomData.Properties.end()) return std::nullopt;
    return found->second;
}

// The local player.

void PhotonGameServer::SetPlayerData(const std::string& playerName, const RoomProperties& properties) {
    _localPlayerData.Nickname = playerName;
    _localPlayerData.Properties = properties;
    _photonApi->SetPlayerNickname(playerName);
    _photonApi->SetPlayerProperties(properties);
    for (auto& player : _roomData.Players) {
        if (!player.IsMe) continue;
        player.Nickname = playerName;
        player.Properties = properties;
    }
    NotifyPlayerAndRoomChanged();
}

void PhotonGameServer::SetPlayerData(const RoomProperties& properties) {
    SetPlayerData(_localPlayerData.Nickname, properties);
}

void PhotonGameServer::SetPlayerName(const std::string& playerName) {
    SetPlayerData(playerName, _localPlayerData.Properties);
}

// Messages.

void PhotonGameServer::PostData(uint8_t requestCode, const std::string& data, bool cache) {
    AssertCanPost(requestCode);
    const std::string payload = CompressText(data);
    _photonApi->RaiseEvent(requestCode, payload, cache);
    OnReceivePhotonEvent({requestCode, payload, GetClientId(), IsMaster()});
}

void PhotonGameServer::ClearCache(uint8_t requestCode) {
    AssertCanPost(requestCode);
    _photonApi->ClearEvents(requestCode);
}

void PhotonGameServer::AssertCanPost(uint8_t requestCode) const {
    Assert(IsStarted(), "AssertServerStarted");
    Assert(!IsRoomUnreachable(), "AssertCurrentRoomIsNotUnreachable");
    if (!IsRequestCode(requestCode))
        throw std::invalid_argument("incorrect request code: " + std::to_string(requestCode));
}

void PhotonGameServer::OnReceivePhotonEvent(const RoomEvent& event) {
    if (!IsRequestCode(event.Code)) return;
    _serverEventsPublisher.NotifyReceiveData(
        {event.Code, DecompressText(event.Payload), event.SenderId, event.WasSenderMaster});
}

// News.

void PhotonGameServer::OnRemoteRoomChanged(const std::optional<PhotonRoom>& room) {
    _roomData.ApplyRemoteData(room);
    UpdateLocalPlayer();
    NotifyPlayerAndRoomChanged();
    Log::Message("PhotonGameServer: Current Room " + _roomData.Id);
    Log::Message("PhotonGameServer: Current Players " + std::to_string(_roomData.CurrentPlayers()));
}

void PhotonGameServer::NotifyRoomChanged() {
    _serverEventsPublisher.NotifyRoomChanged(GetRoom());
    _roomStatePublisher.Accept(GetRoom());
}

void PhotonGameServer::NotifyPlayerAndRoomChanged() {
    _serverEventsPublisher.NotifyLocalPlayerChanged(GetLocalPlayer());
    _localPlayerStatePublisher.Accept(GetLocalPlayer());
    NotifyRoomChanged();
}

}  // namespace Tavrinomek::Common
