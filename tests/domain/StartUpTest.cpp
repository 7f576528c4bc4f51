/*
 * Runs the whole start of the application over fakes and checks its order, its length and what
 * survives a failing service. The fixture starts a model, moves the frame loop on until completion
 * is reported and returns the seconds that passed. Meanwhile the fakes write to a common journal,
 * which each start empties first, so counts and positions belong to the latest start. The last
 * tests skip the model and call the session step directly with a clock they set themselves.
 * Preferences last through a test, so a second start in it meets a player who has been here
 * before.
 */
#include <gtest/gtest.h>

#include "base/Clock.h"
#include "base/FrameLoop.h"
#include "base/Log.h"
#include "core/time/Dates.h"
#include "domain/startup/ApplicationInitializationModel.h"
#include "repositories/GameStatisticsRepository.h"
#include "repositories/HostSettingsRepository.h"
#include "repositories/LeaderboardRepository.h"
#include "repositories/TournamentsRepository.h"
#include "storage/database/DatabaseRepository.h"
#include "storage/notifications/NotificationsRepository.h"
#include "storage/stores/EnvironmentRepository.h"
#include "storage/stores/LocalizationRepository.h"
#include "storage/stores/PlayerPrefsRepository.h"
#include "tests/domain/Fakes.h"

namespace Tavrinomek::Common {
namespace {

// There is no task that could fail here, so a failing mood has to take effect inside Note itself.
struct FakeDatabase : IDatabaseRepository, FakeService {
    void Initialize() override { Note("database"); }
};

// Setting up returns a task and can therefore hang, while scheduling is over at once. The two
// modes write different lines, so the journal tells which one was used.
struct FakeNotifications : INotificationsRepository, FakeService {
    Task<> Initialize() override { return Answer("notifications"); }
    void ScheduleLocalNotifications(bool fastMode) override { Note(fastMode ? "fast reminders" : "reminders"); }
};

struct FakeEnvironment : IEnvironmentRepository, FakeService {
    void Initialize() override { Note("environment"); }
    std::vector<std::string> GetApplicationStyles() const override { return {}; }
    std::vector<std::string> GetDominoesStyles() const override { return {}; }
};

// Keeps the real repository and leaves out just its setup.
struct FakeLocalization : LocalizationRepository {
    void Initialize() override {}
};

// The default host is noted with its value, and the tests use that line as a sign that the start
// got almost to its end.
struct FakeHostSettings : IHostSettingsRepository, FakeService {
    void SetDefaultHost(const std::string& host) override { Note("host " + host); }
    void SetActiveHost(const std::string&) override {}
    std::vector<CloudHost> GetCloudHosts() const override { return {}; }
};

struct FakeGameStatistics : IGameStatisticsRepository, FakeService {
    // Reads that belong to the start go through Answer and follow the mood of the fake. Posting a
    // result isn't part of it and succeeds at once.
    Task<std::vector<GameStatistics>> GetGameStatistics(LoadingMode, std::string) override {
        return Answer("statistics", std::vector<GameStatistics>());
    }
    Task<bool> PostGameResult(GameResult, Task<bool>) override { return TaskFromResult(true); }
    void SetLossByLeaving(std::optional<GameResult>) override {}
};

struct FakeTournaments : ITournamentsRepository, FakeService {
    Task<bool> RegisterPlayerInTournaments(GameId, GameMode) override { return TaskFromResult(true); }
    Task<std::optional<PlayerTournamentInfo>> GetPlayerTournamentInfo(LoadingMode, TournamentClass) override {
        return Answer("tournament", std::optional<PlayerTournamentInfo>());
    }
    Task<std::vector<TournamentPlayer>> GetTournamentPlayers(LoadingMode, std::string) override {
        return Answer("tournament players", std::vector<TournamentPlayer>());
    }
};

struct FakeLeaderboard : ILeaderboardRepository, FakeService {
    Task<std::vector<TournamentPlayer>> GetLeaderboardPlayers(LoadingMode) override {
        return Answer("leaderboard", std::vector<TournamentPlayer>());
    }
};

// The fakes that tests steer are members of their own. The others are created inside Services,
// where nobody needs to reach them.
struct StartUp : testing::Test {
    const std::shared_ptr<FakeDatabase> Database = std::make_shared<FakeDatabase>();
    const std::shared_ptr<FakeEnvironment> Environment = std::make_shared<FakeEnvironment>();
    const std::shared_ptr<FakeConfig> Config = std::make_shared<FakeConfig>();
    const std::shared_ptr<FakeNotifications> Notifications = std::make_shared<FakeNotifications>();
    const std::shared_ptr<FakeAppmetrica> Appmetrica = std::make_shared<FakeAppmetrica>();
    const std::shared_ptr<FakeAppsflyer> Appsflyer = std::make_shared<FakeAppsflyer>();
    const std::shared_ptr<FakeFirebase> Firebase = std::make_shared<FakeFirebase>();
    const std::shared_ptr<FakeFacebook> Facebook = std::make_shared<FakeFacebook>();
    const std::shared_ptr<FakeAds> Ads = std::make_shared<FakeAds>();
    const std::shared_ptr<FakePlayers> Players = std::make_shared<FakePlayers>();
    const std::shared_ptr<FakeBalance> Balance = std::make_shared<FakeBalance>();

