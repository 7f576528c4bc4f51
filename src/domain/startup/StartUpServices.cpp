// The services that the game starts with.

#include "domain/analytics/AnalyticsManager.h"
#include "domain/startup/StartUpFunctions.h"
#include "repositories/AdsRepository.h"
#include "repositories/BalanceRepository.h"
#include "repositories/ConfigRepository.h"
#include "repositories/FacebookRepository.h"
#include "repositories/FirebaseRepository.h"
#include "repositories/GameStatisticsRepository.h"
#include "repositories/HostSettingsRepository.h"
#include "repositories/InboxRepository.h"
#include "repositories/InventoryRepository.h"
#include "repositories/LeaderboardRepository.h"
#include "repositories/LeaguesRepository.h"
#include "repositories/MiniGamesRepository.h"
#include "repositories/PlayersRepository.h"
#include "repositories/ShopRepository.h"
#include "repositories/TournamentsRepository.h"
#include "repositories/UsersRepository.h"
#include "repositories/gateways/AppmetricaRepositrory.h"
#include "repositories/gateways/AppsflyerRepository.h"
#include "storage/database/DatabaseRepository.h"
#include "storage/notifications/NotificationsRepository.h"
#include "storage/stores/EnvironmentRepository.h"
#include "storage/stores/LocalizationRepository.h"

namespace Tavrinomek::Common {

// Each call builds a new set of repositories, so two sets share none of these objects. Settings
// and Session aren't named in the list: their default initializers bind them to the one Instance()
// of each, which every set therefore has in common. The full headers are needed here, since
// make_shared constructs the concrete classes and converts the pointers to their interfaces.
StartUpServices StartUpServices::Usual() {
    // Designated initializers must keep the order in which StartUpServices declares its members. A
    // pointer that is left out compiles and stays null, so a new service has to be added both
    // there and here. Construction is all that happens at this point:
    // ApplicationInitializationModel initializes the database, the environment and the other
    // services later, in the order that its steps need.
    return {.Database = std::make_shared<DatabaseRepository>(),
            .Environment = std::make_shared<EnvironmentRepository>(),
            .Localization = std::make_shared<LocalizationRepository>(),
            .Config = std::make_shared<ConfigRepository>(),
            .HostSettings = std::make_shared<HostSettingsRepository>(),
            .Notifications = std::make_shared<NotificationsRepository>(),
            .Analytics = std::make_shared<AnalyticsManager>(),
            .Appmetrica = std::make_shared<AppmetricaRepositrory>(),
            .Appsflyer = std::make_shared<AppsflyerRepository>(),
            .Firebase = std::make_shared<FirebaseRepository>(),
            .Facebook = std::make_shared<FacebookRepository>(),
            .Ads = std::make_shared<AdsRepository>(),
            .Players = std::make_shared<PlayersRepository>(),
            .Users = std::make_shared<UsersRepository>(),
            .Balance = std::make_shared<BalanceRepository>(),
            .Inbox = std::make_shared<InboxRepository>(),
            .GameStatistics = std::make_shared<GameStatisticsRepository>(),
            .Leagues = std::make_shared<LeaguesRepository>(),
            .Tournaments = std::make_shared<TournamentsRepository>(),
            .Leaderboard = std::make_shared<LeaderboardRepository>(),
            .MiniGames = std::make_shared<MiniGamesRepository>(),
            .Shop = std::make_shared<ShopRepository>(),
            .Inventory = std::make_shared<InventoryRepository>()};
}

}  // namespace Tavrinomek::Common
