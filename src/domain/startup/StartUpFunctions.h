// The steps of start-up that bring data in or tell the outside services about the player, and the same for what changes
// with a game.
#pragma once

#include <memory>

#include "base/Task.h"
#include "game/records/MiniGame.h"
#include "game/records/Tournament.h"
#include "storage/stores/SessionDataRepository.h"
#include "storage/stores/SettingsRepository.h"

namespace Tavrinomek::Common {

class IAdsRepository;
class IAnalyticsManager;
class IAppmetricaRepository;
class IAppsflyerRepository;
class IBalanceRepository;
class IConfigRepository;
class IDatabaseRepository;
class IEnvironmentRepository;
class IFacebookRepository;
class IFirebaseRepository;
class IGameStatisticsRepository;
class IHostSettingsRepository;
class IInboxRepository;
class IInventoryRepository;
class ILeaderboardRepository;
class ILeaguesRepository;
class ILocalizationRepository;
class IMiniGamesRepository;
class INotificationsRepository;
class IPlayersRepository;
class IShopRepository;
class ITournamentsRepository;
class IUsersRepository;

// Everything that start-up touches.
struct StartUpServices {
    std::shared_ptr<IDatabaseRepository> Database;
    std::shared_ptr<IEnvironmentRepository> Environment;
    std::shared_ptr<ILocalizationRepository> Localization;
    std::shared_ptr<IConfigRepository> Config;
    std::shared_ptr<IHostSettingsRepository> HostSettings;
    std::shared_ptr<INotificationsRepository> Notifications;

    std::shared_ptr<IAnalyticsManager> Analytics;
    std::shared_ptr<IAppmetricaRepository> Appmetrica;
    std::shared_ptr<IAppsflyerRepository> Appsflyer;
    std::shared_ptr<IFirebaseRepository> Firebase;
    std::shared_ptr<IFacebookRepository> Facebook;
    std::shared_ptr<IAdsRepository> Ads;

    std::shared_ptr<IPlayersRepository> Players;
    std::shared_ptr<IUsersRepository> Users;
    std::shared_ptr<IBalanceRepository> Balance;
    std::shared_ptr<IInboxRepository> Inbox;
    std::shared_ptr<IGameStatisticsRepository> GameStatistics;
    std::shared_ptr<ILeaguesRepository> Leagues;
    std::shared_ptr<ITournamentsRepository> Tournaments;
    std::shared_ptr<ILeaderboardRepository> Leaderboard;
    std::shared_ptr<IMiniGamesRepository> MiniGames;
    std::shared_ptr<IShopRepository> Shop;
    std::shared_ptr<IInventoryRepository> Inventory;

    SettingsRepository& Settings = SettingsRepository::Instance();
    SessionDataRepository& Session = SessionDataRepository::Instance();

    static StartUpServices Usual();
};

// Counts the session and the day, and reports how faithfully the player comes back.
struct StartApplicationSessionFunction {
    static void Execute(const StartUpServices& services);
};

struct CriticalErrorHandlerFunction {
    static void Execute(IAppmetricaRepository& appmetrica, const std::string& placement, std::exception_ptr error);
};

// Never fails: without analytics the game is played all the same.
struct InitializeApplicationAnalyticsFunction {
    static Task<> Execute(StartUpServices services);
};

// Where the player has come from, for the ads service and the app platform. The attribution service must be up.
struct PostAttributionDataHandlerFunction {
    static Task<> Execute(StartUpServices services);
};

// By which the ads service tells groups of players apart.
struct PostUserPassportDataFunction {
    static void Execute(const StartUpServices& services);
};

// The configuration of the cloud, and with it the defaults of the settings that the player hasn't touched.
struct InitializeConfigFunction {
    static Task<OperationResult> Execute(StartUpServices services);
};

// What the server knows of the player. One part that fails doesn't hold up the others.
struct SyncUserDataFunction {
    static Task<OperationResult> Execute(StartUpServices services);
};

// The pages that a new player will open first, so that they find them filled.
struct DownloadCloudDataFunction {
    static Task<OperationResult> Execute(StartUpServices services);
};

// How the player stands after a game.
struct SyncTournamentDataFunction {
    static Task<OperationResult> Execute(TournamentClass tournamentClass);
    static Task<OperationResult> Execute(TournamentClass tournamentClass,
                                         std::shared_ptr<ITournamentsRepository> tournaments,
                                         std::shared_ptr<ILeaguesRepository> leagues);
};

}  // namespace Tavrinomek::Common
