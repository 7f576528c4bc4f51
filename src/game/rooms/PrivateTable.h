// The private table that two friends share, as this player's game knows it: how to come back there, and where the
// friend is. It outlives the screens that show it, and an outage that costs the room, so that the two find each other
// again.
//
// Each tells the other in their properties which screen they are on.
#pragma once

#include "base/Task.h"
#include "base/flow/Property.h"
#include "game/records/TableFriend.h"
#include "game/rooms/PhotonServerEventsPublisher.h"

namespace Tavrinomek::Common {

class PrivateTable final : public IPhotonService {
public:
    static constexpr const char* ScreenKey = "screen";

    struct Companion {
        FriendPlace Place = FriendPlace::NeverCome;
        PhotonPlayer Player;  // unknown until somebody has come

        bool operator==(const Companion& other) const {
            return Place == other.Place && Player.Id == other.Player.Id && Player.Nickname == other.Player.Nickname;
        }
    };
    const IProperty<Companion>& Friend() const { return _friend; }

    std::string CreateId();                        // of a new table
    const std::string& Id() const { return _id; }  // of the one to come back to; empty where there is none
    void Forget();                                 // the player has left it for good

    void ShowScreen(TableScreen screen);  // where the player is from now on

    void OnRegister(PhotonGameServer& server) override { _server = &server; }
    void OnServerStart() override {}
    void OnServerShutdown() override {}
    void OnReceiveData(const PhotonMessage&) override {}
    void OnRoomChanged(const PhotonRoom& room) override;
    void OnLocalPlayerChanged(const PhotonPlayer&) override {}

private:
    void FollowFriend(const PhotonRoom& room);
    void Tell(FriendPlace place);
    FriendPlace FindFriend() const;
    Task<> GiveTimeToArrive();

    PhotonGameServer* _server = nullptr;
    std::string _id;
    std::string _ownId;  // of the last table that the player has set up
    TableScreen _screen = TableScreen::Unknown;
    PhotonPlayer _player;  // the friend, as they were last seen
    bool _isPlayerThere = false;
    int _travellers = 0;  // whoever goes to another screen
    BehaviorProperty<Companion> _friend{{}};
};

}  // namespace Tavrinomek::Common
