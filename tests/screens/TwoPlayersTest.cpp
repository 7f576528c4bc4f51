#include <regex>

#include <gmock/gmock.h>
#include <unistd.h>

#include "base/Clock.h"
#include "base/Singletons.h"
#include "cloud/DominoesCloudServices.h"
#include "core/text/Localization.h"
#include "core/time/Dates.h"
#include "platform/canvas/Label.h"
#include "platform/device/DataFolder.h"
#include "platform/rooms/RoomClient.h"
#include "presentation/IDominoesNavigator.h"
#include "repositories/GameStatisticsRepository.h"
#include "repositories/UsersRepository.h"
#include "tests/screens/ScreenPlayer.h"
#include "tests/server/TestServer.h"
#include "ui/lists/ListView.h"
#include "ui/views/BalanceView.h"
#include "ui/views/StatisticsViews.h"

namespace Tavrinomek::Common {
namespace {

// Two players on one server, each with a device of their own. The clock of all three is turned by hand.
struct TwoPlayers : testing::Test {
    TwoPlayers() {
        TurnClockTo(1'798'200'000);  // noon on the first of the season's two days
        ServerSettings settings{.Address = {.Port = 0}};
        AddCloudFunctions(settings.Functions, {.Folder = Folder / "server", .Now = [this] { return Now(); }});
        Service = StartTestServer(std::move(settings));
    }
    ~TwoPlayers() override {
        Singletons::Clear();
        std::filesystem::remove_all(Folder);
    }

    // The game starts on the device of that player, with its menu or with a message.
    void Enter(const std::string& name) {
        const DateTime now = Clock::Instance().UtcNow();
        Singletons::Clear();
        DataFolder::Use(Folder / name);
        Clock::Instance().SetUtcNow(now);
        WorkInFrames(Service);
        RoomClient::Instance().SetServer(Service->Address());
        Player = ScreenPlayer();
        Scenes::Instance().Load("Launcher");
        ASSERT_TRUE(Player.WaitUntil([&] { return Player.Sees("Home") || Player.Sees("Continue"); }));
    }
    void EnterForTheFirstTime(const std::string& name) {
        Enter(name);
        Complete(std::make_shared<UsersRepository>()->UpdateUser(name, "Fox", "SE")).Result();
    }

    // So many points in a long evening.
    void Win(int score) {
        constexpr int mostOfGame = 500;
        for (; score > mostOfGame; score -= mostOfGame) Win(mostOfGame);
        const GameResult won{.PlayedGame = GameId::Draw,
                             .GameMode = GameMode::Online,
                             .IsWin = true,
                             .FinalGameScore = score,
                             .TotalRouns = 3,
                             .RoundsWon = 2,
                             .GameDuration = TimeSpan::FromSeconds(90)};
        Await(std::make_shared<GameStatisticsRepository>()->PostGameResult(won, TaskFromResult(true)));
        TurnClockTo(Now() + 90);
    }

    void OpenProfile() { Player.Tap(Vector2{-460, 860}); }
    void OpenLeaderboard() { Player.Tap(Vector2{320, 836}); }

    // What can be read of Ann and Bob in the ranking on the screen.
    std::vector<std::string> RowsOfBoth() {
        Player.Wait(0.3);  // until the page before has faded
        std::vector<std::string> rows;
        Player.WaitUntil([&] {
            rows = {RowOf("Ann"), RowOf("Bob")};
            return !rows[0].empty() && !rows[1].empty();
        });
        return rows;
    }
    std::string RowOf(const std::string& name) const {
        const auto* list = Player.Find<ListView>([](auto&) { return true; });
        if (!list) return "";
        for (const auto& row : list->Content()->Children())
            if (const auto texts = TextsIn(*row); std::ranges::count(texts, name)) return Join(texts);
        return "";
    }
    // All that stands on the pages, without the frame of the menu and without dialogs.
    static std::string Pages() {
        std::vector<std::string> texts;
        for (const auto* root : Scenes::Instance().Roots())
            if (root->Scene().Name().ends_with("Fragment"))
                for (const auto& text : TextsIn(*root)) texts.push_back(text);
        std::ranges::sort(texts);  // the rows of a list lie in any order
        const std::regex countdown(R"( ?\d+[dhms]\b)");
        return std::regex_replace(Join(texts), countdown, "");
    }
    // By the cloud's clock, from which that of the device differs once somebody has set it.
    int64_t Now() const { return ToUnixTimestamp(Clock::Instance().UtcNow() - DeviceAhead); }
    void TurnClockTo(int64_t time) { Clock::Instance().SetUtcNow(ToDateTime(time) + DeviceAhead); }
    void SetDeviceClock(double by) {
        Clock::Instance().SetUtcNow(Clock::Instance().UtcNow() + TimeSpan::FromSeconds(by));
        DeviceAhead = DeviceAhead + TimeSpan::FromSeconds(by);
    }
    // All games of the player whose profile is open.
    std::string Statistics() {
        const GameStatisticsSectionView* section = nullptr;
        Player.WaitUntil([&] { return section = Player.Find<GameStatisticsSectionView>([](auto&) { return true; }); });
        return section ? Join(TextsIn(section->Object())) : "";
    }
    static std::vector<std::string> TextsIn(const SceneObject& object) {
        std::vector<std::string> texts;
        for (const auto* label : object.FindAllInChildren<Label>())
            if (label->Object().IsActiveInHierarchy()) texts.push_back(label->Text());
        return texts;
    }
    static std::string Join(const std::vector<std::string>& texts) { return fmt::format("{}", fmt::join(texts, ", ")); }

    static std::string Chips() {
        const auto wallet = Await(DominoesCloudServices::Instance().Wallets->Get()).result->wallet;
        return ToReadableNumber(std::ranges::find(*wallet, "chips", &MoneyData::currencyId)->amount);
    }

    const std::filesystem::path Folder = std::filesystem::path(testing::TempDir()) / fmt::format("two-{}", getpid());
    static constexpr int64_t Day = 86400;
    TimeSpan DeviceAhead;  // of the cloud
    std::shared_ptr<Server> Service;
    ScreenPlayer Player;
};

TEST_F(TwoPlayers, SeeTheSameOfEachOtherOverADayAndASeason) {
    using testing::ElementsAre;
    using testing::EndsWith;
    EnterForTheFirstTime("Ann");
    Win(60'000);
    EnterForTheFirstTime("Bob");
    Win(40'000);
    Win(10'000);
    for (const std::string name : {"Bob", "Ann"}) {
        SCOPED_TRACE(name);
        Enter(name);
        OpenLeaderboard();
        EXPECT_THAT(RowsOfBoth(), ElementsAre("1, Ann, 1, 1,500, 60,000", "2, Bob, 500, 50,000"));
        Player.Tap("Month");
        EXPECT_THAT(RowsOfBoth(), ElementsAre("1, Ann, 5, 10,000, 60,000", "2, Bob, 3, 5,000, 50,000"));
        Player.Tap("All time");
        EXPECT_TRUE(Player.SeesSoon("50,000"));
        EXPECT_THAT(RowsOfBoth(), ElementsAre(EndsWith("Ann, 60,000"), EndsWith("Bob, 50,000")));
        Player.Tap("Tourneys");
        Player.Tap("Draw");
        EXPECT_THAT(RowsOfBoth(), ElementsAre("1, Ann, 500, 60,000", "2, Bob, 200, 50,000"));
        Player.Tap("On the way up");
        ASSERT_TRUE(Player.SeesSoon("Gold 3"));
        EXPECT_THAT(RowsOfBoth(), ElementsAre("1, Ann, 1, 3,000, 60,000", "2, Bob, 1, 800, 50,000"));
    }

    TurnClockTo(Now() + 3 * Day / 2);  // the season is over
    Enter("Ann");
    for (const char* ended : {"Daily tournament", "League tournament", "Draw Dominoes", "You’ve moved up a league!"}) {
        ASSERT_TRUE(Player.SeesSoon(ended));
        Player.Wait(1);
        Player.Tap("Continue");
    }
    EXPECT_EQ(Chips(), "6,500");
    EXPECT_TRUE(Player.SeesSoon("6,500"));
    OpenProfile();
    const std::string statistics = Statistics();
    EXPECT_THAT(statistics, testing::HasSubstr("60,000"));
    EXPECT_TRUE(Player.SeesSoon("Play online to join this season."));

    Enter("Bob");
    Player.PressEscape();
    EXPECT_TRUE(Player.SeesSoon(Chips()));
    OpenLeaderboard();
    Player.Tap("Month");
    Player.Tap("Ann");
    EXPECT_EQ(Statistics(), statistics);
    EXPECT_TRUE(Player.SeesSoon("2")) << "Ann's league";
}

TEST_F(TwoPlayers, FindEachPageTrueThatWasLeftOpenOverMidnight) {
    const auto openTab = [this](const char* page, const char* tab) {
        return [=, this] {
            page ? Player.Tap(page) : OpenLeaderboard();
            Player.Tap(tab);
        };
    };
    struct Page {
        const char* Name;
        double ClockIsSetBy;  // in seconds, shortly before midnight
        std::function<void()> Open;
    };
    const Page pages[] = {
        {"home", 0.3, [this] { Player.Tap("Home"); }},
        {"day", -0.3, [this] { OpenLeaderboard(); }},
        {"month", 10, openTab(nullptr, "Month")},
        {"all time", -10, openTab(nullptr, "All time")},
        {"tournament", -3600, openTab("Tourneys", "Draw")},
        {"league", 3600, [] { IDominoesNavigator::Instance().OpenMainMenu(MainMenuPage::League, false); }},
        {"profile", double(Day), [this] { OpenProfile(); }},
    };
    EnterForTheFirstTime("Bob");
    EnterForTheFirstTime("Ann");
    for (const auto& [name, clockIsSetBy, open] : pages) {
        SCOPED_TRACE(name);
        Win(30'000);  // so that her row is the first and no list has to move
        open();
        Player.Wait(2);
        TurnClockTo((Now() / Day + 1) * Day - 3);
        Player.Wait(2);
        SetDeviceClock(clockIsSetBy);
        Player.Wait(3);
        const std::string seen = Pages();
        ASSERT_TRUE(Player.SeesSoon("Continue")) << "the prize of the day";
        const auto* purse = Player.Find<BalanceView>([](auto&) { return true; });
        EXPECT_NE(purse->Object().FindInChildren<Label>()->Text(), Chips()) << "it arrives when it is given";
        Player.PressEscape();
        EXPECT_TRUE(Player.SeesSoon(Chips()));
        Player.Tap("Shop");
        Player.Wait(1);
        open();
        Player.Wait(2);
        EXPECT_EQ(seen, Pages());
    }
}

}  // namespace
}  // namespace Tavrinomek::Common
