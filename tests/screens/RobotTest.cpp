#include "base/Clock.h"
#include "base/Log.h"
#include "base/Random.h"
#include "cloud/ClientData.h"
#include "cloud/CloudNews.h"
#include "cloud/HostProvider.h"
#include "core/text/Localization.h"
#include "platform/canvas/Display.h"
#include "platform/canvas/Graphic.h"
#include "platform/canvas/Label.h"
#include "platform/input/Button.h"
#include "platform/rooms/RoomClient.h"
#include "presentation/IDominoesNavigator.h"
#include "repositories/BalanceRepository.h"
#include "server/cloud/CloudDatabase.h"
#include "storage/stores/PlayerPrefsRepository.h"
#include "storage/stores/RuntimeConfig.h"
#include "tests/screens/BadNetwork.h"
#include "tests/screens/ScreenPlayer.h"
#include "tests/server/TestServer.h"

namespace Tavrinomek::Common {
namespace {

// Taps on whatever can be tapped, without knowing what it is for.
class Robot {
public:
    void Act() {
        const int choice = Random::Instance().Range(0, 20);
        if (choice == 0) return _player.PressEscape();
        if (choice == 1) return _player.Drag(AnyPlace(), AnyPlace());
        if (choice < 8 && _player.CanMove()) return _player.MakeMove();
        if (const auto* button = AnyButton()) {
            _tapped = button->Object().Name();
            _player.Tap(ScreenPlayer::PlaceOf(*button));
        }
    }
    // On whatever the page offers, with two fingers at the same time, and once more at once.
    void TapEverythingTwice() {
        const auto leadsElsewhere = [](const Button& button) {
            return button.Object().Name() == "NavItem" || ScreenPlayer::PlaceOf(button).Y > 740;
        };
        if (const auto* button = AnyButton(leadsElsewhere)) {
            const Vector2 place = ScreenPlayer::PlaceOf(*button);
            for (int time = 0; time < 2; ++time) _player.TapWithTwoFingers(place);
        }
    }
    const std::string& Tapped() const { return _tapped; }  // at last
    void Wait() { _player.Wait(Random::Instance().Range(0, 10) / 10.0); }

private:
    static Vector2 AnyPlace() {
        return {float(Random::Instance().Range(-540, 540)), float(Random::Instance().Range(-960, 960))};
    }

    static Button* AnyButton(const std::function<bool(const Button&)>& isLeftOut = [](auto&) { return false; }) {
        std::vector<Button*> buttons;
        for (auto* root : Scenes::Instance().Roots())
            for (auto* button : root->FindAllInChildren<Button>()) {
                const auto* touched = Display::Instance().Touched(ScreenPlayer::PlaceOf(*button));
                const bool canBeTapped = touched && touched->Object().FindInParents<Button>() == button;
                if (canBeTapped && !isLeftOut(*button)) buttons.push_back(button);
            }
        return buttons.empty() ? nullptr : buttons[Random::Instance().Range(0, int(buttons.size()))];
    }

