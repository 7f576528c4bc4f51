// How the game and the cloud functions talk, for both ends. The server answers them on the port of the rooms; a request
// is one for the rooms only when it asks for their path.
//
// Each function is a POST to its path, HealthCheck a GET. The body is the function's form (CloudForms.h) as JSON,
// within {"data":{…}} unless it is one of the plain calls. The answer is the record of CloudResponses.h. In both
// directions null, "" and a missing key mean the same: not given.
//
// Each answer has the date by the cloud's clock, by which also everything ends that it tells of. What is over by that
// date is over in the answer, too.
//
// Whom a request comes from is told by the GameToken header alone; all but CreateUser and HealthCheck need it. The ids
// in a form only say about whom something is asked. CreateUser finds the player by the id of the device or makes a new
// one, and answers with the token.
//
//     200  done
//     400  malformed, or refused by the rules: asking again is of no use
//     401  the token is missing or unknown: sign in and ask once more
//     404  there is no such function
//     409  it depends on what somebody else has yet to report: ask again after a while
//     429, 500  too busy, or a fault: nothing has changed, and the game asks again after a while
//
// A request that moves money or counts a game has the id of the player's wish. Whoever got no answer asks again with
// the same id: what has been done already isn't done twice, and the answer is the same.
//
// Whatever is not 200 has a body without a meaning. Other statuses, and answers that don't fit, fail the request.
#pragma once

namespace Tavrinomek::Common {

struct CloudHeaders {
    static constexpr const char* ContentType = "Content-Type";  // application/json
    static constexpr const char* GameToken = "gameToken";
    static constexpr const char* RequestId = "requestId";
    static constexpr const char* Language = "lang";  // such as en, in which messages to the player are written
};

struct CloudStatus {
    static constexpr unsigned NotYet = 409;
};

struct CloudPaths {
    // Plain calls: the form itself is the body, and the answer a FirebaseResponse.
    static constexpr const char* CreateUser = "/createUser";    // AuthorizationForm, AuthorizationResponse
    static constexpr const char* HealthCheck = "/healthCheck";  // without a body
    static constexpr const char* UpdateUser = "/updateUser";
    static constexpr const char* SendGameResult = "/sendGameResult";

    static constexpr const char* GetInventory = "/users-getInventory";
    static constexpr const char* GetStats = "/users-getStats";
    static constexpr const char* DeleteUser = "/users-deleteUser";
    static constexpr const char* GetPlayer = "/players-get";
    static constexpr const char* GetShopItems = "/shop-getItems";  // also names the player: ?playerId=…
    static constexpr const char* BuyShopItem = "/shop-buyItem";
    static constexpr const char* GetMessages = "/inbox-getMessages";
    static constexpr const char* MarkMessagesAsRead = "/inbox-markMessagesAsRead";
    static constexpr const char* GetLeagueScore = "/leagues-getScore";
    static constexpr const char* GetLeagueResult = "/leagues-getResult";
    static constexpr const char* GetWallet = "/wallets-get";
    static constexpr const char* SpendMoney = "/wallets-spendMoney";
    static constexpr const char* GetMiniGames = "/miniGames-getInfo";
    static constexpr const char* PlayMiniGame = "/miniGames-play";
    static constexpr const char* GetLeaderboard = "/top-get";
    static constexpr const char* JoinTournaments = "/gLeaderboards-addInitialScore";
    static constexpr const char* GetTournaments = "/gLeaderboards-getLeaderboards";
    static constexpr const char* GetTournamentResult = "/gLeaderboards-getResult";
};

}  // namespace Tavrinomek::Common
