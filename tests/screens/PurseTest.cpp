// Money, and a server that fails at the worst moment: whoever tries again gets everything once and pays once, and sees
// the balance that the server has booked.
#include "base/Log.h"
#include "cloud/CloudProtocol.h"
#include "core/text/Localization.h"
#include "platform/canvas/Label.h"
#include "platform/rooms/RoomClient.h"
#include "server/cloud/CloudDatabase.h"
#include "storage/stores/PlayerPrefsRepository.h"
#include "storage/stores/SessionDataRepository.h"
#include "tests/cloud/Savings.h"
#include "tests/screens/ScreenPlayer.h"
#include "tests/server/TestServer.h"

namespace Tavrinomek::Common {
namespace {

// In the first case a request never arrives and nothing is booked. In the second it is booked, but
// the player's side learns only of a failure.
enum class Trouble { ServerIsGone, AnswerIsLost };

struct Purse : testing::TestWithParam<Trouble> {
    Purse() {
        SaveUp(10'000);
        StartServer();
        RoomClient::Instance().SetServer(server->Address());
        SessionDataRepository::Instance().IsRequestedAuth.Set(true);  // nobody asks for a name
        PlayerPrefsRepository().GamesStarted.Set(100);                // the wheel is offered
        Scenes::Instance().Load("Launcher");
        EXPECT_TRUE(player.SeesSoon("10,000"));
    }

    // Port 0 lets the system choose a port on the first start. It is kept for later starts, so the
    // address given to the client stays valid, and the same folder keeps the bookings.
    void StartServer() {
        const auto cloud = std::make_shared<HttpRouter>();
        AddCloudFunctions(*cloud, {.Folder = folder, .Now = {}});
        ServerSettings settings{.Address = {.Port = port}, .Functions = *cloud};
        for (const char* path : {CloudPaths::PlayMiniGame, CloudPaths::SpendMoney, CloudPaths::BuyShopItem})
            settings.Functions.Add(path, [this, cloud](const HttpRouter::Request& request) {
                // The request is carried out before its answer is dropped, so the booking exists
                // despite the 502. The call goes to the original router, not to the copy in the
                // settings that holds this wrapper.
                const auto answer = cloud->Answer(request);
                return losesAnswers ? HttpRouter::Response{502, ""} : answer;
            });
        server = StartTestServer(std::move(settings));
        port = server->Address().Port;
    }

    // Only the three wrapped paths lose their answers, whereas without a server no request gets
    // through.
    void StartTrouble() {
        if (GetParam() == Trouble::AnswerIsLost)
            losesAnswers = true;
        else
            server.reset();
    }
    void EndTrouble() {
        losesAnswers = false;
        if (!server) StartServer();
    }
    // What the player does meanwhile fails, and a tap on the button of the message ends the trouble.
    void InTrouble(const char* button, const std::function<void()>& act) {
        StartTrouble();
        act();
        ASSERT_TRUE(player.SeesSoon(button));
        EndTrouble();
        player.Tap(button);
    }

    // Waits until the number of bookings is right and a label shows their sum, both taken from one
    // read. The comparison in the query yields 1 or 0, so other currencies count as bookings but
    // add no chips.
    void ExpectBookings(int expected) {
        const auto read = [&] {
            std::pair<int64_t, int64_t> countAndChips;
            database.Select("SELECT COUNT(*), SUM(AMOUNT * (CURRENCY_ID = 'chips')) FROM BOOKINGS", {},
                            [&](const SqlRow& row) { countAndChips = {row.GetInteger(0), row.GetInteger(1)}; });
            return countAndChips;
        };
        EXPECT_TRUE(player.WaitUntil([&] {
            const auto [count, chips] = read();
            return count == expected && player.Find<Label>([text = ToReadableNumber(chips)](const Label& label) {
                return label.Text() == text;
            });
        })) << read().first
            << " bookings, " << read().second << " chips";
    }

    const std::filesystem::path folder = DataFolder::Path() / "server";
    std::atomic<bool> losesAnswers = false;  // what was asked for is done all the same
    uint16_t port = 0;
    std::shared_ptr<Server> server;
    // Reads the server's folder directly, so checks work while the server is gone. It needs the
    // folder declared above it, since members are initialised in that order.
    CloudDatabase database{folder, 0};
    ScreenPlayer player;
};

TEST_P(Purse, IsRightAfterAnotherTry) {
    const Vector2 closeButton(-450, 850);
    player.Tap("Shop");
    ASSERT_TRUE(player.SeesSoon("Collect"));
    if (GetParam() == Trouble::ServerIsGone) InTrouble("OK", [&] { player.Tap("Collect"); });
    losesAnswers = GetParam() == Trouble::AnswerIsLost;  // nobody notices: the chips are there
    player.Tap("Collect");
    ExpectBookings(3);
    losesAnswers = false;

    player.Tap("Read and win");
    player.Tap("Continue");
    ASSERT_TRUE(player.SeesSoon("Pick a card"));
    player.Wait(1);
    InTrouble("Try again", [&] { player.Tap(Vector2(0, -300)); });
    ASSERT_TRUE(player.SeesSoon("You win"));
    // The card adds one booking to the three before it, in both kinds of trouble. A second try
    // that booked again would make it 5.
    ExpectBookings(4);
    player.Tap("Continue");

    player.Tap("Jackpot");
    ASSERT_TRUE(player.SeesSoon("Drop the token"));
    InTrouble("Try again", [&] { player.Tap("Drop the token"); });
    ASSERT_TRUE(player.SeesSoon("You win"));
    // A token takes two bookings, from 4 to 6, however often it was tried.
    ExpectBookings(6);
    player.Tap(closeButton);

    player.Tap("Styles");
    ASSERT_TRUE(player.SeesSoon("5,000"));
    player.Wait(2);
    const auto buy = [&] {
        player.Tap("5,000");
        player.Tap("Buy");
    };
    InTrouble("OK", buy);
    // With a lost answer the purchase is already booked, so only a server that was gone needs a
    // second one. Either way 6 becomes 7.
    if (GetParam() == Trouble::ServerIsGone) buy();  // else the style is there already
    ExpectBookings(7);

    player.Tap("Tourneys");
    player.Tap("Play online");
    const LogCapture log;
    // Counts the spins logged since the capture began, so the number is a running total: 1 after
    // the free spin, 2 after the next.
    const auto isSpun = [&](int times) {
        const auto isSpin = [](const auto& line) { return line.Text.ends_with("_roulette_spin"); };
        return player.WaitUntil([&] { return std::ranges::count_if(log.Lines(), isSpin) == times; }, 60);
    };
    player.Tap("Free spin");
    ASSERT_TRUE(isSpun(1));
    player.Wait(1);
    if (!player.Sees("Spin again")) return;  // the greatest prize at once
    StartTrouble();
    player.Tap("Spin again");
    // The wheel must turn although no answer comes in either kind of trouble.
    EXPECT_TRUE(isSpun(2)) << "it may have been paid";
    EndTrouble();
    // Nothing is tapped after the trouble ends, so if the server was gone, the booking must arrive
    // without the player's help. Both spins together add one, from 7 to 8.
    ExpectBookings(8);
}

INSTANTIATE_TEST_SUITE_P(AfterTrouble, Purse, testing::Values(Trouble::ServerIsGone, Trouble::AnswerIsLost));

}  // namespace
}  // namespace Tavrinomek::Common