    ScreenPlayer _player;
    std::string _tapped;
};

// ./test_screens --gtest_filter=Screens.* --gtest_random_seed=7 goes another way.
TEST(Screens, WithstandTenMinutesOfRandomTaps) {
    Random::Instance().Seed(GTEST_FLAG_GET(random_seed));
    const LogCapture log;
    const auto server = StartTestServer();
    RoomClient::Instance().SetServer(server->Address());
    Scenes::Instance().Load("Launcher");
    Robot robot;
    for (int errors = 0; Clock::Instance().RealSinceStart() < 600;) {
        robot.Act();
        robot.Wait();
        if (std::exchange(errors, log.Count(LogLevel::Error)) == errors) continue;
        const auto lines = log.Lines();
        const auto error = std::ranges::find(lines.rbegin(), lines.rend(), LogLevel::Error, &LogLine::Level);
        ADD_FAILURE() << "after a tap on " << robot.Tapped() << ": " << error->Text;
    }
}

enum class Network { Good, Bad };

struct QuickFingers : testing::TestWithParam<Network> {
    QuickFingers() {
        Random::Instance().Seed(GTEST_FLAG_GET(random_seed));
        RoomClient::Instance().SetServer(server->Address());
        if (GetParam() == Network::Bad) DefaultHostProvider::Instance().SetActiveHost(network.Host());
        PlayerPrefsRepository().GamesStarted.Set(100);  // the wheel is offered
        Scenes::Instance().Load("Launcher");
        EXPECT_TRUE(player.WaitUntil([this] { return player.Sees("1,000"); }, 600));  // several answers may get lost
        player.WaitUntil([this] { return network.IsQuiet(); });  // an answer from before would know no gift
        cloud.Execute("PRAGMA busy_timeout = 20000");            // the server writes, too
        cloud.InTransaction([&] { MakeRich(); });
        CloudNews::Instance().AskAgain();
    }
    void MakeRich() {
        const std::string userId = ClientData::UserId();
        for (const auto& [currency, amount] : {std::pair("chips", 20'000), std::pair("tickets", 50)}) {
            cloud.Bookings.Insert({userId, currency, amount, "gift", 0});
            cloud.Execute("UPDATE BALANCES SET AMOUNT = AMOUNT + ? WHERE CURRENCY_ID = ?", {amount, currency});
        }
        for (const char* id : {"one", "two", "three"})
            cloud.Messages.Insert({userId, id, 1, ToJson(MessageData{.id = id, .event = "leagueEnd"})});
    }

    void GoTo(MainMenuPage page) {
        IDominoesNavigator::Instance().OpenMainMenu(page, false);
        player.Wait(1);
        for (int dialogs = 0; dialogs < 5 && !player.Sees("Shop"); ++dialogs) {
            player.PressEscape();
            const Vector2 closeButton(-450, 850);
            player.Tap(closeButton);
            player.Wait(1);
        }
    }

    // Once nothing has been under way for a while, the purse is what the server has booked. Frames in which nothing
    // happens are so quick that a request needs many of them to get through the machine, so both clocks count.
    void ExpectTruth() {
        struct Moment {
            double InGame = Clock::Instance().RealSinceStart();
            std::chrono::steady_clock::time_point OnTheWall = std::chrono::steady_clock::now();
        };
        Moment quietSince;
        const auto isSettled = [&] {
            const Moment now;
            if (!network.IsQuiet()) quietSince = now;
            return now.InGame - quietSince.InGame > 5 &&
                   now.OnTheWall - quietSince.OnTheWall > std::chrono::milliseconds(50);
        };
        ASSERT_TRUE(player.WaitUntil(isSettled, 50'000));
        const bool isAtTable = Scenes::Instance().Find("Game").IsValid();  // where nobody looks into their purse
        if (isAtTable) return;
        const auto seen = std::make_shared<BalanceRepository>()->GetPlayerBalance();
        for (const auto& [currency, name] :
             {std::pair(CurrencyId::Chips, "chips"), std::pair(CurrencyId::Tickets, "tickets")})
            EXPECT_EQ(seen.GetCurrencyAmount(currency),
                      Ask(fmt::format("AMOUNT FROM BALANCES WHERE CURRENCY_ID = '{}'", name)));
    }

    int64_t Ask(const std::string& question) {
        int64_t answer = 0;
        cloud.Select("SELECT " + question, {}, [&](const SqlRow& row) { answer = row.GetInteger(0); });
        return answer;
    }
    int64_t Booked(const std::string& reason) {
        return Ask("COUNT(*) FROM BOOKINGS WHERE REASON LIKE '" + reason + "'");
    }
    int64_t Reported(const std::string& event) const {
        return std::ranges::count_if(log.Lines(),
                                     [&](const auto& line) { return line.Text.ends_with("event " + event); });
    }

    const LogCapture log;
    const std::shared_ptr<Server> server = StartTestServer();
    BadNetwork network{server->Address()};
    CloudDatabase cloud{DataFolder::Path() / "server", 0};
    ScreenPlayer player;
};

TEST_P(QuickFingers, PayOnceAndGetEverythingOnce) {
    struct Place {
        MainMenuPage Page;
        const char* Button = "";
        double Seconds = 1;  // until what it opens is there
    };
    constexpr Place places[] = {{MainMenuPage::Shop},
                                {MainMenuPage::Shop, "Play"},
                                {MainMenuPage::Shop, "Read and win", 7},
                                {MainMenuPage::Inventory, "Tiles"},
                                {MainMenuPage::Inventory, "Theme"},
                                {MainMenuPage::Tourney, "Play online"},
                                {MainMenuPage::Profile}};
    if (GetParam() == Network::Good) {
        while (player.WaitUntil([this] { return player.Sees("Continue"); }, 3)) player.Tap("Continue");
        GoTo(MainMenuPage::Shop);
        player.Tap("Collect");  // the robot may not find it
    }
    Robot robot;
    for (int round = 0; round < 2; ++round)
        for (const auto& place : places) {
            GoTo(place.Page);
            if (player.Sees(place.Button)) player.Tap(place.Button);
            player.Wait(place.Seconds);
            for (int i = 0; i < 6; ++i) {
                robot.TapEverythingTwice();
                player.Wait(Random::Instance().Range(0, 4));
            }
            ExpectTruth();
        }

    const auto most =
        Ask("MAX(TIMES) FROM (SELECT COUNT(*) AS TIMES FROM BOOKINGS WHERE REASON LIKE 'shop-%' OR "
            "REASON = 'free-100' GROUP BY REASON)");
    EXPECT_LE(most, 1);
    if (GetParam() == Network::Good) EXPECT_EQ(most, 1);
    GoTo(MainMenuPage::Home);
    ExpectTruth();
    const auto chips = ToReadableNumber(Ask("AMOUNT FROM BALANCES WHERE CURRENCY_ID = 'chips'"));
    const auto isShown = [&] {
        return player.Find<Label>([&](auto& text) { return text.Text() == chips; }) != nullptr;
    };
    EXPECT_TRUE(player.WaitUntil(isShown, 60));  // the news may have brought a dialog, which covers it
    EXPECT_EQ(Booked("jackpot"), Booked("jp-%"));
    EXPECT_LE(Booked("jackpot"), Reported("jackpot_play"));
    EXPECT_LE(Booked("ad-%"), Reported("ad_mini_game_watched_ad"));
    EXPECT_LE(Ask("-SUM(AMOUNT) FROM BOOKINGS WHERE REASON = 'spent in the game'"),
              Reported("game_score_multiplier_roulette_spin") * RuntimeConfigValues().RouletteRollPriceValue.Get());
    if (GetParam() == Network::Good) EXPECT_EQ(log.Count(LogLevel::Error), 0);
}

INSTANTIATE_TEST_SUITE_P(On, QuickFingers, testing::Values(Network::Good, Network::Bad));

}  // namespace
}  // namespace Tavrinomek::Common
