// The constructors of those who need a service that isn't there yet.

#include "domain/analytics/AnalyticsManager.h"
#include "domain/economy/AdsModel.h"
#include "domain/menu/MainMenuModel.h"
#include "domain/profile/MyProfileEditorModel.h"
#include "domain/settings/InternalSettingsModel.h"
#include "domain/startup/StartUpFunctions.h"
#include "repositories/AdsRepository.h"
#include "repositories/BalanceRepository.h"
#include "repositories/ConfigRepository.h"
#include "repositories/GameStatisticsRepository.h"
#include "repositories/InboxRepository.h"
#include "repositories/LeaderboardRepository.h"
#include "repositories/LeaguesRepository.h"
#include "repositories/MiniGamesRepository.h"
#include "repositories/PlayersRepository.h"
#include "repositories/ResourcesRepository.h"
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

AnalyticsManager::AnalyticsManager() : AnalyticsManager(std::make_shared<AppsflyerRepository>(), nullptr, nullptr) {}
AdsModel::AdsModel() : AdsModel(std::make_shared<AdsRepository>()) {}

MainMenuModel::MainMenuModel()
    : MainMenuModel({nullptr, std::make_shared<InboxRepository>(), std::make_shared<BalanceRepository>(),
                     std::make_shared<PlayersRepository>(), std::make_shared<ConfigRepository>()}) {}

MyProfileEditorModel::MyProfileEditorModel()
    : MyProfileEditorModel({std::make_shared<PlayersRepository>(), std::make_shared<UsersRepository>(),
                            std::make_shared<ResourcesRepository>(), nullptr, std::make_shared<AnalyticsManager>()}) {}

InternalSettingsModel::InternalSettingsModel()
    : InternalSettingsModel(
          {std::make_shared<BalanceRepository>(), std::make_shared<MiniGamesRepository>(), nullptr, nullptr}) {}

StartUpServices StartUpServices::Usual() {
    return {.Database = std::make_shared<DatabaseRepository>(),
            .Environment = std::make_shared<EnvironmentRepository>(),
            .Localization = std::make_shared<LocalizationRepository>(),
            .Config = std::make_shared<ConfigRepository>(),
            .HostSettings = nullptr,
            .Notifications = std::make_shared<NotificationsRepository>(),
            .Analytics = std::make_shared<AnalyticsManager>(),
            .Appmetrica = std::make_shared<AppmetricaRepositrory>(),
            .Appsflyer = std::make_shared<AppsflyerRepository>(),
            .Firebase = nullptr,
            .Facebook = nullptr,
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
            .Shop = std::make_shared<ShopRepository>()};
}

}  // namespace Tavrinomek::Common
