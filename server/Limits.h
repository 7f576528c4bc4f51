// Whatever others can cause on the server has a limit in number, size and time. They stand here side by side; those
// that the clients of the rooms know as well are in platform/rooms/RoomMessages.h, and what a mini game gives in an
// hour is in assets/libraries/CloudCatalog.json.
#pragma once

#include <chrono>

#include "server/Budgets.h"

namespace Tavrinomek::Common {

constexpr int64_t SecondsOfDay = 86'400;

// Of one address in the network, behind which there may be a whole school. All come back at once after a break.
struct AddressLimits {
    static constexpr size_t Callers = 1'200;    // whose request hasn't come yet
    static constexpr size_t LongCallers = 100;  // of these, who have begun one that fills the memory
    static constexpr size_t Calls = 1'200;      // of the cloud's functions, while they wait for their answer
    static constexpr size_t Players = 5'000;
    static constexpr size_t ServedAtOnce = 500;           // connections; the others take turns with everybody else
    static constexpr ptrdiff_t OpenRooms = 10;            // to strangers; there are fewer kinds of games to wait for
    static constexpr Budget NewIds{1'000, SecondsOfDay};  // of players of the rooms, to be remembered
    static constexpr int UnusedAccounts = 1'000;          // in the cloud; the oldest one gives way to a newer one
    static constexpr Budget UsedAccounts{10'000, SecondsOfDay};  // in the cloud, used for the first time
};

// At the door of a game that serves its friends. It needs its open files for other things, too.
struct GuestLimits {
    static constexpr size_t Connections = 40;
};

struct PlayerLimits {
    static constexpr Budget Calls{300, 60};         // of the cloud's functions
    static constexpr Budget Points{10'000, 1'200};  // a whole evening without the network comes at once
    static constexpr int32_t LeastPoints = 50;      // of a game, so that their number has a bound, too
    static constexpr int Requests = 200;            // that are remembered
    static constexpr int Tokens = 20;               // one for each start of the game
    static constexpr int Standings = 1'000;         // in the competitions of about a year
};

struct LoginLimits {
    static constexpr int RememberedIds = 100'000;  // each with the key that belongs to it
};

// What the rooms keep for those who come later.
struct CacheLimits {
    static constexpr size_t BytesOfAllRooms = 128 * 1024 * 1024;
};

struct RequestLimits {
    static constexpr size_t Bytes = 64 * 1024;
    static constexpr size_t BytesOfHead = 16 * 1024;
    static constexpr ptrdiff_t LinesOfHead = 64;       // short ones take far more memory than their letters
    static constexpr size_t BytesAtATime = 4 * 1024;   // so that a short request soon has its turn between long ones
    static constexpr ptrdiff_t LettersOfText = 1'000;  // any single one
    static constexpr size_t ItemsOfList = 1'000;
    static constexpr std::chrono::milliseconds Patience{1'000};  // with whoever else uses the database
};

// A client of the rooms that sends too fast is read more slowly, and one that doesn't read is given up.
struct PaceLimits {
    static constexpr size_t LeastBytes = 256;           // small messages are work, too
    static constexpr size_t BytesOfRequest = 8 * 1024;  // whatever isn't said to the others is more, and rare
    static constexpr size_t BytesOfLook = 512;          // a search looks at all rooms that are open to strangers
    static constexpr size_t BytesOfSearch = 64 * 1024;  // at most: whoever opens many rooms may not hold up the others
    static constexpr std::chrono::seconds Burst{4};
    static constexpr size_t UnsentBytes = 1024 * 1024;
    static constexpr size_t CostOfHaste = 16;  // times as much, for whoever sends to somebody with half of that unread
    static constexpr size_t UnsentBytesOfAll = 64 * 1024 * 1024;
};

struct AccountLimits {
    static constexpr ptrdiff_t LettersOfName = 64;
    static constexpr int64_t ImportedChips = 1'000'000;
    static constexpr int64_t OfACurrency = 2'000'000'000;
    static constexpr int64_t SecondsOfEarlierToken = 30 * SecondsOfDay;
    static constexpr int64_t SecondsOfBookings = 30 * SecondsOfDay;  // that are kept one by one
    static constexpr int MessagesAtATime = 100;
};

// What a game can end with. A hundred thousand games of the computer brought nobody more than 200 points in a round.
struct GameLimits {
    static constexpr int32_t PointsOfRound = 300;
    static constexpr int32_t Multiplier = 3;          // of the wheel
    static constexpr size_t LettersOfId = 64;         // of a match, and of its course
    static constexpr int32_t LeastSeconds = 1;        // a saved game counts them only since it goes on
    static constexpr int32_t Seconds = SecondsOfDay;  // a longer one lay open overnight
};

}  // namespace Tavrinomek::Common
