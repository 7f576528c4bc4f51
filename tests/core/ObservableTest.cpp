#include "core/rx/Observable.h"

#include <gtest/gtest.h>

#include "base/Log.h"

namespace Tavrinomek::Core {
namespace {

using Texts = std::vector<std::string>;

struct ObservableTest : testing::Test {
    Texts Calls;
    LogCapture Log;

    template <class T>
    Subscription Listen(const Observable<T>& observable) {
        return observable.Subscribe([this](const T& value) { Calls.push_back(fmt::format("{}", value)); },
                                    [this](auto error) { Calls.push_back(Describe(error)); },
                                    [this] { Calls.push_back("end"); });
    }
    std::function<void()> Note(std::string text) {
        return [this, text] { Calls.push_back(text); };
    }
};

TEST_F(ObservableTest, RunsAnewForEverySubscriber) {
    int calls = 0;
    const auto counting = Observable<int>::FromCallable([&] { return ++calls; });
    Listen(counting);
    Listen(counting.Map([](int value) { return value * 0.25; }));
    Listen(Observable<int>::FromArray({}));
    EXPECT_EQ(Calls, (Texts{"1", "end", "0.5", "end", "end"}));
}

TEST_F(ObservableTest, FailuresBecomeTheErrorOfTheChain) {
    Listen(Observable<int>::FromArray({1, 2, 3}).Map(
        [](int value) { return value == 2 ? throw std::runtime_error("two") : value * 10; }));
    ASSERT_EQ(Calls.size(), 2u);
    EXPECT_EQ(Calls[0], "10");
    EXPECT_NE(Calls[1].find("two"), std::string::npos);

    Calls.clear();
    Observable<std::shared_ptr<int>>::FromCallable([] {
        return nullptr;
    }).Subscribe([](const auto&) {}, [&](auto error) { Calls.push_back(Describe(error)); });
    ASSERT_EQ(Calls.size(), 1u);
    EXPECT_NE(Calls[0].find("OmbrelFlow: function returns rull result!"), std::string::npos);
    EXPECT_THROW(Observable<int>::Just(1).Subscribe(std::shared_ptr<IFlowObserver<int>>()), NullObserverException);
}

TEST_F(ObservableTest, SideActionsRunAroundTheSubscriber) {
    Listen(Observable<int>::FromArray({1, 2})
               .DoOnNext([](int value) {
                   if (value == 1) throw std::runtime_error("one");
               })
               .DoOnTerminate(Note("terminated"))
               .DoOnComplete(Note("complete")));
    EXPECT_EQ(Calls, (Texts{"2", "complete", "end", "terminated"}));
    EXPECT_TRUE(Log.Contains("one"));
}

TEST_F(ObservableTest, AKeptEmitterEndsWithTheSubscriptionOrTheEnd) {
    std::vector<std::shared_ptr<IEmitter<int>>> emitters;
    const auto source = Observable<int>::Create([&](auto emitter) { emitters.push_back(emitter); });
    const auto mapped = Listen(source.Map([](int value) { return value; }).DoOnError([](auto) {}));
    Listen(source);
    for (const auto& emitter : emitters) emitter->OnNext(1);
    mapped->Dispose();
    for (const auto& emitter : emitters) {
        emitter->OnNext(2);
        emitter->OnComplete();
        emitter->OnError(std::make_exception_ptr(std::runtime_error("late")));
    }
    EXPECT_EQ(Calls, (Texts{"1", "1", "2", "end"}));
    EXPECT_EQ(Log.Count(LogLevel::Warning), 2);
}

}  // namespace
}  // namespace Tavrinomek::Core
