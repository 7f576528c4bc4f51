/*
 * Checks when tasks start, resume, fail and free what they hold. Coroutines run up to their first
 * wait when called; the tests then run frames by hand to let them go on, and look at the results
 * or at a list of events.
 */
#include "base/Task.h"

#include <gtest/gtest.h>

#include "base/Clock.h"
#include "base/FrameLoop.h"
#include "base/Log.h"

namespace Engine {
namespace {

Task<int> AddLater(int a, int b) {
    co_await NextFrame();
    co_return a + b;
}

Task<> Fail(const char* message) {
    co_await NextFrame();
    throw std::runtime_error(message);
}

struct Model : std::enable_shared_from_this<Model> {
    explicit Model(std::vector<std::string>& events) : Events(events) {}
    ~Model() { Events.push_back("gone"); }

    // The task must keep the model alive by itself, since the callers drop their only shared_ptr
    // in the statement that calls this. The gate is taken by value and so lives in the coroutine.
    Task<> Load(Task<> gate) {
        Events.push_back("started");
        co_await gate;
        Events.push_back("loaded");
    }

    std::vector<std::string>& Events;
};

TEST(Task, StartsAtOnceAndKeepsItsObjectUntilItEnds) {
    std::vector<std::string> events;
    TaskCompletionSource<> gate;
    std::make_shared<Model>(events)->Load(gate.GetTask()).Forget();
    EXPECT_EQ(events, std::vector<std::string>{"started"});

    gate.TrySetResult();
    FrameLoop::Instance().RunFrame(0.1);
    EXPECT_EQ(events, (std::vector<std::string>{"started", "loaded", "gone"}));
}

TEST(Task, AWaitThatNothingCanEndIsFreed) {
    std::vector<std::string> events;
    {
        // The gate is destroyed without a result, so Load can never resume. Its coroutine must be
        // freed, and the model with it: "gone" comes without "loaded".
        TaskCompletionSource<> gate;
        std::make_shared<Model>(events)->Load(gate.GetTask()).Forget();
    }
    FrameLoop::Instance().RunFrame(0.1);
    EXPECT_EQ(events, (std::vector<std::string>{"started", "gone"}));
}

TEST(Task, SeveralMayAwaitOneResultOrOneFailure) {
    const auto sum = AddLater(2, 3);
    const auto all = WhenAll(std::vector<Task<int>>{sum, sum});
    const auto failing = Fail("broken");
    // All three fail in the same frame, and the failure reported is that of the first in the list.
    // The last one can still be asked for its own.
    const auto both = WhenAll({Fail("first"), Fail("second"), failing});
    FrameLoop::Instance().RunFrame(0.1);
    EXPECT_EQ(all.Result(), (std::vector<int>{5, 5}));
    EXPECT_THROW(failing.Result(), std::runtime_error);
    try {
        both.Result();
        FAIL() << "the failure was lost";
    } catch (const std::runtime_error& failure) {
        EXPECT_STREQ(failure.what(), "first");
    }
}

TEST(Task, DelaysFollowTheWallAndTheirToken) {
    auto& loop = FrameLoop::Instance();
    Clock::Instance().SetScale(0);
    CancellationSource outer;
    const auto inner = CancellationSource::LinkedTo({outer.Token()});
    const auto plain = Delay(1);
    const auto cancelled = Delay(1, inner.Token());
    // A cancelled task counts as ended, so the result is 1, the index of the cancelled delay. The
    // plain one needs 1 second and has had 0.6 by then; the game's scale of 0 doesn't hold it up.
    const auto first = WhenAny({plain, cancelled});
    loop.RunFor(0.5);
    EXPECT_FALSE(plain.IsCompleted());
    outer.Cancel();
    loop.RunFor(0.1);
    EXPECT_TRUE(cancelled.IsCancelled());
    EXPECT_EQ(first.Result(), 1u);
    loop.RunFor(0.5);
    EXPECT_TRUE(plain.IsCompletedSuccessfully());

    CancellationToken token;
    {
        // Linking to a token that is already cancelled gives a cancelled one, and it stays so
        // after its source is gone.
        const auto source = CancellationSource::LinkedTo({inner.Token()});
        token = source.Token();
    }
    EXPECT_TRUE(token.IsCancelled());
}

TEST(Task, WhatAForgottenTaskThrowsIsLogged) {
    const LogCapture log;
    Fail("nobody listens").Forget();
    FrameLoop::Instance().RunFrame(0.1);
    EXPECT_TRUE(log.Contains("nobody listens"));
}

TEST(Task, AChainOfTasksEndsInOneFrame) {
    struct Chain {
        static Task<int> Depth(int depth) {
            if (depth == 0) {
                co_await NextFrame();
                co_return 0;
            }
            // Each level adds 1 to the 0 from the bottom. Calling with 1000 starts all levels at
            // once, and a single frame must bring the result back up through them.
            co_return 1 + co_await Depth(depth - 1);
        }
    };
    const auto chain = Chain::Depth(1000);
    FrameLoop::Instance().RunFrame(0.1);
    EXPECT_EQ(chain.Result(), 1000);
}

}  // namespace
}  // namespace Engine
