#include "base/Log.h"
#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "platform/canvas/Label.h"
#include "platform/rooms/RoomClient.h"
#include "tests/screens/RankedPlayers.h"
#include "tests/screens/ScreenPlayer.h"
#include "ui/lists/ListView.h"
#include "ui/views/RankingViews.h"

namespace Tavrinomek::Common {
namespace {

// Takes its time to tell who competes in a tournament.
struct LateCloud : FakeCloud {
    using FakeCloud::GetResult;
    Task<GetGroupedLeaderboardResultResponse> GetResult(GetGroupedLeaderboardResultForm) override {
        return Players.GetTask();
    }
    TaskCompletionSource<GetGroupedLeaderboardResultResponse> Players;
};

struct Rankings : testing::Test {
    RankedPlayers Players;
    const std::shared_ptr<FakeCloud> Cloud = std::make_shared<FakeCloud>();
    const LogCapture Log;

    void StartGame(ScreenPlayer& player) {
        RoomClient::Instance().SetServer({"127.0.0.1", 1});  // not one that happens to run here
        Scenes::Instance().Load("Launcher");
        ASSERT_TRUE(player.WaitUntil([&] { return player.Sees("Tourneys"); }, 30));
        Players.Join(Cloud);
    }
    bool IsOpen(const std::string& scene) const {
        for (const auto* root : Scenes::Instance().Roots())
            if (root->Scene().Name() == scene) return true;
        return false;
    }
    void OpenLeaderboard(ScreenPlayer& player) const { player.Tap(Vector2{320, 836}); }
    void VisitLeaderboard(ScreenPlayer& player) const {
        OpenLeaderboard(player);
        ASSERT_TRUE(player.WaitUntil([&] { return player.Sees("Johanna"); }));
        player.Tap("Home");
        player.Wait(1);
    }
};

TEST_F(Rankings, LeadThePlayerToTheirOwnRow) {
    Players = {.Count = 1000, .Own = 500};
    ScreenPlayer player;
    StartGame(player);
    player.Tap("Tourneys");
    EXPECT_TRUE(player.WaitUntil([&] { return player.Sees("Johanna") && player.Sees("Player 501"); }));
    player.Tap("Amethyst");  // the card of the player's league
    EXPECT_TRUE(player.WaitUntil([&] { return player.Sees("Amethyst 3"); }));
}

TEST_F(Rankings, OfTournamentsOpenWithTheTabThatWasOpenLast) {
    ScreenPlayer player;
    StartGame(player);
    player.Tap("Tourneys");
    player.Tap("Draw");
    player.Wait(1);
    player.Tap("Home");
    player.Tap("Tourneys");
    player.Wait(1);
    EXPECT_TRUE(IsOpen("OnlineTournamentsPageDrawFragment"));
}

// What was seen before is there without a connection, and what wasn't says so.
TEST_F(Rankings, AreThereOfflineAfterTheFirstVisit) {
    ScreenPlayer player;
    StartGame(player);
    OpenLeaderboard(player);
    ASSERT_TRUE(player.WaitUntil([&] { return player.Sees("Player 11"); }));
    Cloud->Answers.clear();
    player.Tap("Home");
    player.Wait(1);
    OpenLeaderboard(player);
    EXPECT_TRUE(player.WaitUntil([&] { return player.Sees("Player 11"); }));
    player.Wait(0.5);
    player.Tap("All time");
    EXPECT_TRUE(player.WaitUntil([&] { return player.Sees(ToText(StringId::App_Label_NothingHere)); }));
}

TEST_F(Rankings, StayWhereAFingerHasMovedThem) {
    Players = {.Count = 100, .Own = 90};
    ScreenPlayer player;
    StartGame(player);
    VisitLeaderboard(player);

    const auto late = std::make_shared<LateCloud>();
    DominoesCloudServices::Instance().GroupedLeaderboards = late;
    late->Answers = Cloud->Answers;
    OpenLeaderboard(player);
    player.Wait(1);
    player.Drag({0, -500}, {0, 300});
    player.Wait(3);
    const auto place = [&] {
        return player.Find<ListView>([](const auto&) { return true; })->Content()->Rect().AnchoredPosition().Y;
    };
    const float before = place();
    late->Players.TrySetResult(Complete(Cloud->GetResult(GetGroupedLeaderboardResultForm())).Result());
    player.Wait(1);
    EXPECT_EQ(place(), before);
}

// Until the server has told of the others, only the own place is known.
TEST_F(Rankings, KeepThePodiumForTheFirstThree) {
    ScreenPlayer player;
    StartGame(player);
    Cloud->Answers.erase("GetTournament");
    OpenLeaderboard(player);
    player.Wait(1);
    player.Tap("Home");
    player.Wait(1);
    OpenLeaderboard(player);
    player.Wait(1);
    EXPECT_FALSE(player.Find<LaurelAvatarView>([](const LaurelAvatarView& place) {
        const auto names = place.Object().FindAllInChildren<Label>();
        return std::ranges::count(names, "Johanna", &Label::Text) > 0;
    }));
}

// The cache sends the list to a row that the server's list no longer has.
TEST_F(Rankings, MayBecomeShorterWhileTheyOpen) {
    Players = {.Count = 100, .Own = 90};
    ScreenPlayer player;
    StartGame(player);
    VisitLeaderboard(player);
    RankedPlayers{.Count = 3, .Own = 2}.AnswerBy(*Cloud);
    OpenLeaderboard(player);
    player.Wait(1);
    EXPECT_TRUE(player.Sees("Player 3"));
    EXPECT_EQ(Log.Count(LogLevel::Error), 0);
}

}  // namespace
}  // namespace Tavrinomek::Common
