/*
 * Drops a ball in a scene written as XML and checks how high it is and what it hits. The fixture
 * loads the scene for each test and finds the ball by its Body. The tests then run the frame loop
 * for stretches of game time and read Height() and the notes taken by the witnesses on gate and
 * ball.
 */
#include "platform/physics/PhysicsWorld.h"

#include <gtest/gtest.h>

#include "base/Clock.h"
#include "base/FrameLoop.h"
#include "platform/scene/Fields.h"
#include "platform/scene/Resources.h"
#include "platform/scene/Scenes.h"

namespace Engine {
namespace {

struct PhysicsWitness : Component, CollisionHandler, TriggerHandler {
    void OnCollision(Collider& other, float speed) override {
        Heard.push_back("hit " + other.Object().Name());
        Speeds.push_back(speed);
    }
    void OnTriggerEnter(Collider& visitor) override { Heard.push_back("entered by " + visitor.Object().Name()); }

    std::vector<std::string> Heard;
    std::vector<float> Speeds;

    BOOST_DESCRIBE_CLASS(PhysicsWitness, (Component), (), (), ())
};
ENGINE_COMPONENT(PhysicsWitness)

// A ball above a floor whose upper edge is at 0; between them lies a gate. Twenty pixels are one unit.
struct PhysicsWorldTest : testing::Test {
    PhysicsWorldTest() {
        Resources::Instance().Define(ResourceKind::Scene, "Physics", R"(
            <PhysicsWorld scale="0.5, 0.5">
              <CanvasGroup name="floor" at="0, -10" size="400, 20"><also><Collider/></also></CanvasGroup>
              <PhysicsWitness name="gate" at="0, 100" size="400, 20"><also><Collider isTrigger="true"/></also></PhysicsWitness>
              <CanvasGroup at="0, 100"><PhysicsWitness name="ball" at="0, 100" size="40, 40">
                <also><Body force="0, -100"/> <Collider isRound="true" bounce="0.5"/></also>
              </PhysicsWitness></CanvasGroup>
            </PhysicsWorld>)");
        const auto load = Scenes::Instance().Load("Physics");
        // Running a frame finishes the load, and its length of 0 keeps the ball from falling
        // meanwhile.
        Loop.RunFrame(0);
        World = load.Scene.Roots().front();
        Ball = World->FindInChildren<Body>()->Object();
    }
    // The ball's parent sits at 100, so a local 100 is a height of 200. The world's scale of 0.5
    // plays no part in local positions.
    float Height() const { return Ball->Rect().LocalPosition().Y + 100; }
    std::vector<std::string>& Heard(const SceneObject& object) { return object.Find<PhysicsWitness>()->Heard; }

    FrameLoop& Loop = FrameLoop::Instance();
    Handle<SceneObject> World, Ball;
};

TEST_F(PhysicsWorldTest, ABallFallsThroughTheGateBouncesAndComesToRest) {
    auto& gate = *World->Children()[1];
    Loop.RunFor(0.3);
    EXPECT_LT(Height(), 190);
    EXPECT_TRUE(Heard(gate).empty());

    float lowest = Height();
    float highestAfterwards = 0;
    for (int frame = 0; frame < 600; ++frame) {
        Loop.RunFor(1.0 / 60);
        lowest = std::min(lowest, Height());
        if (!Heard(*Ball).empty()) highestAfterwards = std::max(highestAfterwards, Height());
    }
    EXPECT_NEAR(lowest, 20, 2);
    // Half the speed reaches a quarter of the height: the ball falls 180, from 200 to 20, and
    // climbs 45, to 65. Its top is then at 85, below the gate's lower edge at 90, so the gate is
    // entered once.
    EXPECT_NEAR(highestAfterwards, 20 + 180 * 0.5f * 0.5f, 12);
    EXPECT_NEAR(Height(), 20, 1);
    EXPECT_EQ(Heard(gate), std::vector<std::string>{"entered by ball"});
    EXPECT_EQ(Heard(*Ball).front(), "hit floor");
    const auto& speeds = Ball->Find<PhysicsWitness>()->Speeds;
    EXPECT_NEAR(speeds.at(1), speeds.at(0) * 0.5f, 0.5);
}

TEST_F(PhysicsWorldTest, StandsStillWithTheClockAndWhileTheBodyIsFixed) {
    Clock::Instance().SetScale(0);
    Loop.RunFor(1);
    EXPECT_EQ(Height(), 200);
    // The clock is a single instance, so a scale left at 0 would hold up later tests too.
    Clock::Instance().SetScale(1);
    Loop.RunFor(0.4);
    const float reached = Height();
    EXPECT_LT(reached, 190);

    Ball->Find<Body>()->SetFixed(true);
    Loop.RunFor(1);
    EXPECT_NEAR(Height(), reached, 10);
    EXPECT_TRUE(Heard(*Ball).empty());
}

TEST_F(PhysicsWorldTest, GoesOnWhereItWasAfterTheProcessWasStopped) {
    constexpr double day = 24 * 60 * 60;
    // A single frame of 86,400 seconds may take less than 50 off the height of 200.
    Loop.RunFrame(day);
    EXPECT_GT(Height(), 150);
    EXPECT_TRUE(Heard(*Ball).empty());
}

TEST_F(PhysicsWorldTest, WhatIsMovedOrSwitchedOffTakesItsColliderAlong) {
    Ball->Rect().SetLocalPosition({0, 400});
    Loop.RunFor(0.1);
    EXPECT_GT(Height(), 490);
    auto& floor = *World->Children()[0];
    floor.Rect().SetSize({400, 80});
    Loop.RunFor(10);
    // The floor's middle stays at -10, so a height of 80 puts its upper edge at 30, and the ball's
    // radius of 20 comes on top.
    EXPECT_NEAR(Height(), 50, 1);

    floor.SetActive(false);
    Loop.RunFor(5);
    EXPECT_LT(Height(), 0);
    Ball->Destroy();
    Loop.RunFor(0.1);
    World->Destroy();
    Loop.RunFor(0.1);
}

}  // namespace
}  // namespace Engine
