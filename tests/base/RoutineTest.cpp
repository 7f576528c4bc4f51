/*
 * Checks when routines take their steps and how they end: by finishing, by failing, by being
 * stopped, or with their owner. The fixture holds small routines that write events into a list; a
 * test starts them, runs frames by hand and takes the events that came since it last looked. The
 * first step runs inside Start itself, so some events are there before any frame.
 */
#include "base/Routine.h"

#include <gtest/gtest.h>

#include "base/Clock.h"
#include "base/FrameLoop.h"
#include "base/Log.h"

namespace Engine {
namespace {

class RoutineTest : public testing::Test {
protected:
    Routine Inner(bool fails) {
        Say("inner");
        co_await Wait::Frame();
        if (fails) throw std::runtime_error("inner broke");
        Say("inner ends");
    }
    Routine Outer(bool fails) {
        Say("outer");
        // A failure of the inner routine isn't thrown here. It is logged, and this routine goes on
        // as if the inner one had ended.
        co_await Inner(fails);
        Say("outer ends");
    }
    Routine WaitSeconds(float seconds) {
        co_await Wait::Seconds(seconds);
        Say("time is up");
    }
    Routine WaitFor(RoutineHandle other) {
        co_await other;
        Say("the other ended");
    }
    Routine StopItself() {
        // Stopping takes effect at the next co_await, so the rest of this step still runs.
        RoutineHandle::Current().Stop();
        Say("still in the step");
        co_await Wait::Frame();
        Say("never");
    }
    Routine EndOfFrame() {
        co_await Wait::EndOfFrame();
        Say(FrameLoop::Instance().CurrentPhase() == FramePhase::EndOfFrame ? "end of frame" : "elsewhere");
    }

    // What a routine holds says when it is let go of, and stops the routine once more.
    struct Held {
        RoutineTest& Test;
        const char* Farewell;
        // Runs when the routine's frame is freed. The second Stop comes in the middle of the first
        // and must neither recurse nor free anything twice.
        ~Held() {
            Test.Say(Farewell);
            Test._run.Stop();
        }
    };
    Routine Hold(const char* farewell, Routine inner) {
        const Held held{*this, farewell};
        co_await std::move(inner);
        co_await Wait::Frame();
    }

    void Say(const char* event) { _events.push_back(event); }
    RoutineHandle Start(Routine routine) {
        // The predicate stands for the owner: once it gives false, the routine takes no further
        // step, and a new one not even its first.
        return StartRoutine(std::move(routine), [this] { return _isOwnerAlive; });
    }
    // Leaves the list empty, so each expectation covers just what happened since the one before.
    std::vector<std::string> TakeEvents() { return std::exchange(_events, {}); }
    using Events = std::vector<std::string>;

    RoutineHandle _run;
    bool _isOwnerAlive = true;
    Events _events;
    FrameLoop& _loop = FrameLoop::Instance();
};

TEST_F(RoutineTest, RunsItsFirstStepAtOnceAndInnerRoutinesInside) {
    const auto run = Start(Outer(false));
    EXPECT_EQ(TakeEvents(), (Events{"outer", "inner"}));
    _loop.RunFrame(0.1);
    EXPECT_EQ(TakeEvents(), (Events{"inner ends", "outer ends"}));
    EXPECT_FALSE(run.IsRunning());
}

TEST_F(RoutineTest, AFailureEndsThatRoutineOnlyAndIsLogged) {
    const LogCapture log;
    Start(Outer(true));
    _loop.RunFrame(0.1);
    EXPECT_EQ(TakeEvents(), (Events{"outer", "inner", "outer ends"}));
    EXPECT_TRUE(log.Contains("inner broke"));
}

TEST_F(RoutineTest, MayTakeAFrameForEveryStep) {
    // At this pace the return from the inner to the outer routine costs a frame of its own: "outer
    // ends" comes a frame after "inner ends", where the usual pace has both in one.
    StartRoutine(Outer(false), [] { return true; }, RoutinePace::OneStepAFrame);
    StartRoutine(WaitSeconds(0.1f), [] { return true; }, RoutinePace::OneStepAFrame);
    _loop.RunFrame(0.1);
    EXPECT_EQ(TakeEvents(), (Events{"outer", "inner", "inner ends"}));
    _loop.RunFrame(0.1);
    EXPECT_EQ(TakeEvents(), (Events{"outer ends", "time is up"}));
}

TEST_F(RoutineTest, SecondsAreThoseOfTheGame) {
    Start(WaitSeconds(1));
    Clock::Instance().SetScale(0);
    _loop.RunFor(5);
    EXPECT_TRUE(TakeEvents().empty());
    Clock::Instance().SetScale(2);
    // At double speed 0.52 seconds make 1.04 seconds of the game, just over the one waited for.
    // The 5 seconds at scale 0 counted for nothing.
    _loop.RunFor(0.52);
    EXPECT_EQ(TakeEvents(), Events{"time is up"});
}

TEST_F(RoutineTest, WaitsForAnotherRoutine) {
    // Even a wait of no seconds lasts until the next frame. A routine that has already ended,
    // though, is awaited without any delay, as the second WaitFor shows.
    const auto other = Start(WaitSeconds(0));
    Start(WaitFor(other));
    EXPECT_TRUE(TakeEvents().empty());
    _loop.RunFrame(0.1);
    EXPECT_EQ(TakeEvents(), (Events{"time is up", "the other ended"}));
    Start(WaitFor(other));
    EXPECT_EQ(TakeEvents(), Events{"the other ended"});
}

TEST_F(RoutineTest, MayBeStoppedFromInsideAndEndsWithItsOwner) {
    Start(StopItself());
    Start(WaitSeconds(0.2f));
    _loop.RunFrame(0.1);
    _isOwnerAlive = false;
    _loop.RunFor(1);
    Start(Outer(false));
    EXPECT_EQ(TakeEvents(), Events{"still in the step"});
}

TEST_F(RoutineTest, AStoppedRoutineIsFreedFromTheInsideOut) {
    // The innermost routine is an empty one, which is passed at once, so both holders are waiting
    // for a frame when Stop comes.
    _run = Start(Hold("outer gone", Hold("inner gone", {})));
    _run.Stop();
    EXPECT_EQ(TakeEvents(), (Events{"inner gone", "outer gone"}));
}

TEST_F(RoutineTest, TheEndOfTheFrameComesAfterDrawing) {
    Start(EndOfFrame());
    _loop.RunFrame(0.1);
    EXPECT_EQ(TakeEvents(), Events{"end of frame"});
}

}  // namespace
}  // namespace Engine
