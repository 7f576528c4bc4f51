/*
 * Plays animations on small scenes written as markup and compares their length, their events and
 * their effect on a target with worked-out values. Open puts the elements of a test beneath an
 * AnimatedPage, which gives access to them through its handles and counts the events that the
 * markup sends to it. The tests then call Play and step the shared frame loop by hand, so game
 * time moves on only as they let it.
 */
#include <gtest/gtest.h>

#include "app/animation/AnimationGroup.h"
#include "app/animation/TransitionAnimation.h"
#include "app/device/EcoSystem.h"
#include "base/Clock.h"
#include "base/FrameLoop.h"
#include "base/Log.h"
#include "platform/canvas/Image.h"
#include "platform/scene/Resources.h"
#include "platform/scene/Scenes.h"

namespace Tavrinomek::Core {

using namespace Engine;

// The top of the scenes in which the tests animate something. It counts what animations tell it.
class AnimatedPage : public Component {
public:
    // No code here sets these handles: the tests count on the scene to tie each to the element
    // whose id has its name, such as box to Box.
    Handle<Image> Box;
    Handle<SceneObject> Goal;
    Handle<CanvasGroup> Panel;
    Handle<AbstractAnimation> First;
    Handle<AbstractAnimation> Second;
    Handle<AbstractAnimation> Both;

    int Starts = 0;
    int Ends = 0;
    void CountStart() { ++Starts; }
    void CountEnd() { ++Ends; }

    // Markup reaches the members by the names described here: "page.CountEnd" is the id of the
    // page and its method.
    BOOST_DESCRIBE_CLASS(AnimatedPage, (Component), (Box, Goal, Panel, First, Second, Both, CountStart, CountEnd), (),
                         ())
};
ENGINE_COMPONENT(AnimatedPage)

namespace {

class AnimationTest : public testing::Test {
protected:
    AnimatedPage& Open(const std::string& elements) {
        // A test may open many pages, and each needs a name of its own to be defined and loaded
        // under.
        static int s_count = 0;
        const std::string name = "Page" + std::to_string(++s_count);
        Resources::Instance().Define(ResourceKind::Scene, name, R"(
            <AnimatedPage id="page" unset="box, goal, panel, first, second, both">
                <Image id="box" at="100, 40" size="200, 100"/> <Image id="goal" at="-300, 400"/>
                <CanvasGroup id="panel"/>)" + elements + "</AnimatedPage>");
        const auto load = Scenes::Instance().Load(name);
        _loop.RunFrame(Frame);
        return *load.Scene.Roots().front()->Find<AnimatedPage>();
    }

    // How long the animation plays, in game time.
    float LengthOf(AbstractAnimation& animation) {
        // Gives 0 for an animation that isn't playing. The limit of 1000 frames, about 15.6 s,
        // makes one that does not end fail with a wrong length instead of hanging the test.
        const double start = Clock::Instance().SinceStart();
        for (int i = 0; i < 1000 && animation.IsPlaying(); ++i) _loop.RunFrame(Frame);
        return float(Clock::Instance().SinceStart() - start);
    }

