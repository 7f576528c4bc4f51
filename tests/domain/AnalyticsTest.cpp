/*
 * Checks which analytics events the domain reports, with which parameters and in which order. The
 * first test sends events through the real manager to three fake services; the others run handler
 * functions against FakeAnalytics. Both ways end in the shared Journal: Take reads and empties it,
 * so each expectation sees just the lines since the last Take, while Count leaves them there.
 */
#include <gtest/gtest.h>

#include "app/device/DayTracker.h"
#include "base/Clock.h"
#include "base/Log.h"
#include "domain/analytics/GameFlowFunctions.h"
#include "platform/device/Preferences.h"
#include "storage/stores/PlayerPrefsRepository.h"
#include "storage/stores/SessionDataRepository.h"
#include "tests/domain/Fakes.h"

namespace Tavrinomek::Common {
namespace {

using Lines = std::vector<std::string>;

TEST(AnalyticsManager, EveryServiceHearsOfAnEventAlsoWhenAnotherOneFails) {
    // The stored session is 2, and events that bring no session of their own go out with
    // session=3; the 9 given with game_end stays.
    Preferences::Instance().SetInt("ocg-ogs-session-id", 2);
    const auto appsflyer = std::make_shared<FakeAppsflyer>();
    const auto firebase = std::make_shared<FakeFirebase>();
    firebase->Mood = Mood::Failing;
    AnalyticsManager analytics(appsflyer, firebase, std::make_shared<FakeFacebook>());

    const LogCapture log;
    analytics.LogRegularEvent("lobby_open", {});
    analytics.LogRegularEvent("game_end", {{"session", "9"}, {"win", "True"}});
    EXPECT_EQ(Journal::Take(),
              Lines({"lobby_open session=3", "lobby_open session=3", "lobby_open session=3",
                     "game_end session=9 win=True", "game_end session=9 win=True", "game_end session=9 win=True"}));
    // Firebase fails once for each of the two events. It notes the line before it throws, so the
    // journal above still has three lines for each.
    EXPECT_EQ(log.Count(LogLevel::Error), 2);

    EXPECT_TRUE(analytics.LogOneTimeEvent("first_open", {}));
    EXPECT_FALSE(analytics.LogOneTimeEvent("first_open", {}));
    EXPECT_EQ(Journal::Count("first_open session=3"), 3);
}

TEST(Events, AreSentInTheirOrderWithTheirParameters) {
    const auto analytics = std::make_shared<FakeAnalytics>();
    LeaderboardFragmentOpenHandlerFunction(analytics).Execute();
    ChatPanelSendHandlerFunction(analytics).Execute(ChatMessageType::Emoji, "smile");
    RewardedAdsCloseHandlerFunction(analytics).Execute("Rewarded_GetSpin", false);
    SearchOnlineCompleteHandlerFunction(analytics).Execute(DominoesGameId::AllFives, true);
    // The first handler alone accounts for the first three lines.
    EXPECT_EQ(Journal::Take(), Lines({"tournaments_open", "leaderboard_open", "leaderboard_fragment_open",
                                      "chat_pannel_send type=Emoji message=smile",
                                      "rewarded_close placement=Rewarded_GetSpin success=False",
                                      "online_search_complete success=True game_type=AllFives"}));
}

struct GameEnd : testing::Test {
    const std::shared_ptr<FakeAnalytics> Analytics = std::make_shared<FakeAnalytics>();

    Lines PlayAGame(bool won) const {
        GameEndHandlerFunction(Analytics).Execute(DominoesGameId::Draw, false, won);
        return Journal::Take();
    }
};

TEST_F(GameEnd, IsCountedAndReportedWithTheNumbersOfTheFirstGames) {
    const std::string lost = "game_end win=False game_type=Draw multiplayer=False";
    const std::string won = "game_end win=True game_type=Draw multiplayer=False";
    const auto& isLastGameLost = SessionDataRepository::Instance().IsLastGameLost;
    EXPECT_EQ(PlayAGame(false), Lines({lost, "game_lose game_type=Draw multiplayer=False"}));
    EXPECT_TRUE(isLastGameLost.Get());
    // The second to fourth games add a numbered event such as "2_game_end win=True …"; the first
    // and the fifth don't. The brackets join "_" to the string first, as two plain character
    // pointers can't be added.
    for (const char* number : {"2", "3", "4"})
        EXPECT_EQ(PlayAGame(true), Lines({won, number + ("_" + won), "game_win game_type=Draw multiplayer=False"}));
    EXPECT_EQ(PlayAGame(true).size(), 2);
    EXPECT_FALSE(isLastGameLost.Get());

    const PlayerPrefsRepository prefs;
    EXPECT_EQ(prefs.GamesPlayed.Get(), 5);
    EXPECT_EQ(prefs.GamesWon.Get(), 4);
    EXPECT_EQ(prefs.GamesLost.Get(), 1);
}

TEST_F(GameEnd, TellsOfFifteenGamesInTheFirstWeekOnly) {
    for (const auto& [daysLater, isTold] : {std::pair(7, 1), std::pair(8, 0)}) {
        DayTracker().TrackByTicks({DateTime(2030, 5, 1, 23, 59).Ticks()});
        Clock::Instance().SetLocalOffset({});
        Clock::Instance().SetUtcNow(DateTime(2030, 5, 1 + daysLater, 0, 1));
        PlayerPrefsRepository().GamesPlayed.Set(14);
        // Fourteen games are stored, so this is the fifteenth, told on May 8 but not on May 9.
        // FakeAnalytics passes on a one-time event whenever it is asked, so the 0 for the
        // sixteenth comes from the count of games.
        EXPECT_EQ(std::ranges::count(PlayAGame(true), "15EndGame_BeforeD8 once"), isTold) << daysLater;
        EXPECT_EQ(std::ranges::count(PlayAGame(true), "15EndGame_BeforeD8 once"), 0) << "the sixteenth";
    }
}

}  // namespace
}  // namespace Tavrinomek::Common
