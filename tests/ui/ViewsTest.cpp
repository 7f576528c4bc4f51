#include <gmock/gmock.h>

#include "base/Clock.h"
#include "core/text/StringIds.h"
#include "platform/canvas/Label.h"
#include "platform/input/InputField.h"
#include "platform/scene/SceneFile.h"
#include "tests/ui/WidgetTest.h"
#include "ui/views/ChatViews.h"
#include "ui/views/ContestCards.h"
#include "ui/views/GameCards.h"
#include "ui/views/NavigationBarViews.h"
#include "ui/views/RankingViews.h"
#include "ui/views/StatisticsViews.h"

namespace Tavrinomek::Common {
namespace {

using testing::HasSubstr;
using testing::Not;

// The widgets of the game with data in them, as a screen shows them.
class ViewsTest : public WidgetTest {
protected:
    ViewsTest() { Clock::Instance().SetUtcNow(Now); }

    template <class View>
    View& Make(const std::string& widget) {
        Open("<" + widget + "/>");
        return Find<View>();
    }

    // What can be read, between bars.
    std::string Texts() const {
        std::string texts;
        for (const auto* label : _page->FindAllInChildren<Label>())
            if (label->IsOn() && !label->Text().empty()) texts += label->Text() + '|';
        return texts;
    }