    // Has to stay below the fakes: members are initialized in the order of their declaration, and
    // this one copies their pointers.
    const StartUpServices Services = {.Database = Database,
                                      .Environment = Environment,
                                      .Localization = std::make_shared<FakeLocalization>(),
                                      .Config = Config,
                                      .HostSettings = std::make_shared<FakeHostSettings>(),
                                      .Notifications = Notifications,
                                      .Analytics = std::make_shared<FakeAnalytics>(),
                                      .Appmetrica = Appmetrica,
                                      .Appsflyer = Appsflyer,
                                      .Firebase = Firebase,
                                      .Facebook = Facebook,
                                      .Ads = Ads,
                                      .Players = Players,
                                      .Users = std::make_shared<FakeUsers>(),
                                      .Balance = Balance,
                                      .Inbox = std::make_shared<FakeInbox>(),
                                      .GameStatistics = std::make_shared<FakeGameStatistics>(),
                                      .Leagues = std::make_shared<FakeLeagues>(),
                                      .Tournaments = std::make_shared<FakeTournaments>(),
                                      .Leaderboard = std::make_shared<FakeLeaderboard>(),
                                      .MiniGames = std::make_shared<FakeMiniGames>(),
                                      .Shop = std::make_shared<FakeShop>(),
                                      .Inventory = std::make_shared<FakeInventory>()};
    std::shared_ptr<ApplicationInitializationModel> Model;

