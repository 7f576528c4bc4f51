// What the game sends to the cloud. Every form begins with who asks, which the client fills in. The fields have the
// names by which they travel.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include <boost/describe.hpp>

namespace Tavrinomek::Common {

struct FirebaseRequestForm {
    std::string playerId;
    std::string userId;
    std::string gametoken;
    std::string lang;
};
BOOST_DESCRIBE_STRUCT(FirebaseRequestForm, (), (playerId, userId, gametoken, lang))

// About the player whom it names; about the one who asks when it names none.
using GetPlayerDataForm = FirebaseRequestForm;
using GetUserDataForm = FirebaseRequestForm;

// Signs the player of a device in, without the common fields. The older game on this device may have left a balance and
// styles, which count only for a player whom the cloud doesn't know yet.
struct AuthorizationForm {
    struct ImportDataForm {
        int64_t chips = 0;
        std::vector<std::string> dominoesStyle;
        std::vector<std::string> appStyles;
    };

    std::string displayName;
    std::string avatarUrl;
    std::string gameId;
    std::string locations;
    std::string deviceId;  // works like a password
    std::string origination;
    std::string pushToken;
    std::string deviceModel;
    std::string osInfo;
    std::string clientVersion;
    std::string playFabId;
    ImportDataForm import;
};
BOOST_DESCRIBE_STRUCT(AuthorizationForm::ImportDataForm, (), (chips, dominoesStyle, appStyles))
BOOST_DESCRIBE_STRUCT(AuthorizationForm, (),
                      (displayName, avatarUrl, gameId, locations, deviceId, origination, pushToken, deviceModel, osInfo,
                       clientVersion, playFabId, import))

struct SpendMoneyForm : FirebaseRequestForm {
    std::string currencyId;
    std::optional<int64_t> amount;
};
BOOST_DESCRIBE_STRUCT(SpendMoneyForm, (FirebaseRequestForm), (currencyId, amount))

struct GetShopDataForm : FirebaseRequestForm {
    std::string store;
    std::string cursor;
    int32_t limit = 0;
    std::string group;
};
BOOST_DESCRIBE_STRUCT(GetShopDataForm, (FirebaseRequestForm), (store, cursor, limit, group))

struct BuyShopItemForm : FirebaseRequestForm {
    std::string itemId;
    std::string currencyId;
};
BOOST_DESCRIBE_STRUCT(BuyShopItemForm, (FirebaseRequestForm), (itemId, currencyId))

struct GetMiniGamesForm : FirebaseRequestForm {
    std::string miniGameId;  // all of them when empty
};
BOOST_DESCRIBE_STRUCT(GetMiniGamesForm, (FirebaseRequestForm), (miniGameId))

struct PlayMiniGameForm : FirebaseRequestForm {
    std::string miniGameId;
    std::string prizeId;
};
BOOST_DESCRIBE_STRUCT(PlayMiniGameForm, (FirebaseRequestForm), (miniGameId, prizeId))

struct GetLeagueResultForm : FirebaseRequestForm {
    std::string groupId;
    int32_t season = 0;
    std::string leagueId;
};
BOOST_DESCRIBE_STRUCT(GetLeagueResultForm, (FirebaseRequestForm), (groupId, season, leagueId))

struct GetGroupedLeaderboardResultForm : FirebaseRequestForm {
    std::string leaderboardId;
    int32_t limit = 0;
};
BOOST_DESCRIBE_STRUCT(GetGroupedLeaderboardResultForm, (FirebaseRequestForm), (leaderboardId, limit))

struct RegisterGroupedLeaderboardUserForm : FirebaseRequestForm {
    std::vector<std::string> tournamentsClassParticipation;
};
BOOST_DESCRIBE_STRUCT(RegisterGroupedLeaderboardUserForm, (FirebaseRequestForm), (tournamentsClassParticipation))

// Both players of a game report it, under the same id. What they have seen must agree.
struct SendGameResultForm : FirebaseRequestForm {
    std::string gameType;
    int32_t rounds = 0;
    int32_t roundsWins = 0;
    int32_t gameDuration = 0;  // in seconds
    bool isWin = false;
    int32_t gameScore = 0;
    std::string opponentId;
    std::vector<std::string> tournamentsClassParticipation;
    std::string matchId;       // none for a game alone
    std::string course;        // stands for how all rounds ended; none for whoever has left
    bool isConfirmed = false;  // the room knows the end, too; else it's up to the opponent's report
};
BOOST_DESCRIBE_STRUCT(SendGameResultForm, (FirebaseRequestForm),
                      (gameType, rounds, roundsWins, gameDuration, isWin, gameScore, opponentId,
                       tournamentsClassParticipation, matchId, course, isConfirmed))

struct GetInboxForm : FirebaseRequestForm {
    std::string type = "new";
    int32_t limit = 100;
};
BOOST_DESCRIBE_STRUCT(GetInboxForm, (FirebaseRequestForm), (type, limit))

struct ReadMessagesForm : FirebaseRequestForm {
    std::vector<std::string> messageIds;
};
BOOST_DESCRIBE_STRUCT(ReadMessagesForm, (FirebaseRequestForm), (messageIds))

// The only one that names its user by itself.
struct UpdateUserForm {
    struct GlobalUserParams {
        std::string userId;
        std::string playFabId;
        std::string locations;
    };
    struct GameClientParams {
        std::string pushToken;
        std::string clientVersion;
        std::string displayName;
        std::string avatarUrl;
    };

    GlobalUserParams globalUser;
    GameClientParams gameClient;
};
BOOST_DESCRIBE_STRUCT(UpdateUserForm::GlobalUserParams, (), (userId, playFabId, locations))
BOOST_DESCRIBE_STRUCT(UpdateUserForm::GameClientParams, (), (pushToken, clientVersion, displayName, avatarUrl))
BOOST_DESCRIBE_STRUCT(UpdateUserForm, (), (globalUser, gameClient))

}  // namespace Tavrinomek::Common
