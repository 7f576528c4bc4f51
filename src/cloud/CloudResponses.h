// How the cloud answers. An answer without a whole result is a refusal.
#pragma once

#include "cloud/CloudRecords.h"

namespace Tavrinomek::Common {

template <class Result>
struct FirebaseFunctionResult {
    std::optional<Result> result;

    bool IsSuccess() const {
        if constexpr (requires { result->IsValid(); })
            return result && result->IsValid();
        else
            return result.has_value();
    }

    BOOST_DESCRIBE_CLASS(FirebaseFunctionResult, (), (result), (), ())
};

using GetPlayerResponse = FirebaseFunctionResult<PlayerData>;
using GetUserStatsResponse = FirebaseFunctionResult<UserStatsData>;
using GetUserInventoryResponse = FirebaseFunctionResult<UserInventoryData>;
using GetWalletResponse = FirebaseFunctionResult<WalletData>;
using GetShopItemsResponse = FirebaseFunctionResult<ShopItemsData>;
using GetMiniGamesInfoResponse = FirebaseFunctionResult<std::vector<MiniGameData>>;
using PlayMiniGameResponse = FirebaseFunctionResult<PlayedMiniGameData>;
using GetLeaderboardResponse = FirebaseFunctionResult<LeaderboardData>;
using GetLeagueScoreResponse = FirebaseFunctionResult<LeagueScoreData>;
using GetLeagueResultResponse = FirebaseFunctionResult<LeagueResultData>;
using GetGroupedLeaderboardsResponse = FirebaseFunctionResult<std::vector<GroupedLeaderboardData>>;
using GetGroupedLeaderboardResultResponse = FirebaseFunctionResult<GroupedLeaderboardResultData>;
using GetMessagesResponse = FirebaseFunctionResult<MessagesData>;

// Says only that the cloud has done what it was asked to.
struct EmptyFunctionResult {
    bool IsSuccess() const { return true; }
};
BOOST_DESCRIBE_STRUCT(EmptyFunctionResult, (), ())

// The answer of calls that are no functions.
struct FirebaseResponse {
    std::string response;
    std::string message;

    bool IsSuccess() const { return response == "ok"; }
};
BOOST_DESCRIBE_STRUCT(FirebaseResponse, (), (response, message))

struct AuthorizationResponse : FirebaseResponse {
    std::string gameToken;
    std::string playerId;
    std::string userId;
};
BOOST_DESCRIBE_STRUCT(AuthorizationResponse, (FirebaseResponse), (gameToken, playerId, userId))

}  // namespace Tavrinomek::Common