    // How many seconds the player waits for the menu.
    double Start() { return Start(Services); }
    double Start(const StartUpServices& services) {
        Journal::Take();
        Model = std::make_shared<ApplicationInitializationModel>(services);
        bool isCompleted = false;
        // Attached before the start, because with quick services completion could be reported
        // before a later subscriber is there.
        Model->OnInitializationCompleted().Subscribe(Bind([&] { isCompleted = true; }));
        const double start = Clock::Instance().RealSinceStart();
        const auto seconds = [start] { return Clock::Instance().RealSinceStart() - start; };
        // The second call must not begin another start, or lines that are expected once would
        // appear twice. The loop after it gives up at 60 seconds, twice the longest wait expected
        // here, so a start that doesn't end fails on its time instead of hanging the tests.
        Model->InitializeApplication();
        Model->InitializeApplication();
        while (!isCompleted && seconds() < 60) FrameLoop::Instance().RunFor(0.05);
        return seconds();
    }
    size_t CompletedSteps() const {
        size_t steps = 0;
        // The state is handed over on subscribing, so the number is known before this returns.
        // Without a state it would be 0.
        Model->OnInitializationStateChanged().Once().Subscribe(
            Bind([&](const InitializationState& state) { steps = state.CompletedSteps.size(); }));
        return steps;
    }
    // Looks for the whole line and takes its first appearance. A line that isn't there gets the
    // length of the journal, which lies behind each real position.
    static int Position(const std::string& line) {
        return int(std::ranges::find(Journal::All(), line) - Journal::All().begin());
    }
};

TEST_F(StartUp, TakesNoTimeOnAGoodDayAndBringsEverythingUpInItsOrder) {
    // The entry without a key must be dropped, while the campaign has to turn up among the
    // properties of the ads below.
    Appsflyer->ConversionData = {{"", "x"}, {"campaign", "spring"}};
    EXPECT_LT(Start(), 0.5);
    EXPECT_TRUE(Model->IsApplicationInitialized().Get());
    EXPECT_EQ(CompletedSteps(), 5);

    // Starting at -1 lets the first step stand at position 0. From there on each step has to come
    // strictly after the one before, while other lines may lie between them.
    int previous = -1;
    for (const char* step : {"database", "environment", "analytics", "platform", "app_open", "first_open once",
                             "remote profile", "consent", "attribution", "attribution data", "config", "ads",
                             "notifications", "host https://cloud", "reminders"}) {
        EXPECT_LT(previous, Position(step)) << step;
        previous = Position(step);
    }
    EXPECT_EQ(Journal::Count("leaderboard"), 1) << "a new player finds the pages filled";
    EXPECT_EQ(Ads->Properties, (std::map<std::string, std::string>{{"app_version", "v3"},
                                                                   {"attribution", "attribution-id"},
                                                                   {"campaign", "spring"},
                                                                   {"games_played", "0"},
                                                                   {"keywords", "A,7,app_version_v3"},
                                                                   {"rounds_played", "0"}}));
    EXPECT_EQ(SettingsRepository::Instance().Music.Get().Value, OptionState::Disabled);
    EXPECT_EQ(SettingsRepository::Instance().ActiveDominoesStyle.Get().Value, "ClassicBlack");
}

TEST_F(StartUp, EndsWhateverFailsOrKeepsSilent) {
    // A row makes one service misbehave and tells how long the player then waits, how many steps
    // are complete at that moment and whether the start reached its last step. Failures cost no
    // time. Silence costs the time limit of the service, and for the ads two unanswered questions
    // add up to 6 seconds. A silent configuration leaves its step open, hence 4, though the start
    // goes on. Just the failed look ends it early, after 2 steps, and even then completion is
    // reported.
    struct Case {
        const char* Name;
        FakeService& Service;
        Mood Mood;
        double Seconds;
        size_t Steps;  // of five
        bool IsWhole;  // up to the last step
    };
    const Case cases[] = {
        {"attribution data never come", *Appsflyer, Mood::Silent, 3, 5, true},
        {"the configuration never comes", *Config, Mood::Silent, 10, 4, true},
        {"the configuration fails", *Config, Mood::Failing, 0, 5, true},
        {"neither the question for consent nor the ads ever come", *Ads, Mood::Silent, 6, 5, true},
        {"the ads fail", *Ads, Mood::Failing, 0, 5, true},
        {"the player's data never come", *Players, Mood::Silent, 10, 5, true},
        {"the player's data fail", *Balance, Mood::Failing, 0, 5, true},
        {"the social network fails", *Facebook, Mood::Failing, 0, 5, true},
        {"the social network is silent", *Facebook, Mood::Silent, 3, 5, true},
        {"the reminders are silent", *Notifications, Mood::Silent, 3, 5, true},
        {"the cache can't be opened", *Database, Mood::Failing, 0, 5, true},
        {"the look can't be set up", *Environment, Mood::Failing, 0, 2, false},
    };
    for (const auto& [name, service, mood, seconds, steps, isWhole] : cases) {
        // A new capture for each row, so the failure of an earlier one can't pass for this one's.
        const LogCapture log;
        service.Mood = mood;
        EXPECT_NEAR(Start(), seconds, 0.5) << name;
        EXPECT_EQ(CompletedSteps(), steps) << name;
        // The flag is compared as a number: true asks for exactly one such line, false for none.
        EXPECT_EQ(Journal::Count("host https://cloud"), isWhole) << name;
        EXPECT_EQ(Journal::Count("reminders"), isWhole) << name;
        if (mood == Mood::Failing) EXPECT_TRUE(log.Contains("failed")) << name;
        // The rows share the fixture's fakes, so a mood left behind would spoil the rows after it.
        service.Mood = Mood::Fine;
    }
}

TEST_F(StartUp, TakesTenSecondsWhenNobodyAnswers) {
    // One after another, the limits in the table above would take 3 + 10 + 6 + 10 + 3 + 3 = 35
    // seconds. Ten means that the waits overlap and the longest one decides.
    for (FakeService* service : std::initializer_list<FakeService*>{Appsflyer.get(), Config.get(), Ads.get(),
                                                                    Players.get(), Facebook.get(), Notifications.get()})
        service->Mood = Mood::Silent;
    EXPECT_NEAR(Start(), 10, 0.5);
}

TEST_F(StartUp, HardlyWaitsForTheCloudWhenItKnowsThePlayer) {
    // A cached profile alone doesn't shorten the wait, since the balance is missing too. Once the
    // balance answers, the silent configuration holds a known player up for about 1.5 seconds
    // instead of 10.
    Players->Cached = ProfileOf("Ann", "", "");
    Balance->Mood = Config->Mood = Mood::Silent;
    EXPECT_NEAR(Start(), 10, 0.5) << "their purse isn't known yet";
    Balance->Mood = Mood::Fine;
    EXPECT_NEAR(Start(), 1.5, 0.3);
}

TEST_F(StartUp, TheRealServicesComeUpWithoutACloud) {
    // The usual services replace the fakes here, so the environment is created before they are
    // used. They don't write to the journal, which is why the log has to show that the game was
    // opened.
    DominoesEnvironment::Create();
    const LogCapture log;
    EXPECT_LT(Start(StartUpServices::Usual()), 0.5);
    EXPECT_EQ(CompletedSteps(), 5);
    EXPECT_TRUE(log.Contains("app_open"));
}

TEST_F(StartUp, GoesOnInTheBackgroundWhenThePlayerHasWaitedLongEnough) {
    Ads->IsConsentNeeded = true;
    // The ads fall silent at the moment the form opens, like a player who is still reading it. An
    // open form isn't cut off after a few seconds as a silent service is, so it takes the limit of
    // 30 seconds for the whole start to let the player through.
    const auto reading = Ads->OnConsentFormOpen().Subscribe(Bind([this] { Ads->Mood = Mood::Silent; }));
    Firebase->LastLink.LinkType = DynamicLinkType::LobbyInvite;
    Firebase->LastLink.LobbyRoomId = "room";
    const LogCapture log;
    EXPECT_NEAR(Start(), 30, 0.5);
    EXPECT_TRUE(log.Contains("AppInitialization: Expected Initialization Performed!"));
    EXPECT_EQ(Model->LobbyInviteRoom().Get(), "room") << "the friend waits, whatever else is missing";
    EXPECT_EQ(Journal::Count("lobby_invite_install"), 1);
    // The step with the ads is still open when the menu appears.
    EXPECT_EQ(CompletedSteps(), 4);

    // The mood changes first, so that calls made after the held answer succeed as well. The
    // remaining step then completes in the background, and the invitation that was already handled
    // isn't reported a second time.
    Ads->Mood = Mood::Fine;
    Ads->AnswerNow();
    FrameLoop::Instance().RunFor(1);
    EXPECT_EQ(CompletedSteps(), 5);
    EXPECT_EQ(Journal::Count("appodeal_consent_dialog_result personalized_ads_enabled=False"), 1);
    EXPECT_EQ(Journal::Count("lobby_invite_install"), 1);
}

TEST_F(StartUp, AnExpiredSocialAccountDoesntTakeThePlayersName) {
    // The player counts as logged in, but the account has no name. Sending it would replace the
    // player's name with an empty one, so nothing may be sent until the account has a name again.
    Facebook->IsIn = true;
    Facebook->Account->Name = "";
    Start();
    EXPECT_EQ(Journal::Count("user ,https://picture,"), 0);
    Facebook->Account->Name = "Ann Social";
    Start();
    EXPECT_EQ(Journal::Count("user Ann Social,https://picture,"), 1);
}

// The days of a calendar on which the game is opened, and the milestones that each of them reaches.
TEST_F(StartUp, TellsHowFaithfullyThePlayerComesBack) {
    const auto open = [this](DateTime localTime) {
        // Local time is two hours ahead of UTC, and days are counted by the local calendar. One
        // minute past midnight on 31 December is still 22:01 on the 30th in UTC, yet it must count
        // as a new day.
        Clock::Instance().SetLocalOffset(TimeSpan::Of(0, 2, 0, 0));
        Clock::Instance().SetUtcNow(localTime - TimeSpan::Of(0, 2, 0, 0));
        Journal::Take();
        StartApplicationSessionFunction::Execute(Services);
        std::string days;
        // Milestone lines have a single character before "_day_", so other lines of the session
        // are left out. The order of the journal is kept.
        for (const auto& line : Journal::All())
            if (line.find("_day_") == 1) days += line + " ";
        return days;
    };
    EXPECT_EQ(open({2030, 12, 30, 9}), "");
    EXPECT_EQ(open({2030, 12, 30, 23, 59}), "") << "the same day";
    EXPECT_EQ(open({2030, 12, 31, 0, 1}), "n_day_1 s_day_1 ") << "two minutes later";
    EXPECT_EQ(open({2031, 1, 1, 0, 1}), "n_day_2 r_day_1 s_day_2 ") << "a new month and year";
    EXPECT_EQ(open({2030, 12, 31, 12}), "") << "a clock set back brings nothing new";
    // From 30 December to 29 January is 30 days, hence n_day_30. The day before wasn't played, so
    // there is no s_day line.
    EXPECT_EQ(open({2031, 1, 29, 8}), "n_day_30 r_day_2 ") << "a gap ends the run of days";
    // The run of days stands at one again, but s_day_1 was already told on 31 December.
    EXPECT_EQ(open({2031, 1, 30, 8}), "r_day_3 ") << "and no milestone is told twice";
}

TEST_F(StartUp, RemembersWhenTheGameWasFirstOpened) {
    Clock::Instance().SetUtcNow({2030, 5, 1, 12});
    StartApplicationSessionFunction::Execute(Services);
    const auto firstOpen = ToUnixTimestamp({2030, 5, 1, 12});
    EXPECT_EQ(PlayerPrefsRepository().AppFirstOpenTime.Get(), firstOpen);

    // Removes the lines of the first opening, so the count at the end is about the second one
    // alone.
    Journal::Take();
    Clock::Instance().SetUtcNow({2030, 5, 2, 12});
    // New session data stands for the next launch of the game, while the preferences stay. The
    // time of the first opening must come from those and not be replaced by 2 May.
    SessionDataRepository nextSession;
    // This step gets by with the three services named here. The others keep their default values.
    StartApplicationSessionFunction::Execute(
        {.Analytics = Services.Analytics, .Firebase = Firebase, .Session = nextSession});
    EXPECT_EQ(PlayerPrefsRepository().AppFirstOpenTime.Get(), firstOpen);
    EXPECT_EQ(Journal::Count("first_open once"), 0);
}

}  // namespace
}  // namespace Tavrinomek::Common