    static constexpr double Frame = 1.0 / 64;
    FrameLoop& _loop = FrameLoop::Instance();
};

// Plain animations here last one second, divided by their speed. A curve counts from its first key
// to its last: "1 0, 3 1" takes 2 s, and the delays of 0.5 and 0.25 make it 2.75. With parts of 1
// s and 1 / 0.5 = 2 s, a group takes as long as the longest, 2, and a queue their sum, 3. A group
// whose only part has no target is over at once, but still tells of its start and end.
TEST_F(AnimationTest, TakesItsTimeAndTellsOfIt) {
    struct {
        const char* Elements;
        float Length;
    } cases[] = {
        {R"(<EmptyAnimation id="both" onAnimationStart="page.CountStart" onAnimationEnd="page.CountEnd"/>)", 1},
        {R"(<EmptyAnimation id="both" animationSpeed="2" onAnimationStart="page.CountStart"
                            onAnimationEnd="page.CountEnd"/>)",
         0.5f},
        {R"(<EmptyAnimation id="both" animationCurve="1 0, 3 1" startDelay="0.5" endDelay="0.25"
                            onAnimationStart="page.CountStart" onAnimationEnd="page.CountEnd"/>)",
         2.75f},
        {R"(<EmptyAnimation id="first"/> <EmptyAnimation id="second" animationSpeed="0.5"/>
            <AnimationGroup id="both" animations="first, second" onAnimationStart="page.CountStart"
                            onAnimationEnd="page.CountEnd"/>)",
         2},
        {R"(<EmptyAnimation id="first"/> <EmptyAnimation id="second" animationSpeed="0.5"/>
            <AnimationQueue id="both" animations="first, second" onAnimationStart="page.CountStart"
                            onAnimationEnd="page.CountEnd"/>)",
         3},
        {R"(<ScaleAnimation id="first"/>
            <AnimationGroup id="both" animations="first" onAnimationStart="page.CountStart"
                            onAnimationEnd="page.CountEnd"/>)",
         0},
    };
    for (const auto& test : cases) {
        auto& page = Open(test.Elements);
        int completions = 0;
        page.Both->Play([&] { ++completions; });
        // The comparison gives 0 or 1 as the expected count: the case of 2.75 s has a start delay,
        // and its start event comes after that, not within Play.
        EXPECT_EQ(page.Starts, test.Length != 2.75f) << test.Elements;
        EXPECT_NEAR(LengthOf(*page.Both), test.Length, 0.25) << test.Elements;
        EXPECT_EQ(page.Starts, 1) << test.Elements;
        EXPECT_EQ(page.Ends, 1) << test.Elements;
        EXPECT_EQ(completions, 1) << test.Elements;
    }

    auto& page = Open(R"(<EmptyAnimation id="both"/>)");
    // Frames go on while game time stands still, so the animation must not end. The scale needs no
    // resetting, as main clears the singletons after each case.
    Clock::Instance().SetScale(0);
    page.Both->Play();
    _loop.RunFor(5);
    EXPECT_TRUE(page.Both->IsPlaying());
}

TEST_F(AnimationTest, TheCallbackOfWhoeverAsksComesOnceAtTheNextEnd) {
    auto& page = Open(R"(<EmptyAnimation id="first" onAnimationEnd="page.CountEnd"/>
                         <EmptyAnimation id="second" loop="true" onAnimationEnd="page.CountEnd"
                                         onAnimationStart="page.CountStart"/>)");
    std::string calls;
    page.First->Stop();
    page.First->Play([&] { calls += "a"; });
    _loop.RunFor(0.5);
    page.First->Play();  // starts anew and keeps the callback
    _loop.RunFor(0.8);
    // 1.3 s have passed since the first Play, but only 0.8 since the second, and the animation
    // needs a whole one.
    EXPECT_EQ(calls, "");
    _loop.RunFor(0.5);
    EXPECT_EQ(calls, "a");
    page.First->Play([&] { calls += "b"; });
    page.First->Stop();
    page.First->Stop();
    EXPECT_EQ(calls, "ab");
    // One end came by itself and one by Stop. Starting anew adds none, nor does stopping what
    // isn't playing.
    EXPECT_EQ(page.Ends, 2);
    page.First->Play([&] { page.First->Stop(); });  // it has ended already
    _loop.RunFor(1.2);
    // Besides checking the count, this sets it to 2, to which the loop below adds its three full
    // rounds in 3.5 s, which makes 5.
    EXPECT_EQ(std::exchange(page.Ends, 2), 3);

    page.Second->Play([&] { calls += "c"; });
    _loop.RunFor(3.5);
    EXPECT_EQ(calls, "abc");
    EXPECT_EQ(page.Ends, 5);
    page.Second->Stop();
    EXPECT_EQ(page.Ends, 6);

    page.Starts = 0;
    // A stop from the callback at the end of the first round must keep the second from beginning,
    // hence a single start.
    page.Second->Play([&] { page.Second->Stop(); });
    _loop.RunFor(3);
    EXPECT_FALSE(page.Second->IsPlaying());
    EXPECT_EQ(page.Starts, 1);

    // It may play the same animation again, and a faulty one does no harm.
    const LogCapture log;
    // The callback "e" is handed over while this one still runs, so neither the removal of the
    // finished callback nor the exception may take it along.
    page.First->Play([&] {
        page.First->PlayIfNotStarted([&] { calls += "e"; });
        calls += "d";
        throw std::runtime_error("faulty callback");
    });
    _loop.RunFor(1.2);
    EXPECT_EQ(calls, "abcd");
    EXPECT_TRUE(page.First->IsPlaying());
    _loop.RunFor(1.2);
    EXPECT_EQ(calls, "abcde");
    EXPECT_FALSE(page.First->IsPlaying());
}

