// Everything that the game can ask of the cloud, by topic. A request fails when there is no answer; an answer may still
// be a refusal. What moves money or counts a game has an id, by which it is done once, however often it is asked for.
#pragma once

#include "base/Task.h"
#include "cloud/CloudForms.h"
#include "cloud/CloudResponses.h"

namespace Tavrinomek::Common {

// The connection itself.
class IFirebaseClient {
public:
    virtual ~IFirebaseClient() = default;
    virtual void SetLanguage(const std::string& languageCode) = 0;  // in which the cloud answers
    virtual void Clear() = 0;        // forgets who is signed in; the next request signs in anew
    virtual Task<> Authorize() = 0;  // signs the player in, unless they are

    // Stands for the player on this server until they sign out, whichever account they have there: one that they
    // haven't used may give way to others.
    virtual std::string Person() const = 0;
};

class IHostApi {
public:
    virtual ~IHostApi() = default;
    virtual Task<> CheckHostReachability() = 0;
};

class IUsersApi {
public:
    virtual ~IUsersApi() = default;
    virtual Task<GetUserInventoryResponse> GetInventory(GetUserDataForm form) = 0;
    virtual Task<GetUserStatsResponse> GetStats(GetUserDataForm form) = 0;
    virtual Task<FirebaseResponse> UpdateUser(UpdateUserForm form) = 0;
    virtual Task<EmptyFunctionResult> DeleteUser() = 0;
};

class IPlayersApi {
public:
    virtual ~IPlayersApi() = default;
    virtual Task<GetPlayerResponse> Get(GetPlayerDataForm form) = 0;
};

class IWalletsApi {
public:
    virtual ~IWalletsApi() = default;
    virtual Task<GetWalletResponse> Get() = 0;
    virtual Task<GetWalletResponse> SpendMoney(SpendMoneyForm form, std::string id) = 0;
};

class IShopApi {
public:
    virtual ~IShopApi() = default;
    virtual Task<GetShopItemsResponse> GetItems(GetShopDataForm form) = 0;
    virtual Task<EmptyFunctionResult> BuyItem(BuyShopItemForm form) = 0;
};

class IMiniGamesApi {
public:
    virtual ~IMiniGamesApi() = default;
    virtual Task<GetMiniGamesInfoResponse> GetInfo(GetMiniGamesForm form) = 0;
    virtual Task<PlayMiniGameResponse> Play(PlayMiniGameForm form, std::string id) = 0;
};

class IGameResultsApi {
public:
    virtual ~IGameResultsApi() = default;
    virtual Task<FirebaseResponse> SendGameResult(SendGameResultForm form, std::string id) = 0;
};

class ILeaderboardApi {
public:
    virtual ~ILeaderboardApi() = default;
    virtual Task<GetLeaderboardResponse> GetLeaderboard() = 0;
};

class ILeaguesApi {
public:
    virtual ~ILeaguesApi() = default;
    virtual Task<GetLeagueScoreResponse> GetScore() = 0;
    virtual Task<GetLeagueResultResponse> GetResult(GetLeagueResultForm form) = 0;
};

class IGroupedLeaderboardsApi {
public:
    virtual ~IGroupedLeaderboardsApi() = default;
    virtual Task<EmptyFunctionResult> RegisterUser(RegisterGroupedLeaderboardUserForm form) = 0;
    virtual Task<GetGroupedLeaderboardsResponse> GetLeaderboards() = 0;
    virtual Task<GetGroupedLeaderboardResultResponse> GetResult(GetGroupedLeaderboardResultForm form) = 0;
};

class IInboxApi {
public:
    virtual ~IInboxApi() = default;
    virtual Task<GetMessagesResponse> GetMessages() = 0;
    virtual Task<EmptyFunctionResult> MarkMessagesAsRead(std::vector<std::string> messageIds) = 0;
};

}  // namespace Tavrinomek::Common
