// The parts of the cloud, for those who ask them. The application puts them here when it starts.
//
//     const auto wallet = co_await cloud.Wallets->Get();
#pragma once

#include "cloud/CloudApi.h"

namespace Tavrinomek::Common {

template <class Api>
class CloudService {
public:
    CloudService& operator=(std::shared_ptr<Api> api) {
        _api = std::move(api);
        return *this;
    }
    explicit operator bool() const { return bool(_api); }

    Api* operator->() const {
        if (!_api) throw std::logic_error("this part of the cloud isn't there yet");
        return _api.get();
    }

private:
    std::shared_ptr<Api> _api;
};

struct DominoesCloudServices {
    static constexpr int MaxAllowedLimit = 100;  // of entries in one answer

    static DominoesCloudServices& Instance();

    CloudService<IFirebaseClient> Client;
    CloudService<IUsersApi> Users;
    CloudService<IPlayersApi> Players;
    CloudService<IWalletsApi> Wallets;
    CloudService<IShopApi> Shop;
    CloudService<IMiniGamesApi> MiniGames;
    CloudService<IGameResultsApi> GameResults;
    CloudService<ILeaderboardApi> Leaderboard;
    CloudService<ILeaguesApi> Leagues;
    CloudService<IGroupedLeaderboardsApi> GroupedLeaderboards;
    CloudService<IInboxApi> Inbox;
};

}  // namespace Tavrinomek::Common
