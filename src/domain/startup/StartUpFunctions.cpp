/*
 * Holds the steps behind the start, and one for the time after a game: counting the session,
 * reporting retention, passing on attribution, loading the configuration and fetching the player's
 * data. The functions keep no state of their own; what must last until the next start goes into
 * the preferences and repositories. Downloads are started together under WhenAll, and ResultOf
 * turns a std::exception into OperationResult::Error. Coroutines here take the services by value,
 * so that their frames keep the shared pointers alive while they are suspended.
 */
#include "domain/startup/StartUpFunctions.h"

#include "app/device/DayTracker.h"
#include "base/Clock.h"
#include "base/Log.h"
#include "core/Log.h"
#include "core/time/Dates.h"
#include "domain/analytics/AnalyticsManager.h"
#include "repositories/AdsRepository.h"
#include "repositories/BalanceRepository.h"
#include "repositories/ConfigRepository.h"
#include "repositories/FacebookRepository.h"
#include "repositories/FirebaseRepository.h"
#include "repositories/GameStatisticsRepository.h"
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
#include "storage/stores/DailyDataRespository.h"
#include "storage/stores/PlayerPrefsRepository.h"

namespace Tavrinomek::Common {

namespace Args = DominoesEvents::Args;

namespace {

// Counts from 1: any hour of 1 January is 0 full days after its midnight and gives 1, and 1
// February gives 31 + 1 = 32.
int DayOfYear(DateTime date) { return (date - DateTime(date.Year(), 1, 1)).Days() + 1; }

// Reports the days that are milestones and weren't reported before.
void LogRetention(IAnalyticsManager& analytics, const Preference<std::set<int32_t>>& loggedDays,
                  const std::vector<int>& days, std::string (*eventName)(int day)) {
    static constexpr int Milestones[] = {1, 2, 3, 5, 7, 10, 14, 21, 28, 30, 60, 90, 120, 150, 180, 250, 360};
    // A copy of the stored set. It has to be written back after the loop, or the next start would
    // report the same days again.
    auto logged = loggedDays.Get();
    // The insertion succeeds only for a day that isn't in the set, and is tried only for
    // milestones. With days 0 to 5 and 1 and 2 already logged, 3 and 5 are reported and added,
    // while 0 and 4 leave no trace.
    for (const int day : days)
        if (std::ranges::count(Milestones, day) && logged.insert(day).second) analytics.LogRegularEvent(eventName(day));
    loggedDays.Set(logged);
}

// The count itself is left out: 4 gives 0, 1, 2, 3, and 0 gives an empty list.
std::vector<int> DaysBelow(int count) {
    std::vector<int> days;
    for (int day = 0; day < count; ++day) days.push_back(day);
    return days;
}

// The result of work that others can do without: what it throws is written as a warning.
Task<OperationResult> ResultOf(Task<> work) {
    try {
        co_await work;
        co_return OperationResult::Success;
    } catch (const std::exception& failure) {
        Log::Warning(failure);
        co_return OperationResult::Error;
    }
}

}  // namespace

void StartApplicationSessionFunction::Execute(const StartUpServices& services) {
    const auto now = Clock::Instance().LocalNow();
    DayTracker dayTracker;
    // Today has to be tracked before the retention getters are read further down.
    dayTracker.Track(now);
    const DailyDataRespository dailyData;
    dailyData.SetActiveDay(DayOfYear(now));

    const auto& session = services.Session;
    session.StartSession();
    const PlayerPrefsRepository prefs;
    // Zero stands for a time that was never stored. Once it is set, later sessions keep it, so
    // Firebase is told the same first opening at every start.
    if (session.IsFirstSession() || prefs.AppFirstOpenTime.Get() == 0)
        prefs.AppFirstOpenTime.Set(ToUnixTimestamp(Clock::Instance().UtcNow()));
    services.Firebase->SetAppFirstOpenTime(prefs.AppFirstOpenTime.Get());
    dailyData.IncrementAppOpenCount();

    auto& analytics = *services.Analytics;
    LogRetention(analytics, prefs.LoggedNDays, dayTracker.GetNDayRetentions(), DominoesEvents::NDay);
    // The tracker gives a list of days for N but a single number for R and S, which is spread over
    // all the days below it. So a jump from 4 to 8 skips no milestone: days 0 to 7 are tried, and
    // 5 and 7 go out if they are new.
    LogRetention(analytics, prefs.LoggedRDays, DaysBelow(dayTracker.GetRDayRetention()), DominoesEvents::RDay);
    LogRetention(analytics, prefs.LoggedSDays, DaysBelow(dayTracker.GetSDayRetention()), DominoesEvents::SDay);
    analytics.LogRegularEvent(DominoesEvents::AppOpen);
    if (session.IsFirstSession()) analytics.LogOneTimeEvent(DominoesEvents::FirstOpen);
}

void CriticalErrorHandlerFunction::Execute(IAppmetricaRepository& appmetrica, const std::string& placement,
                                           std::exception_ptr error) {
    EventArgs args = {{Args::Placement, placement}};
    // A null error is allowed and sends the event with its placement alone.
    if (error) args.emplace_back(Args::Message, Describe(error));
    appmetrica.LogEvent(DominoesEvents::CriticalError, args);
}

Task<> InitializeApplicationAnalyticsFunction::Execute(StartUpServices services) {
    try {
        services.Appmetrica->Initialize(services.Config->GetAppmetricaApiKey());
        // The two start side by side, so the wait is that of the slower one and not the sum.
        co_await WhenAll({services.Firebase->Initialize(), services.Facebook->Initialize()});
    } catch (const std::exception& failure) {
        Log::Warning("IInitializeApplicationAnalyticsFunction Error: " + std::string(failure.what()));
        Log::Error(failure);
    }
}

Task<> PostAttributionDataHandlerFunction::Execute(StartUpServices services) {
    // Everything below waits for this answer, even the app version. When the start stops waiting,
    // the coroutine still goes on and sets the properties once the data is there.
    const auto conversionData = co_await services.Appsflyer->GetConversationData();
    auto& ads = *services.Ads;
    auto& firebase = *services.Firebase;
    const auto version = services.Config->GetCoreAppVersion();
    ads.SetUserProperty(Args::AppVersion, version);
    firebase.SetUserProperty(Args::AppVersion, version);

    const PlayerPrefsRepository prefs;
    ads.SetUserProperty(Args::GamesPlayed, prefs.GamesPlayed.Get());
    ads.SetUserProperty(Args::RoundsPlayed, prefs.RoundsPlayed.Get());
    for (const auto& [key, value] : conversionData) {
        // Data without a name can't become a property, so it is passed over.
        if (key.empty()) continue;
        firebase.SetUserProperty(key, value);
        ads.SetUserProperty(key, value);
    }
}

void PostUserPassportDataFunction::Execute(const StartUpServices& services) {
    const auto& config = *services.Config;
    const auto cohort = config.GetCohortName();
    // A cohort "a" with configuration version 7 and app version 1.2 gives "a,7,app_version_1.2".
    const auto keywords =
        fmt::format("{},{},app_version_{}", cohort, config.GetConfigVersion(), config.GetCoreAppVersion());
    // Appsflyer must have been initialized before its id is asked for; the start does so several
    // steps earlier.
    services.Ads->PassAppsflyerAttributionId(services.Appsflyer->GetAppsflyerId());
    services.Ads->PassSearchKeywords(keywords);
    services.Firebase->SetUserProperty("cohort_name", cohort);
    Log::Message("keywords " + keywords);
}

Task<OperationResult> InitializeConfigFunction::Execute(StartUpServices services) {
    try {
        const auto& config = *services.Config;
        // The defaults are read only after this has finished. If it throws, none of the settings
        // below is touched.
        co_await services.Config->Initialize();

        auto& settings = services.Settings;
        // The true in the second field marks a default, unlike the values that SettingsModel
        // writes when the player chooses.
        settings.ActiveApplicationStyle.Set({config.GetDefaultApplicationStlye(), true});
        settings.ActiveDominoesStyle.Set({config.GetDefaultDominoesStyle(), true});
        for (const auto& option : SettingsOptions)
            if (const auto isOn = config.GetDefaultSetting(option.Value))
                settings.Of(option.Value).Set({*isOn ? OptionState::Enabled : OptionState::Disabled, true});
        co_return OperationResult::Success;
    } catch (const std::exception& failure) {
        Log::Error(failure);
        co_return OperationResult::Error;
    }
}

namespace {

// Whoever plays under the name of a social account keeps up with it. An account without a name counts as none: an
// expired login has none, and would take the player's own away.
Task<> InvalidateFacebookProfile(StartUpServices services) {
    if (!services.Facebook->IsLoggedIn()) co_return;
    const auto account = co_await services.Facebook->GetAccount();
    if (account && !account->Name.empty()) co_await services.Users->UpdateUser(account->Name, account->Avatar, "");
}

Task<> DownloadLeagueData(std::shared_ptr<ILeaguesRepository> leagues) {
    // Has to be awaited first, because the results are asked for by the id, group and season that
    // it brings. Without a league there is no second request.
    const auto league = co_await leagues->GetPlayerLeagueInfo(LoadingMode::Remote);
    if (league)
        co_await leagues->GetPlayerLeagueResults(league->Id, league->GroupId, league->Season, LoadingMode::Remote);
}

Task<> DownloadTournamentData(std::shared_ptr<ITournamentsRepository> tournaments, TournamentClass tournamentClass) {
    // The players are looked up by the id of this tournament, so the two requests can't run at
    // once.
    const auto info = co_await tournaments->GetPlayerTournamentInfo(LoadingMode::Remote, tournamentClass);
    if (info) co_await tournaments->GetTournamentPlayers(LoadingMode::Remote, info->Tournament.Id);
}

}  // namespace

Task<OperationResult> SyncUserDataFunction::Execute(StartUpServices services) {
    const auto mode = LoadingMode::Remote;
    // The parts run at the same time. Facebook has a ResultOf of its own, so its failure is only
    // logged and the sync can still be a Success; an exception that comes out of WhenAll from
    // another part makes the whole an Error.
    return ResultOf(WhenAll({WithoutResult(services.Players->GetPlayerProfile(mode, "")),
                             WithoutResult(services.Balance->GetPlayerBalance(mode)),
                             WithoutResult(services.Inbox->GetInboxMessages(mode)),
                             WithoutResult(services.GameStatistics->GetGameStatistics(mode, "")),
                             WithoutResult(ResultOf(InvalidateFacebookProfile(services)))}));
}

Task<OperationResult> DownloadCloudDataFunction::Execute(StartUpServices services) {
    const auto mode = LoadingMode::Remote;
    // League and tournament data are wrapped one by one for the same reason as Facebook above:
    // each is a chain of requests whose failure shouldn't decide the result of the whole.
    return ResultOf(
        WhenAll({WithoutResult(services.MiniGames->GetMiniGames(mode)),
                 WithoutResult(services.Shop->GetShopItems(mode, ShopItemGroup::Undefined)),
                 WithoutResult(services.Inventory->GetPlayerInventory(mode, "")),
                 WithoutResult(services.Leaderboard->GetLeaderboardPlayers(mode)),
                 WithoutResult(services.GameStatistics->GetGameStatistics(mode, "")),
                 WithoutResult(ResultOf(DownloadLeagueData(services.Leagues))),
                 WithoutResult(ResultOf(DownloadTournamentData(services.Tournaments, TournamentClass::League)))}));
}

Task<OperationResult> SyncTournamentDataFunction::Execute(TournamentClass tournamentClass) {
    // For callers that have no repositories at hand: new ones are made for this call, and the
    // tasks share their ownership.
    return Execute(tournamentClass, std::make_shared<TournamentsRepository>(), std::make_shared<LeaguesRepository>());
}

Task<OperationResult> SyncTournamentDataFunction::Execute(TournamentClass tournamentClass,
                                                          std::shared_ptr<ITournamentsRepository> tournaments,
                                                          std::shared_ptr<ILeaguesRepository> leagues) {
    // Here the tournament isn't wrapped on its own, so a failure in it does turn the result into
    // Error.
    return ResultOf(WhenAll({DownloadTournamentData(tournaments, tournamentClass),
                             WithoutResult(leagues->GetPlayerLeagueInfo(LoadingMode::Remote))}));
}

}  // namespace Tavrinomek::Common
