#include "app/scenes/SceneManager.h"
#include "base/Clock.h"
#include "cloud/ClientData.h"
#include "cloud/CloudNews.h"
#include "core/text/Localization.h"
#include "platform/canvas/Label.h"
#include "platform/device/DataFolder.h"
#include "platform/device/OpenedLink.h"
#include "platform/rooms/RoomClient.h"
#include "presentation/IDominoesNavigator.h"
#include "presentation/models/DialogViewModels.h"
#include "presentation/models/DominoesGameViewModel.h"
#include "repositories/BalanceRepository.h"
#include "server/cloud/CloudCatalog.h"
#include "server/cloud/CloudDatabase.h"
#include "storage/stores/PlayerPrefsRepository.h"
#include "storage/stores/RuntimeConfig.h"
#include "storage/stores/SessionDataRepository.h"
#include "tests/cloud/Savings.h"
#include "tests/screens/ScreenPlayer.h"
#include "tests/server/TestServer.h"
#include "ui/views/AdPrizeCardView.h"
#include "ui/views/JackpotViews.h"

namespace Tavrinomek::Common {
namespace {

struct Road : testing::Test {
    Road() {
        SaveUp(10'000);
        RoomClient::Instance().SetServer(server->Address());
        Scenes::Instance().Load("Launcher");
    }

    const std::shared_ptr<Server> server = StartTestServer();
    ScreenPlayer player;
};

TEST_F(Road, ANewPlayerHasANameAndChips) {
    const auto seesText = [&](const std::string& start) {
        return player.Find<Label>([&](const Label& label) { return label.Text().starts_with(start); }) != nullptr;
    };
    const bool isThere = player.WaitUntil([&] { return seesText("Player") && seesText("10,000"); });
    EXPECT_TRUE(isThere);
}

TEST_F(Road, FromTheFirstStartToTheEndOfAGameAndOn) {
    ASSERT_TRUE(player.SeesSoon("Draw Dominoes"));
    player.Tap("Draw Dominoes");
    EXPECT_TRUE(player.SeesSoon("Lay tiles whose halves match.\nFirst to 200 points wins."));
    player.Tap("Rules");
    const auto* rules = player.Find<Label>([](const Label& label) { return label.Text() == "Rules"; });
    const Vector2 place = ScreenPlayer::PlaceOf(*rules);
    player.Wait(1);
    EXPECT_FALSE(player.Sees("Lay tiles whose halves match.\nFirst to 200 points wins."));
    player.Tap(place);
    EXPECT_TRUE(player.SeesSoon("Lay tiles whose halves match.\nFirst to 200 points wins."))
        << "the rules fold under the finger that has unfolded them";
    player.Tap("Start game");
    const bool isOver = player.WaitUntil(
        [&] {
            if (player.Sees("Continue")) player.Tap("Continue");
            if (player.CanMove()) player.MakeMove();
            player.Wait(0.5);
            return player.Sees("New game");
        },
        1000);
    ASSERT_TRUE(isOver);
    player.Tap("Main menu");
    // Who has a name that they didn't choose is asked for one.
    EXPECT_TRUE(
        player.WaitUntil([&] { return player.Sees("All Fives Dominoes") || player.Sees("Play with this name"); }));
}

TEST_F(Road, ChipsAreCollectedSpentAndWon) {
    ASSERT_TRUE(player.SeesSoon("10,000"));
    player.Tap("Shop");
    ASSERT_TRUE(player.SeesSoon("Collect"));
    player.Tap("Collect");
    ASSERT_TRUE(player.SeesSoon("10,100"));

    player.Tap("Styles");
    ASSERT_TRUE(player.SeesSoon("5,000"));
    player.Tap("5,000");
    ASSERT_TRUE(player.SeesSoon("Buy"));
    player.Tap("Buy");
    EXPECT_TRUE(player.SeesSoon("5,100"));

    player.Tap("Shop");
    ASSERT_TRUE(player.SeesSoon("Jackpot"));
    player.Tap("Jackpot");
    ASSERT_TRUE(player.SeesSoon("Drop the token"));
    std::set<std::string> slots;
    player.Find<JackpotPrizeView>([&](const auto& slot) {
        slots.insert(slot.Object().template FindInChildren<Label>()->Text());
        return false;
    });
    EXPECT_EQ(slots.size(), CloudCatalog("en").FindMiniGame("jackpot")->Prizes.size())
        << "each prize lies on the board";
    constexpr int tickets = 3;
    for (int i = 0; i < tickets; ++i) {
        ASSERT_TRUE(player.SeesSoon("Drop the token"));
        player.Tap("Drop the token");
        player.Wait(1);
        player.Tap(Vector2(-450, 850));  // too late to close it: the token falls
        ASSERT_TRUE(player.SeesSoon("You win"));
    }
    player.Tap("Drop the token");
    EXPECT_TRUE(player.SeesSoon("Free chips")) << "there are other things to win without a ticket";
    EXPECT_FALSE(player.Sees("Need more chips?")) << "a ticket is missing";
}

TEST_F(Road, NewsWaitUntilNoDialogIsInUse) {
    ASSERT_TRUE(player.SeesSoon("10,000"));
    player.Wait(1);
    IDominoesNavigator::Instance().OpenSettingsDialog(
        SceneManager::GetSceneController(Scenes::Instance().Find("MainMenu")), {});
    ASSERT_TRUE(player.SeesSoon("Settings"));
    CloudDatabase(DataFolder::Path() / "server", 0)
        .Messages.Insert({ClientData::UserId(), "m", 1, ToJson(MessageData{.id = "m", .event = "leagueEnd"})});
    CloudNews::Instance().AskAgain();
    const auto isTold = [] { return Scenes::Instance().Find("InboxDialog").IsValid(); };
    EXPECT_FALSE(player.WaitUntil(isTold, 3));
    player.PressEscape();
    EXPECT_TRUE(player.WaitUntil(isTold));
}

TEST_F(Road, AnAdIsGoodForACardWhosePrizeReachesTheBalance) {
    ASSERT_TRUE(player.SeesSoon("10,000"));
    player.Tap("Shop");
    ASSERT_TRUE(player.SeesSoon("Lucky cards"));
    player.Tap("Lucky cards");
    player.Tap("Continue");
    ASSERT_TRUE(player.SeesSoon("Pick a card"));
    player.Wait(0.5);
    const auto* card = player.Find<AdPrizeCardView>([](const auto&) { return true; });
    ASSERT_TRUE(card);
    player.Tap(ScreenPlayer::PlaceOf(*card));
    ASSERT_TRUE(player.SeesSoon("You win"));
    const int prize = std::stoi(card->Object().FindInChildren<Label>()->Text());
    EXPECT_TRUE(player.SeesSoon(ToReadableNumber(10'000 + prize)));
    player.Wait(1);
    EXPECT_FALSE(player.Sees("Play again")) << "the next card comes later";

    player.Tap("Continue");
    EXPECT_TRUE(player.WaitUntil([&] { return player.Sees("Collect") && !player.Sees("Read and win"); }))
        << "the shop counts down to the next card";
}

TEST_F(Road, WhoeverIsInvitedWhileTheTokenFallsGoesThereWithTheirPrize) {
    ASSERT_TRUE(player.SeesSoon("10,000"));
    IDominoesNavigator::Instance().OpenJackpot();
    player.Tap("Drop the token");
    player.Wait(1);
    OpenedLink::Leave(DataFolder::Path(), "https://example.org/?lobby_room_id=a");
    EXPECT_TRUE(player.SeesSoon("You win"));
    EXPECT_TRUE(player.SeesSoon("Nobody is at this table yet."));
}

TEST_F(Road, TheGameMayBeClosedWhileATokenFalls) {
    ASSERT_TRUE(player.SeesSoon("10,000"));
    IDominoesNavigator::Instance().OpenJackpot();
    player.Tap("Drop the token");
    player.Wait(1);
    EXPECT_FALSE(player.Sees("You win"));
}

TEST_F(Road, TheGameMayBeClosedBeforeACardIsPicked) {
    ASSERT_TRUE(player.SeesSoon("10,000"));
    IDominoesNavigator::Instance().OpenAdMiniGameDialog();
    player.Tap("Continue");
    EXPECT_TRUE(player.SeesSoon("Pick a card"));
}

TEST_F(Road, WhoeverHasReadATipAndIsInvitedGetsItsCard) {
    ASSERT_TRUE(player.SeesSoon("10,000"));
    IDominoesNavigator::Instance().OpenAdMiniGameDialog();
    ASSERT_TRUE(player.SeesSoon("Continue"));
    OpenedLink::Leave(DataFolder::Path(), "https://example.org/?lobby_room_id=a");
    ASSERT_TRUE(player.SeesSoon("Nobody is at this table yet."));
    EXPECT_TRUE(player.WaitUntil(
        [] { return BalanceRepository().GetPlayerBalance().GetCurrencyAmount(CurrencyId::Chips) > 10'000; }));
}

TEST_F(Road, WhoeverIsInvitedDuringASearchKeepsTheirBonus) {
    ASSERT_TRUE(player.SeesSoon("10,000"));
    SessionDataRepository::Instance().WinnerGameScoreMultiplier.Set(2);
    DominoesGameViewModel game;
    game.Id = DominoesGameId::Draw;
    game.GameMode = GameMode::Online;
    IDominoesNavigator::Instance().OpenMatchmaking(game);
    ASSERT_TRUE(player.SeesSoon("Looking for an opponent…"));
    Scenes::Instance().NotifyFocus(false);  // links are opened elsewhere
    OpenedLink::Leave(DataFolder::Path(), "https://example.org/?lobby_room_id=a");
    player.Wait(2);
    Scenes::Instance().NotifyFocus(true);
    player.Wait(1);
    EXPECT_TRUE(player.Sees("A friend is waiting. You’ll go there after this game."));
    EXPECT_EQ(SessionDataRepository::Instance().WinnerGameScoreMultiplier.Get(), 2);
}

TEST_F(Road, TheWheelTurnsForNothingThenForChipsThenForAdsUntilTheGreatestWin) {
    PlayerPrefsRepository().GamesStarted.Set(2);              // newcomers don't see it
    RuntimeConfigValues().RouletteRollPriceValue.Set(6'000);  // which can be paid once
    ASSERT_TRUE(player.SeesSoon("10,000"));
    player.Tap("Tourneys");
    ASSERT_TRUE(player.SeesSoon("Play online"));
    player.Tap("Play online");
    ASSERT_TRUE(player.SeesSoon("Free spin"));
    int spins = 0;
    const auto isOfferedMore = [&] { return player.Sees("Spin again") || player.Sees("Read and spin"); };
    for (const char* offer = "Free spin"; spins == 0 || isOfferedMore();
         offer = ++spins == 1 ? "Spin again" : "Read and spin") {
        player.Tap(offer);
        if (spins > 1) player.Tap("Continue");  // the tip has been read
        ASSERT_TRUE(player.SeesSoon("Good luck!")) << offer;
        ASSERT_TRUE(player.WaitUntil([&] { return !player.Sees("Good luck!") && player.Sees("Play online"); }))
            << offer;
        ASSERT_LT(spins, 100);
    }
    EXPECT_TRUE(player.SeesSoon(spins == 1 ? "10,000" : "4,000"));
    player.Tap("Play online");
    EXPECT_TRUE(player.SeesSoon("Looking for an opponent…"));
}

TEST(FirstStart, MissesNothingOnceTheServerIsThere) {
    const auto address = StartTestServer()->Address();  // and it is gone again
    RoomClient::Instance().SetServer(address);
    Scenes::Instance().Load("Launcher");
    ScreenPlayer player;
    ASSERT_TRUE(player.WaitUntil([&] { return player.Sees("Shop"); }, 30));
    player.Tap("Shop");
    player.Wait(10);
    EXPECT_FALSE(player.Sees("0")) << "nobody knows how many chips there are";

    ServerSettings settings{.Address = address};
    AddCloudFunctions(settings.Functions, {.Folder = DataFolder::Path() / "server", .Now = {}});
    const auto server = StartTestServer(std::move(settings));
    const double start = Clock::Instance().RealSinceStart();
    EXPECT_TRUE(player.SeesSoon("1,000"));
    EXPECT_TRUE(player.SeesSoon("Collect"));
    EXPECT_LT(Clock::Instance().RealSinceStart() - start, 5);
}

}  // namespace
}  // namespace Tavrinomek::Common