TEST_F(AnimationTest, GoesOnWhileHiddenAndEndsWithItsObject) {
    auto& page = Open(R"(<EmptyAnimation id="first" onAnimationEnd="page.CountEnd"/>
                         <EmptyAnimation id="second" onAnimationEnd="page.CountEnd" playOnAwake="true"/>)");
    page.First->Play();
    page.Object().SetActive(false);
    _loop.RunFor(1.2);
    EXPECT_EQ(page.Ends, 2);
    page.Object().SetActive(true);
    // What plays on awake does so again when its page is shown again, not just once after loading.
    EXPECT_TRUE(page.Second->IsPlaying());
    page.Second->Object().Destroy();
    _loop.RunFrame(Frame);
    // Destroying a playing animation counts as its end, and the two seconds after it must not
    // bring another.
    EXPECT_EQ(page.Ends, 3);
    _loop.RunFor(2);
    EXPECT_EQ(page.Ends, 3);
}

// A Task and a Routine both have to be able to wait for an operation. The task is asked for its
// state from outside, while the routine reports through a flag, which must outlive it.
Task<> EndOf(TransitionOperation operation) { co_await std::move(operation); }
Routine Follow(TransitionOperation operation, bool& hasEnded) {
    co_await std::move(operation);
    hasEnded = true;
}

TEST_F(AnimationTest, ATransitionEndsWithTheAnimationItPlays) {
    auto& page = Open(R"(<EmptyAnimation id="first"/> <EmptyAnimation id="second"/> <ScaleAnimation id="both"/>)");
    const auto into = EndOf(AnimationsUtils::StartTransition(page.First, page.Second, true));
    _loop.RunFor(0.5);
    EXPECT_FALSE(into.IsCompleted());
    bool hasEnded = false;
    // The second request joins the animation that is already playing. Begun at 0, it is still
    // going at 0.9 s and over by 1.2 for both who wait; had it started anew at 0.5, it would last
    // until 1.5.
    page.StartRoutine(Follow(AnimationsUtils::StartTransition(page.First, page.Second, true), hasEnded));
    _loop.RunFor(0.4);
    EXPECT_FALSE(hasEnded);
    _loop.RunFor(0.3);
    EXPECT_TRUE(into.IsCompleted());
    EXPECT_TRUE(hasEnded);

    AnimationsUtils::StartTransition(page.First, page.Second, true);
    const auto out = AnimationsUtils::StartTransition(page.First, page.Second, false);
    EXPECT_FALSE(page.First->IsPlaying());
    EXPECT_TRUE(page.Second->IsPlaying());
    EXPECT_FALSE(out.IsCompleted());

    // Nothing to play, or settings with which it can't.
    EXPECT_TRUE(AnimationsUtils::StartTransition({}, page.Second, true).IsCompleted());
    // Without a target this one can't play, so its end would not come: the operation has to be
    // completed from the beginning.
    EXPECT_TRUE(AnimationsUtils::StartTransition(page.Both, {}, true).IsCompleted());
}

TEST_F(AnimationTest, ATransitionAnimationShowsAndHidesItsCanvas) {
    auto& page = Open(R"(<Canvas id="stage"/>
        <EmptyAnimation id="first" onAnimationStart="both.ShowTarget"/>
        <EmptyAnimation id="second" onAnimationEnd="both.HideTarget"/>
        <TransitionAnimation id="both" target="stage" enterAnimation="first" exitAnimation="second"/>)");
    auto& transition = dynamic_cast<TransitionAnimation&>(*page.Both);
    const auto* canvas = page.Object().FindInChildren<Canvas>();
    // The stage counts as entered from the beginning, so entering plays nothing. Play then goes
    // the other way each time: first out, which hides the canvas at its end, then in, which shows
    // it at its start.
    transition.PlayTransition(true);
    EXPECT_FALSE(transition.IsPlaying());
    transition.Play();
    EXPECT_TRUE(page.Second->IsPlaying());
    LengthOf(transition);
    EXPECT_FALSE(canvas->IsEnabled());
    transition.Play();
    EXPECT_TRUE(page.First->IsPlaying());
    EXPECT_TRUE(canvas->IsEnabled());
    transition.Stop();
    EXPECT_FALSE(transition.IsPlaying());
}

