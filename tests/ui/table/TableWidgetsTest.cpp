/*
 * Opens a small scene for each widget, calls the widget directly and lets the frame loop run for a
 * set time, then reads the outcome from what is in the scene: images switched on, label texts,
 * rotations and spacing. The waits are part of the checks, since the widgets animate: a changed
 * duration in a widget can move an outcome to the other side of a wait.
 */
#include "tests/ui/WidgetTest.h"
#include "ui/table/ChatMessagesPublisher.h"
#include "ui/table/DiceView.h"
#include "ui/table/GameConsoleMessenger.h"
#include "ui/table/GameScoreView.h"
#include "ui/table/GameTurnTimerView.h"

namespace Tavrinomek::Common {
namespace {

class TableWidgets : public WidgetTest {
protected:
    // Pips are images that are switched on or off, so a further enabled image inside a half would
    // be counted as a pip.
    static int CountDots(const SceneObject& half) {
        const auto dots = half.FindAllInChildren<Image>();
        return int(std::ranges::count_if(dots, &Image::IsEnabled));
    }
};

TEST_F(TableWidgets, DiceShowsAsManyPipsAsItsSidesSay) {
    Open("<DiceView/>");
    auto& dice = Find<DiceView>();
    const auto halves = dice.Object().FindAllInChildren<DiceDotsGroup>();
    for (int number = 0; number <= 6; ++number) {
        // The sides differ except at 3-3, so halves that were swapped would show.
        dice.SetDice(number, 6 - number);
        EXPECT_EQ(CountDots(halves[0]->Object()), number);
        EXPECT_EQ(CountDots(halves[1]->Object()), 6 - number);
    }
    EXPECT_THROW(dice.SetDice(7, 0), std::invalid_argument);
}

TEST_F(TableWidgets, DiceTurnsTheShorterWayAndKeepsItsShadowBelow) {
    Open("<DiceView diceOrientation='Vertical'/>");
    auto& dice = Find<DiceView>();
    const UIRect& shadow = dice.Object().FindInChildren<Canvas>()->Rect();
    // Measured in world space, because a shadow that kept its offset in the tile's own axes would
    // swing to the side when the tile turns.
    const auto expectShadowBelow = [&] {
        const Vector3 away = shadow.WorldPosition() - dice.Rect().WorldPosition();
        EXPECT_NEAR(away.X, 0, 1e-4);
        EXPECT_LT(away.Y, 0);
    };
    dice.TurnToOrientation(DiceOrientation::HorizontalReversed);
    while (shadow.WorldRotation().Z == 0) _loop.RunFrame(Frame);
    // Checked at the first frame that turned at all, since the final angle doesn't tell the way
    // taken. The remainder folds angles into -180 to 180, so 359 counts as -1.
    EXPECT_LT(std::remainder(shadow.WorldRotation().Z, 360), 0);
    expectShadowBelow();
    _loop.RunFor(1);
    EXPECT_NEAR(std::remainder(shadow.WorldRotation().Z, 360), -90, 1e-3);
    expectShadowBelow();
}

TEST_F(TableWidgets, ScoreFillsItsLengthWithFaintZeros) {
    Open("<ScoreTile maxScore='150' placeholderColor='#11223344'/>");
    auto& score = Find<GameScoreView>();
    const auto shown = [&](int value) {
        score.SetScore(value);
        _loop.RunFor(0.5);
        return Find<Label>().Text();
    };
    // The length is that of maxScore, three digits for 150, so 25 gets one faint zero. A score of
    // 0 is shown by zeros alone, and a longer score keeps all its digits behind an empty tag.
    EXPECT_EQ(shown(25), "<color=#11223344>0</color>25");
    EXPECT_EQ(shown(0), "<color=#11223344>000</color>");
    EXPECT_EQ(shown(1234), "<color=#11223344></color>1234");
}

TEST_F(TableWidgets, TurnTimerFlashesMoreOftenTowardsTheEnd) {
    Open("<TurnRing/>");
    auto& timer = Find<GameTurnTimerView>();
    const auto* flash = timer.Object().FindAllInChildren<Image>().back();
    // Looks 0.1 s after each step, while a flash is still visible, then waits 0.4 s for it to
    // fade, so that no flash is counted twice.
    const auto countFlashes = [&](float from, float to) {
        int flashes = 0;
        for (float progress = from; progress > to; progress -= 0.001f) {
            timer.SetProgress(progress);
            _loop.RunFor(0.1);
            flashes += flash->GetColor().A > 0;
            _loop.RunFor(0.4);
        }
        return flashes;
    };
    timer.SetProgress(1);
    EXPECT_EQ(countFlashes(0.999f, 0.9f), 2);  // one every twentieth
    // The result is dropped: this takes the timer past the change of pace, so that the next count
    // covers one pace alone. Over a tenth of the time there are 2 flashes, then 4, then 6.
    countFlashes(0.501f, 0.399f);
    EXPECT_EQ(countFlashes(0.399f, 0.299f), 4);
    countFlashes(0.151f, 0.149f);
    EXPECT_EQ(countFlashes(0.149f, 0.0499f), 6);
}

TEST_F(TableWidgets, HintsFollowEachOtherAndTooManyAreLeftOut) {
    Open(R"(<GameConsoleMessenger maxMessages="2" spawnPoint="place" messageViewRef="hint">
                <Activatable id="place"/> <GameHint id="hint" active="false"/> </GameConsoleMessenger>)");
    auto& hints = Find<GameConsoleMessenger>();
    SceneObject& place = *hints.Object().Children().front();
    // Joins the texts of all labels, so two hints at once would show as "onetwo".
    const auto shown = [&] {
        std::string texts;
        for (const auto* label : place.FindAllInChildren<Label>()) texts += label->Text();
        return texts;
    };
    // All three come at once with room for two, so the third is dropped, and the second waits
    // until the first has gone.
    for (const auto* text : {"one", "two", "three"}) hints.ShowMessage(text, 1);
    _loop.RunFor(0.5);
    EXPECT_EQ(shown(), "one");
    _loop.RunFor(1.5);
    EXPECT_EQ(shown(), "two");
    _loop.RunFor(3);
    EXPECT_EQ(shown(), "");

    hints.ShowMessage("your turn", 60);
    _loop.RunFor(0.5);
    // A hint is withdrawn by its text, long before its 60 seconds are over.
    hints.Withdraw("your turn");
    _loop.RunFor(0.5);
    EXPECT_EQ(shown(), "");

    hints.SetMessangerEnabled(false);
    hints.ShowMessage("four", 1);
    _loop.RunFor(0.5);
    EXPECT_EQ(shown(), "");
}

TEST_F(TableWidgets, ChatBubblesHurryWhenMoreIsSaid) {
    Open(R"(<ChatMessagesPublisher container="bubbles" layout="bubbles" messageBubbleViewRef="bubble"
                                   defaultSpacing="20" minSpacing="-40" messageDuration="6">
                <VerticalLayout id="bubbles" spacing="20"/> <MessageBubble id="bubble" active="false"/>
            </ChatMessagesPublisher>)");
    auto& publisher = Find<ChatMessagesPublisher>();
    const auto& layout = Find<VerticalLayout>();
    // Zero messages just let more time pass, so the second call of a pair looks at the same
    // bubbles later.
    const auto countAfter = [&](int messages, double seconds) {
        for (int i = 0; i < messages; ++i) publisher.PublishMessage({.Message = "Hello!"});
        _loop.RunFor(seconds);
        return layout.Object().Children().size();
    };
    EXPECT_EQ(countAfter(1, 5.5), 1u);
    EXPECT_EQ(countAfter(0, 1.5), 0u);

    // 3.8 s is well short of the 6 s that a lone bubble gets, yet one of the two has gone.
    EXPECT_EQ(countAfter(2, 3.8), 1u) << "the first one has had to hurry";
    EXPECT_EQ(layout.Spacing(), 20);
    EXPECT_EQ(countAfter(0, 3), 0u);

    EXPECT_EQ(countAfter(20, 0.7), 8u);
    _loop.RunFor(0.7);
    // The negative spacing makes the bubbles overlap; the crowd has pushed it from 20 down to its
    // minimum.
    EXPECT_EQ(layout.Spacing(), -40);
}

}  // namespace
}  // namespace Tavrinomek::Common
