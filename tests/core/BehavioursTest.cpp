/*
 * Checks the small components that scenes are built from, along with names in the hierarchy and
 * the order of pairs. Open turns a piece of markup into a loaded scene and returns its root, whose
 * children are the described elements in their order. The tests then move time on by frames and
 * look at what the components have done. Time, language and scenes are shared singletons, so a
 * test sets what it depends on.
 */
#include "core/utils/Behaviours.h"

#include <gtest/gtest.h>

#include "base/Clock.h"
#include "base/FrameLoop.h"
#include "core/Pair.h"
#include "core/text/Localization.h"
#include "core/text/LocalizedText.h"
#include "core/text/StringIds.h"
#include "core/utils/CoroutinesHandler.h"
#include "core/utils/HierarchyName.h"
#include "core/utils/Screenshooter.h"
#include "platform/canvas/Bitmap.h"
#include "platform/scene/Resources.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Scenes.h"

namespace Tavrinomek::Core {
namespace {

struct BehavioursTest : testing::Test {
    // Opens a scene whose elements the text describes.
    SceneObject& Open(const std::string& elements) {
        // The elements are wrapped in one root, so a test reaches them as Children()[0], [1] and
        // so on.
        Resources::Instance().Define(ResourceKind::Scene, "Page", "<Activatable>" + elements + "</Activatable>");
        const auto load = Scenes::Instance().Load("Page");
        FrameLoop::Instance().RunFrame(0);
        // Throws if the scene could not be loaded, so a mistake in the markup shows here and not
        // in a later check.
        load.Loaded().Result();
        return *load.Scene.Roots().front();
    }
};

TEST_F(BehavioursTest, Destroyer) {
    auto& page = Open(R"(<Destroyer timer="1"/><Destroyer/>)");
    // Scheduling waits for the timer of 1 second, so this element is still there after 0.9 seconds
    // and gone after 1.1. Executing does not wait.
    page.Children()[0]->Find<Destroyer>()->ScheduleDestroy();
    page.Children()[1]->Find<Destroyer>()->ExecuteDestroy();
    FrameLoop::Instance().RunFor(0.9);
    EXPECT_EQ(page.Children().size(), 1u);
    FrameLoop::Instance().RunFor(0.2);
    EXPECT_EQ(page.Children().size(), 0u);
}

TEST_F(BehavioursTest, Rotator) {
    auto& page = Open(R"(<Rotator direction="0, 0, 90"/>)");
    FrameLoop::Instance().RunFor(0.5);
    // The direction is in degrees per second: 90 for half a second makes 45.
    EXPECT_NEAR(page.Children()[0]->Rect().LocalRotation().Z, 45, 1e-3);
}

TEST_F(BehavioursTest, TimeBehaviourSlowsTheGameDown) {
    auto& page = Open("<TimeBehaviour/>");
    const auto speedAfter = [](Key key) {
        InputEvents::Instance().Send(KeyEvent{key});
        FrameLoop::Instance().RunFrame(0.1);
        return Clock::Instance().Scale();
    };
    EXPECT_FLOAT_EQ(speedAfter(Key::Keypad9), 2);
    EXPECT_FLOAT_EQ(speedAfter(Key::Keypad1), 0.1f);
    EXPECT_FLOAT_EQ(speedAfter(Key::KeypadMinus), 0);
    // The scale is already 0, and slowing down further must not make it negative.
    EXPECT_FLOAT_EQ(speedAfter(Key::KeypadMinus), 0);
    // Once the element is gone, time runs at its normal speed again and the keys have no effect.
    page.Children()[0]->Destroy();
    FrameLoop::Instance().RunFrame(0.1);
    EXPECT_FLOAT_EQ(speedAfter(Key::Keypad2), 1);
}

TEST_F(BehavioursTest, Activatable) {
    auto& page = Open(R"(<Activatable onAwakeAction="Deactivate"/>)");
    // The action has already run while the scene was loading. An inactive element can still be
    // found and activated.
    EXPECT_FALSE(page.Children()[0]->IsActive());
    page.Children()[0]->Find<Activatable>()->Activate();
    EXPECT_TRUE(page.Children()[0]->IsActive());
}

TEST_F(BehavioursTest, FloaterGoesOutAndBackAfterItsDelay) {
    // The curve goes from 0 to 1 in 2 seconds and is multiplied by the direction. After the delay
    // of 1 second the element is 100 up at second 3 and back at 0 at second 5.
    auto& page = Open(R"(<Floater floatingCurve="0 0, 2 1" floatingDirection="0, 100, 0" delay="1"/>)");
    const auto height = [&] { return page.Children()[0]->Rect().LocalPosition().Y; };
    FrameLoop::Instance().RunFor(1);
    EXPECT_NEAR(height(), 0, 1);
    FrameLoop::Instance().RunFor(2);
    EXPECT_NEAR(height(), 100, 2);
    FrameLoop::Instance().RunFor(2);
    EXPECT_NEAR(height(), 0, 4);
}

TEST_F(BehavioursTest, LocalizedTextFollowsTheLanguage) {
    Resources::Instance().Define(ResourceKind::Text, "en", R"({"Round": "Round", "Draw": "Draw"})");
    Resources::Instance().Define(ResourceKind::Text, "de", R"({"Round": "Runde"})");
    LocalizationSystem::Instance().SetLanguage(SystemLanguage::English);
    auto& page = Open(R"(<LocalizedText text="Round" prefix="a " mode="UpperCase"/><LocalizedText text="Draw"/>)");
    auto& round = *page.Children()[0]->Find<LocalizedText>();
    auto& draw = *page.Children()[1]->Find<LocalizedText>();
    // The mode applies to the prefix as well, so "a " becomes "A ".
    EXPECT_EQ(round.Text(), "A ROUND");

    LocalizationSystem::Instance().SetLanguage(SystemLanguage::German);
    EXPECT_EQ(round.Text(), "A RUNDE");
    // The German texts have no "Draw", and the element shows "Draw" all the same.
    EXPECT_EQ(draw.Text(), "Draw");

    // Text set directly belongs to no id. The copy takes it over, and a change of language leaves
    // both as they are until an id is set again.
    draw.SetLocalizedText("Ünïque");
    auto& copy = *page.Children()[1]->Clone(page).Find<LocalizedText>();
    LocalizationSystem::Instance().SetLanguage(SystemLanguage::English);
    EXPECT_EQ(draw.Text(), "Ünïque");
    EXPECT_EQ(copy.Text(), "Ünïque");
    copy.SetLocalizedText(StringId::Draw);
    EXPECT_EQ(copy.Text(), "Draw");
}

TEST_F(BehavioursTest, TheHandlerForRoutinesHearsOfPauseAndFocus) {
    auto& handler = CoroutinesHandler::Create();
    std::vector<std::string> heard;
    handler.OnApplicationPauseListener = [&](bool isPaused) { heard.push_back(isPaused ? "paused" : "resumed"); };
    Scenes::Instance().NotifyPause(true);
    Scenes::Instance().NotifyFocus(true);
    // The listener destroys the very handler that is calling it. That has to work, and the handler
    // must not hear of the pause that ends afterwards.
    handler.OnApplicationFocusListener = [&](bool) { handler.Destroy(); };
    Scenes::Instance().NotifyFocus(false);
    Scenes::Instance().NotifyPause(false);
    EXPECT_EQ(heard, std::vector<std::string>{"paused"});
}

TEST_F(BehavioursTest, AScreenshotShowsTheSquareAroundItsRectangle) {
    auto& page = Open(R"(<Image color="#FF0000"/><Image id="_corner" color="#00FF00"/><Screenshooter/>)");
    const auto place = [&](int child, Vector2 size, Vector2 position) {
        page.Children()[child]->Rect().SetSize(size);
        page.Children()[child]->Rect().SetAnchoredPosition(position);
    };
    place(0, {100, 100}, {200, 300});
    place(1, {50, 50}, {225, 325});
    // The longer side, 100, gives the square: from 150 to 250 across and from 250 to 350 upwards.
    // The red image fills it exactly, and the green one covers its upper right quarter.
    place(2, {20, 100}, {200, 300});
    auto& camera = *page.Children()[2]->Find<Screenshooter>();
    Picture taken;
    camera.StartRoutine(camera.Take([&](const Picture& picture) { taken = picture; }));
    // The picture is only taken when a frame has been drawn, so the routine has nothing to give
    // yet.
    EXPECT_TRUE(taken.IsNone());
    FrameLoop::Instance().RunFrame(0.1);
    ASSERT_EQ(taken.Size(), Vector2(1080, 1080));
    // The picture is stored row by row from the top, while positions in the scene grow upwards.
    // Each unit of the square is 10.8 pixels wide, so the green quarter begins at column 540 and
    // ends at row 540.
    const auto pixel = [&](int x, int y) { return taken.Points()->Pixels()[y * 1080 + x]; };
    EXPECT_EQ(pixel(5, 5), 0xFFFF0000);
    EXPECT_EQ(pixel(1074, 1074), 0xFFFF0000);
    // Just right of the middle and just above it, so already within the green quarter.
    EXPECT_EQ(pixel(545, 535), 0xFF00FF00);
    EXPECT_EQ(pixel(1074, 5), 0xFF00FF00);
}

TEST_F(BehavioursTest, HierarchyName) {
    auto& button = Scenes::Instance().CreateRoot("Canvas").AddChild("Panel").AddChild("Button");
    // The names run from the object up to its root, with the given prefix in front.
    EXPECT_EQ(GetHierarchyName(button, "at "), "at Button.Panel.Canvas");
}

TEST(Pair, IsOrderedByOneOfItsValues) {
    const Pair<int, int> byA(1, 9), other(2, 0);
    // With false the second value decides: 9 is greater than 0, although 1 is less than 2.
    // Equality and hash leave that choice out.
    const Pair<int, int> byB(1, 9, false);
    EXPECT_LT(byA.CompareTo(other), 0);
    EXPECT_GT(byB.CompareTo(other), 0);
    EXPECT_EQ(byA, byB);
    EXPECT_EQ(byA.GetHashCode(), byB.GetHashCode());
}

}  // namespace
}  // namespace Tavrinomek::Core
