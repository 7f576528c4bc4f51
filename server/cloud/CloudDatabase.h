// Everything that the cloud functions keep: the players, what they own, and how they stand.
//
// Each player is known by a user id, and their rows elsewhere begin with it.
#pragma once

#include "cloud/CloudRecords.h"
#include "storage/database/Table.h"

namespace Tavrinomek::Common {

struct UserRow {
    std::string UserId;
    std::string PlayerId;
    std::string Device;  // the digest of the id by which they sign in
    std::string Name;
    std::string Avatar;
    std::string Country;
    int64_t CreatedAt = 0;  // all times are seconds since 1970
    int64_t UpdatedAt = 0;
    int32_t League = 0;  // 0 is the lowest

    PlayerPreviewData Preview() const { return {PlayerId, Country, Name, Avatar}; }
};
BOOST_DESCRIBE_STRUCT(UserRow, (), (UserId, PlayerId, Device, Name, Avatar, Country, CreatedAt, UpdatedAt, League))

struct TokenRow {
    std::string Token;  // its digest
    std::string UserId;
    int64_t EndsAt = 0;
};
BOOST_DESCRIBE_STRUCT(TokenRow, (), (Token, UserId, EndsAt))

// An account that has just what everybody begins with.
struct UnusedAccountRow {
    std::string UserId;
    std::string Address;  // the digest of where it comes from
};
BOOST_DESCRIBE_STRUCT(UnusedAccountRow, (), (UserId, Address))

struct BalanceRow {
    std::string UserId;
    std::string CurrencyId;
    int64_t Amount = 0;
};
BOOST_DESCRIBE_STRUCT(BalanceRow, (), (UserId, CurrencyId, Amount))

// Why a balance changed. All bookings of a player together are their balance. What is spent in the game within an hour
// is one booking, and old ones are summed up by their reason.
struct BookingRow {
    std::string UserId;
    std::string CurrencyId;
    int64_t Amount = 0;
    std::string Reason;
    int64_t BookedAt = 0;
};
BOOST_DESCRIBE_STRUCT(BookingRow, (), (UserId, CurrencyId, Amount, Reason, BookedAt))

// A request that may not be carried out twice.
struct RequestRow {
    std::string UserId;
    std::string Id;  // its digest
    int64_t ReceivedAt = 0;
};
BOOST_DESCRIBE_STRUCT(RequestRow, (), (UserId, Id, ReceivedAt))

struct InventoryRow {
    std::string UserId;
    std::string ItemId;
    int32_t Amount = 0;
};
BOOST_DESCRIBE_STRUCT(InventoryRow, (), (UserId, ItemId, Amount))

struct StatisticsRow {
    std::string UserId;
    GameStatisticsData Games;
};
BOOST_DESCRIBE_STRUCT(StatisticsRow, (), (UserId, Games))

// How a player has seen a game against somebody else.
struct MatchRow {
    std::string UserId;
    std::string MatchId;
    std::string Course;
    bool IsWon = false;
    int64_t BookedAt = 0;

    bool HasLeft() const { return Course.empty(); }
};
BOOST_DESCRIBE_STRUCT(MatchRow, (), (UserId, MatchId, Course, IsWon, BookedAt))

// A mini game that a player has to wait for.
struct WaitingRow {
    std::string UserId;
    std::string MiniGameId;
    int64_t AvailableAt = 0;  // for whoever plays no dominoes meanwhile
    bool HasPlayed = false;   // a game to its end: they wait less
};
BOOST_DESCRIBE_STRUCT(WaitingRow, (), (UserId, MiniGameId, AvailableAt, HasPlayed))

// A player's place in a competition, such as a league or a daily tournament, during one of its periods.
struct StandingRow {
    std::string UserId;
    std::string Competition;
    int32_t Period = 0;
    int32_t Group = 0;  // the players are ranked within it; none for a missed season
    int32_t Score = 0;
    int64_t JoinedAt = 0;
    int64_t EndsAt = 0;
    bool IsSettled = false;  // the player has got their award
};
BOOST_DESCRIBE_STRUCT(StandingRow, (), (UserId, Competition, Period, Group, Score, JoinedAt, EndsAt, IsSettled))

// A message that the player hasn't read yet.
struct MessageRow {
    std::string UserId;
    std::string Id;
    int64_t ReceivedAt = 0;
    std::string Message;  // MessageData as JSON
};
BOOST_DESCRIBE_STRUCT(MessageRow, (), (UserId, Id, ReceivedAt, Message))

class CloudDatabase : public SqlDatabase {
public:
    // The file lies in the folder, which is made where it is missing. Throws where nothing can be written.
    CloudDatabase(const std::filesystem::path& folder, int64_t now, Patience patience = Patience(1000));

    // Puts a damaged file aside and goes on with a new one, into which all is copied that can still be read.
    void Repair();

    Table<UserRow> Users;
    Table<TokenRow> Tokens;
    Table<UnusedAccountRow> UnusedAccounts;
    Table<BalanceRow> Balances;
    Table<BookingRow> Bookings;
    Table<RequestRow> Requests;
    Table<InventoryRow> Inventory;
    Table<StatisticsRow> Statistics;
    Table<MatchRow> Matches;
    Table<WaitingRow> Waiting;
    Table<StandingRow> Standings;
    Table<MessageRow> Messages;

    // Whether it is new: else it has been carried out already, but the player doesn't know. For whatever books
    // something; it is forgotten when the transaction fails, else after many others.
    bool Note(const RequestRow& request);

    void DeleteUser(const std::string& userId);  // and all that names them
    void KeepNewestOf(const std::string& userId, const std::string& table, int count);

    int64_t OpenedAt() const { return _openedAt; }  // when the first player could come

    // The rivals' games were shorter once, and what was shown then stays. 0 where it has never been so.
    int64_t WholeGamesSince() const { return _wholeGamesSince; }

    // No, where a clock that was wrong then has been set since. Who opens the database anew makes it right.
    bool CanHaveOpened(int64_t now) const;

private:
    std::vector<DataAccessObject*> Tables();
    void CreateTables();
    void FindOpening(int64_t now);
    void FindWholeGames(int64_t now);

    const std::filesystem::path _file;
    int64_t _openedAt = 0;
    int64_t _wholeGamesSince = 0;
};

}  // namespace Tavrinomek::Common
