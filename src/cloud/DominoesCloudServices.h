// The parts of the cloud, for those who ask them. The application puts them here when it starts.
//
//     const auto wallet = co_await cloud.Wallets->Get();
#pragma once

#include "cloud/CloudApi.h"

namespace Tavrinomek::Common {

class IAuthPassportProvider;
class IHostProvider;

template <class Api>
class CloudService {
public:
    CloudService& operator=(std::shared_ptr<Api> api) {
        _api = std::move(api);
        return *this;
    }
    explicit operator bool() const { return bool(_api); }

    Api* operator->() const {
        if (!_api) throw std::logic_error("the cloud services aren't created yet");
        return _api.get();
    }

private:
    std::shared_ptr<Api> _api;
};

struct DominoesCloudServices {
    static constexpr int MaxAllowedLimit = 100;  // of entries in one answer

    static DominoesCloudServices& Instance();

    // From now on the services ask that host, in the name of whoever has that passport.
    void Create(std::shared_ptr<IHostProvider> hostProvider, std::shared_ptr<IAuthPassportProvider> passportProvider);

    // Forgets who is signed in; the next request signs in anew. The cloud goes on speaking the player's language.
    void SignOut();

    CloudService<IFirebaseClient> Client;
    CloudService<IHostApi> Host;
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