    const DateTime Now{2024, 5, 1};
};

TEST_F(ViewsTest, ALeagueCardTellsHowThePlayerDoesUntilTheSeasonIsOver) {
    auto& card = Make<LeagueCardView>("LeagueCard");
    PlayerLeagueViewModel league;
    league.League = LeagueViewModel{.Id = "7", .LeagueName = "Amethyst", .Tier = 2, .IsPlayerParticipating = true};
    league.League->EndDate = Now + TimeSpan::Of(0, 0, 0, 90);
    card.SetModel(league);
    EXPECT_THAT(Texts(), HasSubstr(ToText(StringId::App_League_NotInLeague)));

    league.Player = LeaguePlayerViewModel{.Zone = LeagueZoneVariant::Promotion};
    card.SetModel(league);
    _loop.RunFor(0.1);
    EXPECT_EQ(Texts(), "2|Amethyst|2|" + ToText(StringId::Game_League_PlayerZoneStatus_Promotion) + "|01m 29s|");
    _loop.RunFor(91);
    EXPECT_THAT(Texts(), HasSubstr(ToText(StringId::App_Label_CountingResults)));

    card.SetModel({});
    EXPECT_THAT(Texts(), Not(HasSubstr("Amethyst")));
}

TEST_F(ViewsTest, ASmallGameCanBePlayedAgainWhenItsTimeHasCome) {
    auto& card = Make<MiniGameShopCardView>("MiniGameCard");
    MiniGameViewModel game{.AvailableAt = Now + TimeSpan::Of(0, 0, 1, 0),
                           .IsSoonerAfterGame = true,
                           .Prizes = {{.Amount = 50}, {.IconPath = "Art/Chip", .Amount = 2000}, {.Amount = 2000}}};
    card.SetModel(game);
    EXPECT_THAT(Texts(), HasSubstr("2,000"));
    EXPECT_THAT(Texts(), HasSubstr(ToText(StringId::App_MiniGames_SoonerAfterGame)));
    game.IsSoonerAfterGame = false;
    card.SetModel(game);
    EXPECT_THAT(Texts(), HasSubstr(ToText(StringId::App_Label_AvailableIn)));
    EXPECT_FALSE(card.IsInteractable());
    _loop.RunFor(61);
    EXPECT_TRUE(card.IsInteractable());

    game.Prizes.clear();
    card.SetModel(game);
    EXPECT_TRUE(card.Object().IsActive()) << "a game without prizes is one to play, too";
    card.SetModel({});
    EXPECT_FALSE(card.Object().IsActive());
}

TEST_F(ViewsTest, PlacesAndFiguresReadAsTheirScreensWriteThem) {
    auto& row = Make<TournamentPlayerItemView>("RankRow");
    TournamentPlayerViewModel player;
    player.Position = 1234;
    player.Score = 56789;
    player.Prizes = {{"", "5,000"}, {"", "3"}};
    row.SetModel(player);
    EXPECT_EQ(Texts(), "1234|5,000|3|56,789|");

    auto& leagueRow = Make<LeagueRecyclerItemView>("LeagueRow");
    LeagueRecyclerItemViewModel item;
    item.LeaguePlayer = LeaguePlayerViewModel{.Position = 1234};
    leagueRow.SetModel(item);
    EXPECT_EQ(Texts(), "1,234|0|");
    leagueRow.SetModel({});
    EXPECT_EQ(Texts(), ToText(StringId::SafeZone) + '|');

    auto& section = Make<GameStatisticsSectionView>("StatSection");
    GameStatisticsViewModel statistics{.GamesPlayed = 1234567};
    section.SetModel(statistics);
    EXPECT_THAT(Texts(), HasSubstr("1,234,567"));
    EXPECT_THAT(Texts(), Not(HasSubstr(ToText(StringId::Game_Statistics_TimeInGame))));
    statistics.TimeInGame = BeautifulTimeSpan(TimeSpan::Of(0, 0, 5, 0));
    section.SetModel(statistics);
    EXPECT_THAT(Texts(), HasSubstr(ToText(StringId::Game_Statistics_TimeInGame)));
}

TEST_F(ViewsTest, AFinalScoreIsToldStepByStepUntilSomebodyHasSeenEnough) {
    auto& card = Make<GameResultCardView>("GameResultCard");
    card.SetScores({105, 2, 210});
    card.TellScores();
    _loop.RunFor(0.5);
    EXPECT_THAT(Texts(), HasSubstr("105"));
    EXPECT_THAT(Texts(), Not(HasSubstr("210")));
    card.EndTelling();
    EXPECT_THAT(Texts(), HasSubstr("210"));
    _loop.RunFor(0.1);
    EXPECT_THAT(Texts(), HasSubstr("210"));
}

TEST_F(ViewsTest, APictureThatWasMissingIsTriedAgain) {
    auto& view = Make<ImageView>("Picture");
    view.SetImage("Art/Later");
    EXPECT_FALSE(view.Object().Find<Image>()->IsEnabled()) << "nothing is drawn in its place";
    Resources::Instance().Define(
        ResourceKind::Picture, "Art/Later",
        R"(<svg xmlns="http://www.w3.org/2000/svg" width="4" height="4"><rect width="4" height="4"/></svg>)");
    view.SetImage("Art/Later");
    EXPECT_TRUE(view.Object().Find<Image>()->IsEnabled());
}

TEST_F(ViewsTest, OwnWordsAreSentOnceAndLeaveTheField) {
    auto& panel = Make<ChatPannelView>("ChatPanel");
    panel.Show();
    _loop.RunFor(0.5);
    auto& input = Find<InputField>();
    const auto send = [&](const std::string& text) {
        input.SetText(text);
        Tap({432, -842});
        return input.Text();
    };
    EXPECT_EQ(send("Hello"), "Hello") << "nobody listens yet";
    std::string sent;
    panel.OnSubmitMessage = [&](const std::string& message) { sent += message + '|'; };
    EXPECT_EQ(send("Hello"), "");
    send("");
    send("  ");
    EXPECT_EQ(sent, "Hello|");

    int closed = 0;
    panel.OnBtnCloseClick = [&] { ++closed; };
    Tap({0, 800});
    EXPECT_EQ(closed, 1) << "a touch beside the panel closes it";
}

TEST_F(ViewsTest, OnePageOfTheBarIsSelected) {
    Open(
        R"(<NavBar><also><NavigationBarView buttons="shop, home"/></also><NavItem id="shop"/><NavItem id="home"/></NavBar>)");
    auto& bar = Find<NavigationBarView>();
    std::string pages;
    bar.OnPageChangedListener = [&](int page) { pages += std::to_string(page); };
    Tap({270, -850});
    Tap({270, -850});
    Tap({-270, -850});
    EXPECT_EQ(pages, "10");
    EXPECT_EQ(bar.SelectedButtonIndex(), 0);
    bar.SetSelectedPage(7);
    EXPECT_EQ(bar.SelectedButtonIndex(), -1);
}

// The chat has the whole text.
TEST_F(ViewsTest, WhatSomebodySaysHidesNoMoreThanThreeLines) {
    auto& bubble = Make<MessageBubbleView>("MessageBubble");
    const auto heightWith = [&](const std::string& text) {
        bubble.SetMessage(text);
        _loop.RunFor(0.1);
        return bubble.Rect().Size().Y;
    };
    const float three = heightWith("one\ntwo\nthree");
    EXPECT_GT(three, heightWith("one\ntwo"));
    std::string shout;
    for (int i = 0; i < 200; ++i) shout += "W";
    EXPECT_EQ(heightWith(shout), three);
    EXPECT_THAT(Texts(), testing::EndsWith("W…|"));
    EXPECT_EQ(heightWith("1\n2\n3\n4"), three);
}

}  // namespace
}  // namespace Tavrinomek::Common