// What an animation has done to its target at the start, half way and at the end.
struct Change {
    // An opening tag without its end: the test adds the id, the curve and the closing to it.
    const char* Animation;
    std::function<float(const AnimatedPage&)> Value;
    float Start, Middle, End;
};

// The curve is at 0, 2 and 1 after 0, 1 and 2 seconds, and a value is start + (end - start) *
// curve. A scale from 1 to 3 is thus 1 + 2 * 2 = 5 half way, while an opacity from 1 to 0.5 stops
// at 0.5. An overridden start that isn't given is 0.
TEST_F(AnimationTest, EveryKindChangesItsTarget) {
    const auto opacity = [](const AnimatedPage& page) { return page.Panel->Opacity(); };
    const auto red = [](const AnimatedPage& page) { return page.Box->GetColor().R; };
    const auto alpha = [](const AnimatedPage& page) { return page.Box->GetColor().A; };
    const auto fill = [](const AnimatedPage& page) { return page.Box->FillAmount(); };
    const auto scale = [](const AnimatedPage& page) { return page.Box->Rect().LocalScale().X; };
    const auto turn = [](const AnimatedPage& page) { return page.Box->Rect().LocalRotation().Z; };
    const auto width = [](const AnimatedPage& page) { return page.Box->Rect().Size().X; };
    const auto x = [](const AnimatedPage& page) { return page.Box->Rect().AnchoredPosition().X; };
    const auto y = [](const AnimatedPage& page) { return page.Box->Rect().AnchoredPosition().Y; };

    // The curves of these reach 2 half way: opacities and colours stay within their ends, all others go beyond.
    const Change cases[] = {
        {R"(<CanvasAlphaAnimation target="panel" endAlpha="0.5")", opacity, 1, 0.5f, 0.5f},
        {R"(<CanvasAlphaAnimation target="panel" endAlpha="1" overrideStartColorAlpha="true")", opacity, 0, 1, 1},
        {R"(<UIAlphaAnimator target="box" endColorAlpha="#00000000")", alpha, 1, 0, 0},
        {R"(<UIAlphaAnimator target="box" endColorAlpha="#00000000")", red, 1, 1, 1},
        {R"(<UIColorAnimation target="box" endColor="#000000")", red, 1, 0, 0},
        {R"(<UIColorAnimation target="box" overrideStartColor="true" startColor="#000000" endColor="#FFFFFF")", red, 0,
         1, 1},
        {R"(<UIImageFillAnimation target="box" startFill="0.2" endFill="0.5")", fill, 0.2f, 0.8f, 0.5f},
        {R"(<ScaleAnimation target="box" endScale="3, 3, 3")", scale, 1, 5, 3},
        {R"(<ScaleAnimation target="box" endScale="1, 1, 1" overrideStartScale="true")", scale, 0, 2, 1},
        {R"(<RotationAnimation target="box" endRotation="0, 0, 90")", turn, 0, 180, 90},
        {R"(<UISizeAnimation target="box" endSize="300, 100")", width, 200, 400, 300},
        {R"(<UITweenAnimation target="box" endPosition="200, 50")", x, 100, 300, 200},
        {R"(<UITweenAnimation target="box" endPosition="200, 50" overrideStartPosition="true"
                              constraints.ignoreY="true")",
         x, 0, 400, 200},
        {R"(<UITweenAnimation target="box" endPosition="200, 50" overrideStartPosition="true"
                              constraints.ignoreY="true")",
         y, 40, 40, 40},
        {R"(<TweenAnimation target="box" endPosition="200, 50")", x, 100, 300, 200},
        {R"(<TweenAnimation target="box" endPosition="200, 50" constraints.ignoreX="true")", x, 100, 100, 100},
        {R"(<TweenAnimation target="box" endPositionTransform="goal" endPosition="5, 0")", x, 100, -500, -200},
        {R"(<UIScreenAnimation target="box" startPosition="Bottom" endPosition="Center")", y, -1920, 1920, 0},
        {R"(<UIScreenAnimation target="box" startPosition="Left" endPosition="Right" lockPosition="PosX")", x, 100, 100,
         100},
        {R"(<UIScreenAnimation target="box" startPosition="None" endPosition="Right")", x, 100, 2060, 1080},
    };
    // Two rows need more arithmetic. The goal at -300 with an offset of 5, which comes to 100 on
    // the canvas, gives an end of -200 and a middle of 100 - 2 * 300 = -500. The right of the
    // screen is 1080 away, so the middle from 100 is 100 + 2 * 980 = 2060.
    for (const auto& test : cases) {
        auto& page = Open(std::string(test.Animation) + R"( id="first" animationCurve="0 0, 1 2, 2 1"/>)");
        page.First->Play();
        EXPECT_NEAR(test.Value(page), test.Start, 0.01) << test.Animation;
        for (int i = 0; i < 66; ++i) _loop.RunFrame(Frame);  // 64 and those before the first step
        // The frame may lie a little beside the peak of the curve, so a fiftieth of the value is
        // allowed. An expected 0 leaves no room, which works because those values are held at
        // their end.
        EXPECT_NEAR(test.Value(page), test.Middle, std::abs(test.Middle) / 50) << test.Animation;
        LengthOf(*page.First);
        EXPECT_NEAR(test.Value(page), test.End, 0.01) << test.Animation;
    }
}

TEST_F(AnimationTest, ATargetThatIsMissingKeepsItFromPlayingAndOneThatGoesEndsIt) {
    auto& page = Open(R"(<UIColorAnimation id="first" onAnimationEnd="page.CountEnd"/>
                         <UIColorAnimation id="second" target="box, goal" onAnimationEnd="page.CountEnd"/>)");
    page.First->Play();
    EXPECT_TRUE(page.First->IsPlaying());  // an empty list is a valid one
    page.First->Stop();

    const LogCapture log;
    page.Second->Play();
    page.Box->Object().Destroy();
    _loop.RunFor(0.2);
    EXPECT_FALSE(page.Second->IsPlaying());
    // One end is from the Stop above, the other from the loss of a target in the middle of
    // playing.
    EXPECT_EQ(page.Ends, 2);
    // The goal is still there, but one missing target in the list is enough to keep the animation
    // from starting.
    page.Second->Play();
    EXPECT_FALSE(page.Second->IsPlaying());
}

// Nobody sees it flash before it begins.
TEST_F(AnimationTest, WhatFadesInIsClearFromItsFirstFrameAndOnEveryTime) {
    auto& page = Open(R"(<FadeIn id="goal" active="false"/>)");
    const auto* group = page.Goal->Find<CanvasGroup>();
    for (int time = 0; time < 2; ++time) {
        page.Goal->SetActive(true);
        // No frame has run since it was shown, so the opacity must be set within SetActive. The
        // second round begins with the group left at 1 and shows that it is cleared again.
        EXPECT_EQ(group->Opacity(), 0);
        _loop.RunFor(0.1);
        EXPECT_LT(group->Opacity(), 1);
        _loop.RunFor(0.2);
        EXPECT_EQ(group->Opacity(), 1);
        page.Goal->SetActive(false);
    }
    EcoSystem::Instance().SetEcoModeEnabled(true);
    page.Goal->SetActive(true);
    EXPECT_EQ(group->Opacity(), 1) << "who saves power waits for no ornament";
}

TEST_F(AnimationTest, AMoveToAnotherObjectFollowsIt) {
    auto& page = Open(R"(<TweenAnimation id="first" target="box" endPositionTransform="goal"/>)");
    page.First->Play();
    _loop.RunFor(0.5);
    // The goal moves when half of the time is over. An end position read once in Play would lead
    // to the old place.
    page.Goal->Rect().SetAnchoredPosition({50, 60});
    LengthOf(*page.First);
    EXPECT_NEAR(page.Box->Rect().AnchoredPosition().X, 50, 0.01);
    EXPECT_NEAR(page.Box->Rect().AnchoredPosition().Y, 60, 0.01);
}

}  // namespace
}  // namespace Tavrinomek::Core
