#include "game/rooms/PrivateTable.h"

#include "base/Words.h"
#include "game/rooms/PhotonGameServer.h"

namespace Tavrinomek::Common {

namespace {

// Two who go to the same screen aren't there in the same moment.
constexpr double SecondsOnTheWay = 2;

constexpr Word<TableScreen> Screens[] = {
    {TableScreen::Lobby, "lobby"}, {TableScreen::Table, "table"}, {TableScreen::Elsewhere, "elsewhere"}};

TableScreen ScreenOf(const PhotonPlayer& player) {
    const auto found = player.Properties.find(PrivateTable::ScreenKey);
    const auto* word = found == player.Properties.end() ? nullptr : std::get_if<std::string>(&found->second);
    return word ? FindValue(Screens, *word) : TableScreen::Unknown;
}

}  // namespace

std::string PrivateTable::CreateId() { return _ownId = _server->CreateRoomId(); }

void PrivateTable::Forget() {
    _id.clear();
    _player = {};
    Tell(FriendPlace::NeverCome);
}

void PrivateTable::ShowScreen(TableScreen screen) {
    if (std::exchange(_screen, screen) == screen) return;
    GiveTimeToArrive().Forget();
    auto properties = _server->GetLocalPlayer().Properties;
    properties[ScreenKey] = FindWord(Screens, screen);
    _server->SetPlayerData(properties);
}

// While there is no room, or no connection to it, the last news holds.
void PrivateTable::OnRoomChanged(const PhotonRoom& room) {
    if (room.IsUnreachable) {
        const bool isFull = room.Refusal == RoomAnswer::RoomFull || room.Refusal == RoomAnswer::RoomClosed;
        if (room.Refusal != RoomAnswer::Done) Tell(isFull ? FriendPlace::NoSeat : FriendPlace::Nowhere);
    } else if (room.IsOnline && room.IsOfFriends()) {
        FollowFriend(room);
    } else if (room.Id != _id) {
        Forget();
    }
}

void PrivateTable::FollowFriend(const PhotonRoom& room) {
    if (std::exchange(_id, room.Id) != room.Id) _player = {};
    const auto other = std::ranges::find(room.Players, false, &PhotonPlayer::IsMe);
    _isPlayerThere = other != room.Players.end();
    if (_isPlayerThere) {
        const bool hasMoved = ScreenOf(std::exchange(_player, *other)) != ScreenOf(*other);
        if (hasMoved) GiveTimeToArrive().Forget();
    }
    Tell(FindFriend());
}

FriendPlace PrivateTable::FindFriend() const {
    if (_player.IsUnknown()) return _id == _ownId ? FriendPlace::NeverCome : FriendPlace::Nowhere;
    const auto screen = ScreenOf(_player);
    const bool isCutOff = _server->IsLinkCut();
    if (_player.IsAway && !isCutOff) return FriendPlace::Offline;
    if (screen == TableScreen::Elsewhere) return FriendPlace::OtherTable;
    if (!_isPlayerThere) return FriendPlace::Gone;
    if (isCutOff) return FriendPlace::Unheard;
    if (_travellers > 0 || screen == _screen || screen == TableScreen::Unknown) return FriendPlace::Here;
    return screen == TableScreen::Lobby ? FriendPlace::Lobby : FriendPlace::Table;
}

Task<> PrivateTable::GiveTimeToArrive() {
    const auto server = _server->weak_from_this();
    ++_travellers;
    co_await Delay(SecondsOnTheWay);
    --_travellers;
    if (server.expired()) co_return;
    const bool isAtTable = _server->IsRoomOnline() && _server->GetRoom().Id == _id;
    if (isAtTable) Tell(FindFriend());
}

void PrivateTable::Tell(FriendPlace place) {
    const Companion news{place, _player};
    if (news != _friend.Get()) _friend.Set(news);
}

}  // namespace Tavrinomek::Common
