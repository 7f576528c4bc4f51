// This player's end of the room service: it finds or makes a room and carries events between those who are in it.
//
// No call waits. Answers come as tasks and news through listeners, both from the frame loop, never inside a call. Once
// LeaveRoom or Disconnect has returned there is no current room, and of the old one only OnLeftRoom still comes.
//
// A connection that is lost for up to half a minute is only a pause: the players of the room are shown as away
// meanwhile, and all that was sent arrives in the end, also after LeaveRoom or Disconnect.
#pragma once

#include <memory>
#include <optional>

#include "base/Task.h"
#include "platform/rooms/Room.h"
#include "platform/rooms/ServerAddress.h"

namespace Engine {

enum class RoomClientState { Disconnected, Connecting, Ready, EnteringRoom, InRoom };

struct RoomLogin {
    std::string Version;  // players of different versions never meet
    std::string UserId;
    std::string Key;                              // a secret that proves the user id to be this player's
    std::optional<ServerAddress> Elsewhere = {};  // another server than the usual one
    bool IsPatient = false;                       // an outage doesn't count as time for requests
};

// Hears what happens to the client; override what matters. A call goes to those who listened when it happened and
// still do, and finds the client in the state that it tells of.
class RoomListener {
public:
    virtual void OnConnected() {}  // the server answers; the login is under way
    virtual void OnReady() {}      // logged in
    virtual void OnDisconnected(RoomAnswer) {}
    virtual void OnLinkChanged() {}  // it is cut for the time being, or back

    virtual void OnJoinedRoom() {}
    virtual void OnLeftRoom() {}  // after every stay in a room, however it ended, and before OnDisconnected
    virtual void OnRoomChanged() {}
    virtual void OnPlayerEntered(const RoomPlayer&) {}
    virtual void OnPlayerLeft(const RoomPlayer&) {}
    virtual void OnPlayerChanged(const RoomPlayer&) {}  // also oneself; only others are told to be away or back
    virtual void OnEvent(const RoomEvent&) {}

protected:
    virtual ~RoomListener() = default;
};

class RoomClient {
public:
    static RoomClient& Instance();

    RoomClient();
    ~RoomClient();

    void AddListener(RoomListener& listener);
    void RemoveListener(RoomListener& listener);

    void SetServer(ServerAddress address);  // from the next connection on
    const ServerAddress& Server() const;

    // Every request is answered once, after 10 s at the latest. A new one for a room overtakes an older one, and ends a
    // stay in another room. Whoever makes a room after a vain search for it is led to one made in between.
    Task<RoomAnswer> Connect(const RoomLogin& login);    // done at once while connected there, whatever the login
    Task<RoomAnswer> CreateRoom(const Room& room);       // open, without the players
    Task<RoomAnswer> JoinRoom(const std::string& name);  // answered once all that was missed there has been told

    // The oldest room for so many players that has all of the properties, and that nobody has left again.
    Task<RoomAnswer> JoinRandomRoom(const RoomProperties& expected, uint8_t capacity);
    void LeaveRoom();
    void Disconnect();

    // Disconnects and goes on without a server: one can create a room and is alone in it.
    void GoOffline();

    RoomClientState State() const;
    bool IsOffline() const;
    bool IsLinkCut() const;            // for the time being
    bool IsConnectedAndReady() const;  // never while offline or on the way into a room

    const Room* CurrentRoom() const;  // none outside a room
    const RoomPlayer* Me() const;     // in that room
    bool IsMaster() const;            // also outside a room

    // To all others in the room. Cached events also reach those who join later.
    void RaiseEvent(uint8_t code, std::string payload, bool isCached);
    void ClearCachedEvents(uint8_t code);

    // Whether all that was raised has reached the room. Known once it has, also after leaving, or once this player's
    // place there is lost.
    Task<bool> Delivery() const;

    void SetRoomOpen(bool isOpen);  // these two by the master only
    void SetRoomVisible(bool isVisible);

    // Kept for all rooms to come. Properties that aren't named keep their values.
    void SetNickname(const std::string& nickname);
    void SetPlayerProperties(const RoomProperties& properties);

private:
    class Implementation;
    std::shared_ptr<Implementation> _implementation;
};

}  // namespace Engine
