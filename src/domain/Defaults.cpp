// The constructors of those who need a service that isn't there yet.

#include "domain/analytics/AnalyticsManager.h"
#include "domain/menu/MainMenuModel.h"
#include "domain/profile/MyProfileEditorModel.h"
#include "domain/settings/InternalSettingsModel.h"
#include "domain/startup/StartUpFunctions.h"
#include "repositories/AdsRepository.h"
#include "repositories/AuthSettingsRepository.h"
#include "repositories/BalanceRepository.h"
#include "repositories/ConfigRepository.h"
#include "repositories/FacebookRepository.h"
#include "repositories/FirebaseRepository.h"
#include "repositories/GameStatisticsRepository.h"
#include "repositories/HostSettingsRepository.h"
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

namespace {

// Answers for Firebase without doing anything: its tasks are finished at once, no link ever
// arrives, and events and properties are dropped. Whoever holds it needs neither a null check nor
// a branch of its own.
struct NoFirebase : IFirebaseRepository {
    Task<> Initialize() override { return CompletedTask(); }
    // The empty optional means that there is no link, so callers must be ready to go on without
    // one.
    Task<std::optional<std::string>> CreateDynamicLink(DynamicLinkPayload) override {
        return TaskFromResult(std::optional<std::string>());
    }
    // Refers to the member below, so it is valid only as long as this object. Nothing in here
    // raises an event, and subscribers simply wait.
    const ISource<DynamicLinkPayload>& OnReceiveDynamicLink() const override { return Links; }
    DynamicLinkPayload LastReceivedDynamicLink() const override { return DynamicLinkPayload::None(); }
    void SetAppFirstOpenTime(int64_t) override {}
    void SetUserProperty(const std::string&, const std::string&) override {}
    void LogEvent(const std::string&, const EventArgs&) override {}

    // Has to be a real source although it stays silent, because OnReceiveDynamicLink returns a
    // reference and needs something that lives on after the call.
    EventsSource<DynamicLinkPayload> Links;
};

// Acts as a Facebook where nobody is ever logged in. IsLoggedIn, Login and GetAccount must agree
// on that, or a caller would see a login without an account, or the other way round.
struct NoFacebook : IFacebookRepository {
    Task<> Initialize() override { return CompletedTask(); }
    bool IsLoggedIn() const override { return false; }
    void Logout() override {}
    // An empty optional, not an exception, says that no login came about. The task is already
    // finished, so nobody who awaits it is kept waiting.
    Task<std::optional<FacebookCredentials>> Login() override {
        return TaskFromResult(std::optional<FacebookCredentials>());
    }
    // May simply call Login because that has no side effects here; it only gives the empty answer.
    Task<std::optional<FacebookCredentials>> GetFacebookAppLoginStatus() override { return Login(); }
    Task<std::optional<FacebookAccount>> GetAccount() override {
        return TaskFromResult(std::optional<FacebookAccount>());
    }
    void LogEvent(const std::string&, const EventArgs&) override {}
};

// Forgets each host it is given and has none to choose from.
struct NoHostSettings : IHostSettingsRepository {
    void SetDefaultHost(const std::string&) override {}
    void SetActiveHost(const std::string&) override {}
    // The list is empty, so callers must not reach for a first host without looking.
    std::vector<CloudHost> GetCloudHosts() const override { return {}; }
};

// Both switches read as off, even right after they were set to true, since the setters keep
// nothing.
struct NoAuthSettings : IAuthSettingsRepository {
    bool IsRandomUserAuthEnabled() const override { return false; }
    void SetRandomUserAuthEnabled(bool) override {}
    bool IsIgnorePlayFabAuthEnabled() const override { return false; }
    void SetIgnorePlayFabAuthEnabled(bool) override {}
};

}  // namespace

AnalyticsManager::AnalyticsManager()
    : AnalyticsManager(std::make_shared<AppsflyerRepository>(), std::make_shared<NoFirebase>(),
                       std::make_shared<NoFacebook>()) {}

// Makes new repository objects for each model, so two models share none of them through these
// pointers. With NoFirebase the menu gets no dynamic links, neither a new one nor a last one.
MainMenuModel::MainMenuModel()
    : MainMenuModel({std::make_shared<NoFirebase>(), std::make_shared<InboxRepository>(),
                     std::make_shared<BalanceRepository>(), std::make_shared<PlayersRepository>(),
                     std::make_shared<ConfigRepository>()}) {}

// With NoFacebook neither Login nor GetAccount has anything to give to the profile. The
// AnalyticsManager is a new one too, and builds its own services.
MyProfileEditorModel::MyProfileEditorModel()
    : MyProfileEditorModel({std::make_shared<PlayersRepository>(), std::make_shared<UsersRepository>(),
                            std::make_shared<ResourcesRepository>(), std::make_shared<NoFacebook>(),
                            std::make_shared<AnalyticsManager>()}) {}

// Balance and mini games get their repositories, while anything set on the host and auth services
// is forgotten at once: the switches go on reading false and the list of hosts stays empty.
InternalSettingsModel::InternalSettingsModel()
    : InternalSettingsModel({std::make_shared<BalanceRepository>(), std::make_shared<MiniGamesRepository>(),
                             std::make_shared<NoHostSettings>(), std::make_shared<NoAuthSettings>()}) {}

// Builds the whole set anew on each call. The initializers must stand in the order in which
// StartUpServices declares its members, or the code doesn't compile, so a new service has to be
// put in at the right place. The AnalyticsManager makes an Appsflyer repository for itself, so the
// one given here is a second object.
StartUpServices StartUpServices::Usual() {
    return {.Database = std::make_shared<DatabaseRepository>(),
            .Environment = std::make_shared<EnvironmentRepository>(),
            .Localization = std::make_shared<LocalizationRepository>(),
            .Config = std::make_shared<ConfigRepository>(),
            .HostSettings = std::make_shared<NoHostSettings>(),
            .Notifications = std::make_shared<NotificationsRepository>(),
            .Analytics = std::make_shared<AnalyticsManager>(),
            .Appmetrica = std::make_shared<AppmetricaRepositrory>(),
            .Appsflyer = std::make_shared<AppsflyerRepository>(),
            .Firebase = std::make_shared<NoFirebase>(),
            .Facebook = std::make_shared<NoFacebook>(),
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
