// The friend with whom the player shares a private table: who it is, and where they are just now.
#pragma once

#include <boost/describe.hpp>

#include "game/records/DominoesPlayer.h"

namespace Tavrinomek::Common {

enum class FriendPlace {
    Here,  // on the same screen as the player
    Lobby,
    Table,       // in a game
    Result,      // of the last game
    Offline,     // cut off, and expected back
    Unheard,     // it may as well be the player who is cut off
    OtherTable,  // they have gone there
    Gone,        // they have left
    NeverCome,   // the player waits for somebody to take the second seat

    // These two meet whoever follows an invitation.
    Nowhere,  // nobody is at that table
    NoSeat,   // two others are
};
BOOST_DESCRIBE_ENUM(FriendPlace, Here, Lobby, Table, Result, Offline, Unheard, OtherTable, Gone, NeverCome, Nowhere,
                    NoSeat)

// Where a player is, as they tell their friend.
enum class TableScreen { Unknown, Lobby, Table, Elsewhere };

struct TableFriend {
    FriendPlace Place = FriendPlace::NeverCome;
    DominoesPlayer Player = DominoesPlayer::None();  // the last one who was there

    bool HasLeft() const { return Place == FriendPlace::OtherTable || Place == FriendPlace::Gone; }
};

}  // namespace Tavrinomek::Common
