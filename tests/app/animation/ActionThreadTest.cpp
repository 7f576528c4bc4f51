/*
 * Checks in what order and in which frame a queue runs its actions, and which of them it drops.
 * The steps write into one string as they begin, end or are cut short. RunFrames hands that string
 * over and empties it, so its result also holds what Post and Clear have written since the call
 * before. An idle queue begins an action within Post, ahead of the next frame.
 */
#include "app/animation/ActionThread.h"

#include <gtest/gtest.h>

#include "base/FrameLoop.h"
#include "base/Log.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Scenes.h"

namespace Tavrinomek::Core {
namespace {

using namespace Engine;

// Clears the queue that runs it, as a screen does that closes within a step.
class LastAction : public IAction {
public:
    LastAction(ActionThread& thread, std::string& shown) : _thread(thread), _shown(shown) {}

    Routine Execute() override {
        _thread.Clear();
        // The queue has just let go of this action, yet the line reads a member: whoever runs
        // Execute must hold the action until its routine ends.
        _shown += _farewell;
        co_return;
    }
    void Clear() override {}

private:
    ActionThread& _thread;
    std::string& _shown;
    std::string _farewell = "bye ";
};

class ActionThreadTest : public testing::Test {
protected:
    // Says when it begins and when it has ended, so many frames later.
    Routine Show(std::string name, int frames = 2) {
        _shown += name + "( ";
        for (int i = 0; i < frames; ++i) co_await Wait::Frame();
        _shown += name + ") ";
    }
    Routine StartAnew() {
        _thread->Clear();
        _thread->Post(Step("new"));
        // The routine has cleared itself away above, so it must not come back from this wait: no
        // expectation contains the text that follows.
        co_await Wait::Frame();
        _shown += "not stopped ";
    }
    std::shared_ptr<IAction> Step(std::string name, int frames = 2) {
        // The last argument runs when a step that has begun is cut short, as in "a( a! ". One that
        // ends by itself or is still waiting adds no such mark.
        return IEnumeratorAction::Just(_presenter, Show(name, frames), [this, name] { _shown += name + "! "; });
    }
    std::string RunFrames(int count) {
        for (int i = 0; i < count; ++i) _loop.RunFrame(0.1);
        return std::exchange(_shown, {});
    }

    FrameLoop& _loop = FrameLoop::Instance();
    SceneObject& _object = Scenes::Instance().CreateRoot("owner");
    std::shared_ptr<ActionThread> _thread = std::make_shared<ActionThread>(_object.AddComponent<Component>());
    std::shared_ptr<int> _presenter = std::make_shared<int>();
    std::string _shown;
    bool _isReady = false;
};

TEST_F(ActionThreadTest, ActionsRunInTurnAndUrgentOnesGoAhead) {
    _thread->Post(Step("a"));
    EXPECT_EQ(_shown, "a( ");
    _thread->Post(Step("b"));
    _thread->PostImmediate(Step("urgent"));
    // The urgent step does not interrupt a but passes b. It begins in the second frame, where a
    // ends, and ends in the fourth, where b begins.
    EXPECT_EQ(RunFrames(4), "a( a) urgent( urgent) b( ");
    EXPECT_FALSE(_thread->IsIdle());
    EXPECT_EQ(RunFrames(2), "b) ");
    EXPECT_TRUE(_thread->IsIdle());
}

TEST_F(ActionThreadTest, ActionsThatEndAtOnceOrFailHoldUpNobody) {
    const LogCapture log;
    // The co_return is not reached, but it makes this a coroutine, so that the exception comes out
    // of a routine and not out of a plain call.
    const auto fail = []() -> Routine {
        throw std::runtime_error("no picture");
        co_return;
    };
    _thread->Post(Step("instant", 0));
    EXPECT_TRUE(_thread->IsIdle());
    _thread->Post(IEnumeratorAction::Just(_presenter, fail()));
    _thread->Post(IEnumeratorAction::Just(_presenter, {}));
    _thread->Post(IEnumeratorAction::Callable(_presenter, [] { throw std::runtime_error("no view"); }));
    _thread->Post(Step("last", 1));
    EXPECT_EQ(RunFrames(2), "instant( instant) last( last) ");
    EXPECT_TRUE(_thread->IsIdle());
    EXPECT_TRUE(log.Contains("no picture"));
    EXPECT_TRUE(log.Contains("no view"));
}

TEST_F(ActionThreadTest, ClearStopsTheRunningActionAndForgetsTheOthers) {
    _thread->Post(Step("a"));
    _thread->Post(Step("b"));
    _thread->Clear();
    EXPECT_TRUE(_thread->IsIdle());
    _thread->Post(Step("c", 1));
    EXPECT_EQ(RunFrames(5), "a( a! c( c) ");

    // An action may also clear the queue it runs in, within its first step, and start it anew.
    _thread->Post(IEnumeratorAction::Just(_presenter, StartAnew()));
    _thread->Post(Step("next"));
    EXPECT_EQ(RunFrames(5), "new( new) next( next) ");
    _thread->Post(std::make_shared<LastAction>(*_thread, _shown));
    EXPECT_EQ(RunFrames(1), "bye ");
}

TEST_F(ActionThreadTest, NothingRunsForThoseWhoAreGone) {
    auto forgotten = std::make_shared<int>();
    _thread->Post(Step("a"));
    _thread->Post(IEnumeratorAction::Just(forgotten, Show("forgotten")));
    _thread->Post(Step("b"));
    forgotten.reset();
    // The forgotten action is passed over without costing a frame: b begins in the second, where a
    // ends, and is still open after the third.
    EXPECT_EQ(RunFrames(3), "a( a) b( ");
    _thread->Clear();
    forgotten = std::make_shared<int>();
    _thread->Post(IEnumeratorAction::DelayAction(forgotten, 0.1f, [this] { _shown += "to nobody "; }));
    forgotten.reset();
    EXPECT_EQ(RunFrames(3), "b! ");

    _object.Destroy();
    RunFrames(1);
    _thread->Post(Step("late"));
    EXPECT_EQ(RunFrames(3), "");
    EXPECT_EQ(_thread->GetHandler(), nullptr);
}

TEST_F(ActionThreadTest, DelaysWaitForGameTimeAndAtLeastAFrame) {
    const auto say = [this](const char* word) { return [this, word] { _shown += word; }; };
    _thread->Post(IEnumeratorAction::DelayAction(_presenter, 0, say("soon ")));
    EXPECT_EQ(_shown, "");
    _thread->Post(IEnumeratorAction::Delay(_presenter, 0.3f));
    _thread->Post(IEnumeratorAction::WaitFor(_presenter, Wait::Until([this] { return _isReady; })));
    _thread->Post(IEnumeratorAction::Callable(_presenter, say("late")));
    EXPECT_EQ(RunFrames(1), "soon ");
    // Nine frames are 0.9 s, far more than the delay of 0.3 s, so what still holds up the last
    // action is the condition.
    EXPECT_EQ(RunFrames(9), "");
    _isReady = true;
    EXPECT_EQ(RunFrames(1), "");
    EXPECT_EQ(RunFrames(1), "late");
}

}  // namespace
}  // namespace Tavrinomek::Core
