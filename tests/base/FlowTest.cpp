/*
 * Checks in which order sources, operators, properties and bags call their receivers, and how long
 * receivers and owners live. Receivers append short texts to one list in the fixture and a test
 * compares that list whole, so an extra, missing or early call fails it too. Many cases act from
 * inside a receiver: they send, subscribe, dispose, throw or free the owner while a pass is under
 * way. Owners write their own end into the same list, which puts lifetimes in order with calls.
 */
#include <thread>

#include <gtest/gtest.h>

#include "base/Handle.h"
#include "base/Log.h"
#include "base/flow/Combine.h"
#include "base/flow/Property.h"

namespace Engine {
namespace {

using Texts = std::vector<std::string>;

struct FlowTest : testing::Test {
    Texts Calls;

    auto Note(std::string name) {
        return Bind([this, name](const auto& value) { Calls.push_back(name + std::to_string(value)); });
    }
};

TEST_F(FlowTest, EveryReceiverGetsAValueBeforeAnyGetsTheNext) {
    DataSource<int> source;
    Texts seen;
    source.Subscribe(Bind([&](int value) {
        Calls.push_back("A" + std::to_string(value));
        if (value != 1) return;
        // Both values wait until this pass is over, so the passes are A1 C1 B2, then A2 B4 C2,
        // then A3 B6 C3. C1 precedes B2 because the replay happens within Subscribe.
        source.Accept(2);
        source.Accept(3);
        source.Subscribe(Note("C"));  // gets the value of this pass by replay, then takes part in the next
    }));
    // Adding GetValue() shows that the source still holds the value of the pass: B gets 1 + 1 = 2,
    // although 2 and 3 are already accepted.
    source.Subscribe(Bind([&](int value) { Calls.push_back("B" + std::to_string(value + source.GetValue())); }));
    source.Accept(1);
    EXPECT_EQ(Calls, (Texts{"A1", "C1", "B2", "A2", "B4", "C2", "A3", "B6", "C3"}));
}

TEST_F(FlowTest, ADataSourceReplaysItsValueUntilItIsCleared) {
    DataSource<int> source(5);
    source.Subscribe(Note("A"));
    source.Accept(6);
    source.Accept(6);
    source.Clear();
    source.Subscribe(Note("B"));
    EXPECT_EQ(Calls, (Texts{"A5", "A6", "A6"}));
    EXPECT_EQ(source.GetValueOrDefault(7), 7);
    EXPECT_THROW(source.GetValue(), std::logic_error);

    // An empty optional is a value like any other: HasValue tells whether the source holds
    // something, not whether the optional does.
    DataSource<std::optional<int>> absent(std::nullopt);
    EXPECT_TRUE(absent.HasValue());
}

TEST_F(FlowTest, SignalsAreNeitherMergedNorReplayedByAnEventsSource) {
    EventsSource<> source;
    source.Accept();
    int passes = 0;
    source.Subscribe(Bind([&] {
        // Two signals sent in the first pass make two more, 1 + 2 = 3. The one sent before anybody
        // subscribed is lost.
        if (++passes == 1) {
            source.Accept();
            source.Accept();
        }
    }));
    EXPECT_EQ(passes, 0);
    source.Accept();
    EXPECT_EQ(passes, 3);
}

TEST_F(FlowTest, DisposingRemovesTheLastCopyOfAReceiverFromTheNextPassOn) {
    EventsSource<int> source;
    const auto a = Note("A");
    // The same receiver stands first and last in the list. Disposing its first subscription takes
    // away the last copy, which still gets the 1 of that pass; that is why A2 comes before B2 in
    // the next.
    const auto first = source.Subscribe(a);
    const auto disposeInPass = source.Subscribe(Bind([&](int) { first->Dispose(); }));
    source.Subscribe(Note("B"));
    source.Subscribe(a);
    source.Accept(1);
    source.Accept(2);
    EXPECT_EQ(Calls, (Texts{"A1", "B1", "A1", "A2", "B2"}));
    source.Subscribe(Receiver<int>())->Dispose();
}

// Writes down its calls and its end. It must be held by a shared_ptr before Bind takes it, and the
// list must outlive it.
struct Owner : std::enable_shared_from_this<Owner>, Destroyable {
    explicit Owner(Texts& calls) : Calls(calls) {}
    ~Owner() override { Calls.push_back("gone"); }

    void OnValue(int value) {
        Calls.push_back("owner " + std::to_string(value));
        // A receiver of Answer may drop the last outside pointer to this object, so the next line
        // works only if whoever calls OnValue keeps the owner alive meanwhile.
        Answer.Accept(value);
        Calls.push_back("still there " + std::to_string(IsDestroyed()));
    }
    void OnChange() { Calls.push_back("changed"); }
    void MarkDestroyed() { _isDestroyed = true; }
    std::string Describe() const override { return "the owner"; }

    Texts& Calls;
    EventsSource<int> Answer;
};

TEST_F(FlowTest, AnOwnerIsSkippedOnceGoneAndKeptWhileItAnswers) {
    EventsSource<int> source;
    auto owner = std::make_shared<Owner>(Calls);
    // Bind doesn't keep the owner alive between calls. Once the pointer is reset and OnValue has
    // returned, the owner is gone, OnChange is skipped in the same pass, and 2 reaches nobody.
    source.Subscribe(Bind(owner.get(), &Owner::OnValue));
    source.Subscribe(Bind(owner.get(), &Owner::OnChange));
    owner->Answer.Subscribe(Bind([&] { owner.reset(); }));
    source.Accept(1);
    source.Accept(2);
    EXPECT_EQ(Calls, (Texts{"owner 1", "still there 0", "gone"}));
}

TEST_F(FlowTest, AnOwnerThatEndsItsSubscriptionsIsKeptUntilItsCallReturns) {
    EventsSource<int> source;
    CompositeDisposable subscriptions;
    auto owner = std::make_shared<Owner>(Calls);
    subscriptions.Add(source.Subscribe(Bind(owner.get(), [&] {
        // Ends the very subscription that is being called, and the next line drops the test's
        // pointer. The lambda uses its captures after both, so it has to last until it returns, as
        // does the owner.
        subscriptions.Dispose();
        owner.reset();
        Calls.push_back("still there");
    })));
    source.Accept(1);
    EXPECT_EQ(Calls, (Texts{"still there", "gone"}));
}

// They may refer to it.
TEST_F(FlowTest, TheOperatorsOfAChainRestOnceItsOwnerIsGone) {
    EventsSource<int> source;
    auto owner = std::make_shared<Owner>(Calls);
    // The operator's function has no owner of its own, yet it falls silent with the owner at the
    // end of the chain: 2 adds no second "saw it".
    source.DoOnNext([&] { Calls.push_back("saw it"); }).Subscribe(Bind(owner.get(), &Owner::OnChange));
    source.Accept(1);
    owner.reset();
    source.Accept(2);
    EXPECT_EQ(Calls, (Texts{"saw it", "changed", "gone"}));
}

TEST_F(FlowTest, OwnersThatNeverUnsubscribedDontPileUp) {
    EventsSource<int> source;
    // The use count tells how many receivers are left, and at least 300 would be if none were let
    // go. No value is ever sent, so dead ones must be dropped while others subscribe.
    const auto capture = std::make_shared<int>();
    for (int i = 0; i < 100; ++i) {
        const auto owner = std::make_shared<Owner>(Calls);
        source.Subscribe(Bind(owner.get(), [capture] {}));
        source.Map([](int value) { return value; }).Subscribe(Bind(owner.get(), [capture] {}));
        CombineLatest([](int a, int b) { return a + b; }, source, source).Subscribe(Bind(owner.get(), [capture] {}));
    }
    EXPECT_LT(capture.use_count(), 20);
}

TEST_F(FlowTest, ADestroyedComponentIsSkippedAndAnUnsharedOwnerRefused) {
    EventsSource<int> source;
    const auto component = std::make_shared<Owner>(Calls);
    source.Subscribe(Bind(component.get(), [&] { Calls.push_back("called"); }));
    component->MarkDestroyed();
    source.Accept(1);
    EXPECT_EQ(Calls, Texts());

    // No shared_ptr owns this one, so its end couldn't be noticed; Bind throws instead of
    // accepting it.
    Owner onStack(Calls);
    EXPECT_THROW(Bind(&onStack, &Owner::OnChange), std::logic_error);
}

struct ICounterView {
    virtual ~ICounterView() = default;
    virtual void SetCount(int count) = 0;
};
struct CounterScene : Owner, ICounterView {
    using Owner::Owner;
    void SetCount(int count) override { Calls.push_back("count " + std::to_string(count)); }
};

TEST_F(FlowTest, APresenterKnowsItsViewOnlyByAnInterface) {
    DataSource<int> source(1);
    const auto scene = std::make_shared<CounterScene>(Calls);
    // Made from the concrete scene, the handle must notice its end although ICounterView has no
    // means to tell of it.
    const Handle<ICounterView> view(scene.get());
    source.Subscribe(Bind(view, &ICounterView::SetCount));
    view->SetCount(2);
    scene->MarkDestroyed();
    source.Accept(3);
    // The replay of 3 is skipped silently, as a bound receiver is once its view is destroyed,
    // while a direct call through the handle throws.
    source.Subscribe(Bind(view, &ICounterView::SetCount));
    EXPECT_EQ(Calls, (Texts{"count 1", "count 2"}));
    EXPECT_THROW(view->SetCount(4), MissingObject);
}

TEST_F(FlowTest, AFlowBeginsWithWhatItsOwnerSaysWhileThereIsOne) {
    EventsSource<int> changes;
    auto owner = std::make_shared<Owner>(Calls);
    // The function is asked at each subscription, not here. A gets 7 first; B subscribes after the
    // owner is gone and begins with the next change, 8.
    const auto flow = changes.StartWith(owner.get(), [](const Owner*) { return 7; });
    flow.Subscribe(Note("A"));
    owner.reset();
    flow.Subscribe(Note("B"));
    changes.Accept(8);
    EXPECT_EQ(Calls, (Texts{"A7", "gone", "A8", "B8"}));
}

TEST_F(FlowTest, ASourceMayEndInsideItsOwnPass) {
    auto source = std::make_unique<DataSource<int>>();
    // Frees the source while it is calling this receiver. The pass still goes on to B and C, so
    // its list of receivers must not die with the source.
    source->Subscribe(Bind([&](int) { source.reset(); }));
    source->Subscribe(Note("B"));
    const auto left = source->Subscribe(Note("C"));
    source->Accept(1);
    left->Dispose();
    EXPECT_EQ(Calls, (Texts{"B1", "C1"}));
}

TEST_F(FlowTest, AThrowingReceiverSilencesNobody) {
    DataSource<int> source;
    source.Subscribe(Bind([&](int value) {
        if (value == 1) source.Accept(2);
        if (value == 1) throw std::runtime_error("first");
    }));
    source.Subscribe(Note("B"));
    const LogCapture log;
    source.Accept(1);
    EXPECT_EQ(Calls, (Texts{"B1", "B2"}));
    source.Accept(3);
    EXPECT_EQ(Calls, (Texts{"B1", "B2", "B3"}));

    const auto owner = std::make_shared<Owner>(Calls);
    int calls = 0;
    // The source holds 3, so the receiver runs and throws inside Subscribe. Once must count that
    // as its one value, or 4 would call it again.
    source.Once().Subscribe(Bind(owner.get(), [&] {
        ++calls;
        throw std::runtime_error("stuck");
    }));
    source.Accept(4);
    EXPECT_EQ(calls, 1);
    EXPECT_TRUE(log.Contains("receiver of the owner: std::runtime_error: stuck"));
}

TEST_F(FlowTest, OtherThreadsMaySubscribeAndLeave) {
    EventsSource<int> source;
    int sum = 0;
    // The threads share this receiver. The sum needs no lock, since no value is sent before they
    // have been joined.
    const auto add = Bind([&](int value) { sum += value; });
    std::vector<std::thread> threads;
    for (int i = 0; i < 4; ++i)
        threads.emplace_back([&] {
            for (int n = 0; n < 200; ++n) source.Subscribe(add)->Dispose();
            source.Subscribe(add);
        });
    for (auto& thread : threads) thread.join();
    source.Accept(1);
    EXPECT_EQ(sum, 4);
}

TEST_F(FlowTest, APropertySetFromItsOwnReceiver) {
    BehaviorProperty<int> behavior(0);
    PublisherProperty<int> publisher(0);
    std::vector<int> read;
    const auto setTwice = [&](auto& property) {
        return Bind([&](int value) {
            if (value != 1) return;
            property.Set(2);
            // Here the two kinds differ: during the pass of 1 the behavior property still reads 1,
            // the publisher property already 2.
            read.push_back(property.Get());
        });
    };
    behavior.Subscribe(setTwice(behavior));
    publisher.Subscribe(setTwice(publisher));
    behavior.Subscribe(Note("B"));
    publisher.Subscribe(Note("P"));
    behavior.Set(1);
    publisher.Set(1);
    EXPECT_EQ(read, (std::vector<int>{1, 2}));
    EXPECT_EQ(Calls, (Texts{"B0", "B1", "B2", "P1", "P2"}));
}

TEST_F(FlowTest, AnEditChangesTheKeptValueAndNoneIsLost) {
    BehaviorProperty<Texts> list(Texts{});
    std::vector<size_t> sizes;
    list.Subscribe(Bind([&](const Texts& texts) {
        // Edits made during a pass wait their turn, and each works on the list as the one before
        // left it. At size 1 both receivers ask for one, which gives 2, then 3; editing copies of
        // what they saw would lose one.
        if (texts.size() == 1) list.Edit([](Texts& kept) { kept.push_back("from a receiver"); });
    }));
    list.Subscribe(Bind([&](const Texts& texts) {
        sizes.push_back(texts.size());
        if (texts.size() == 1) list.Edit([](Texts& kept) { kept.push_back("from another"); });
    }));
    list.Edit([](Texts& kept) { kept.push_back("from outside"); });
    EXPECT_EQ(sizes, (std::vector<size_t>{0, 1, 2, 3}));
    EXPECT_EQ(list.Get(), (Texts{"from outside", "from a receiver", "from another"}));

    MutableDataSource<int> number(4);
    number.Edit([](int value) { return value + 1; });
    EXPECT_EQ(number.GetValue(), 5);
    number.Clear();
    EXPECT_THROW(number.Edit([](int&) {}), std::logic_error);
}

TEST_F(FlowTest, AChainOfOperators) {
    DataSource<int> source;
    // 4 passes the filter, arrives as 40 and uses up Once, which then leaves the source itself:
    // even DoOnNext doesn't see the 6.
    source.DoOnNext([&](int value) { Calls.push_back("saw " + std::to_string(value)); })
        .Filter([](int value) { return value % 2 == 0; })
        .Map([](int value) { return value * 10; })
        .Once()
        .Subscribe(Note("R"));
    for (const int value : {1, 3, 4, 6}) source.Accept(value);
    EXPECT_EQ(Calls, (Texts{"saw 1", "saw 3", "saw 4", "R40"}));

    EventsSource<> signal;
    signal.Map([] { return 7; }).Take(2).Subscribe(Note("S"));
    for (int i = 0; i < 3; ++i) signal.Accept();
    EXPECT_EQ(Calls.size(), 6u);
}

// A receiver that a chain has let go is destroyed, and what it captured with it.
TEST_F(FlowTest, OnceLeavesItsSourceAlsoWhenThatReplays) {
    BehaviorProperty<int> property(3);
    const auto capture = std::make_shared<int>();
    // The replay of 3 calls this inside Subscribe, before the caller has any subscription to
    // dispose. The 9 set from here and the 4 set later must both find the chain gone.
    property.Once().Subscribe(Bind([&, capture](int value) {
        Calls.push_back(std::to_string(value));
        property.Set(9);
    }));
    property.Set(4);
    EXPECT_EQ(Calls, Texts{"3"});
    EXPECT_EQ(capture.use_count(), 1);

    property.Take(0).Subscribe(Bind([&, capture] { Calls.push_back("never"); }));
    EXPECT_EQ(capture.use_count(), 1);
}

TEST_F(FlowTest, AChainDisposedInsideThePassDropsItsValue) {
    EventsSource<int> source;
    Subscription chain;
    // Subscribed before the chain so that it runs first in the pass. It reads the variable by
    // reference, after the next line has set it.
    source.Subscribe(Bind([&] { chain->Dispose(); }));
    chain = source.Map([](int value) { return value; }).Filter([](int) { return true; }).Subscribe(Note("R"));
    source.Accept(1);
    EXPECT_EQ(Calls, Texts());
}

TEST_F(FlowTest, CombineLatestWaitsForAllSourcesAndZipPairsThem) {
    EventsSource<int> x;
    DataSource<std::string> y;
    const auto join = [](int number, const std::string& text) { return text + std::to_string(number); };
    const auto note = [&](const std::string& text) { Calls.push_back(text); };
    const auto latest = CombineLatest(join, x, y).Subscribe(Bind(note));
    const auto pairs = Zip(join, x, y.Map([](const std::string& text) { return "zip " + text; })).Subscribe(Bind(note));
    // CombineLatest keeps the newest number while Zip queues them: "a" meets 2 in the one and 1 in
    // the other, "b" meets 3 and 2.
    x.Accept(1);
    x.Accept(2);
    y.Accept("a");
    x.Accept(3);
    y.Accept("b");
    EXPECT_EQ(Calls, (Texts{"a2", "zip a1", "a3", "b3", "zip b2"}));
    latest->Dispose();
    pairs->Dispose();
    y.Accept("c");
    EXPECT_EQ(Calls.size(), 5u);
}

TEST_F(FlowTest, PublishSharesOneSubscription) {
    DataSource<int> source(5);
    int upstreamCalls = 0;
    auto shared = Publish(source.DoOnNext([&](int) { ++upstreamCalls; }));
    shared.Dispose();  // nothing to leave yet
    shared.Subscribe(Note("A"));
    source.Accept(6);
    // B gets 6 from the shared flow without a second subscription upstream, so the count stays at
    // 2: one call for 5, one for 6.
    shared.Subscribe(Note("B"));
    EXPECT_EQ(Calls, (Texts{"A5", "A6", "B6"}));
    EXPECT_EQ(upstreamCalls, 2);
    shared.Dispose();
    source.Accept(7);
    EXPECT_EQ(Calls.size(), 3u);
    // After a Dispose that did end a subscription, the shared flow takes nobody any more and
    // returns null.
    EXPECT_EQ(shared.Subscribe(Note("C")), nullptr);
}

TEST_F(FlowTest, AChainOutlivesTheSourceOnWhichItStands) {
    const auto same = [](int value) { return value; };
    auto source = std::make_unique<DataSource<int>>(1);
    // The flows keep what they need of the source, so both chains on it replay 1 after it is
    // freed. The third runs its function on subscription and gets 2.
    const Flow<int> chains[] = {source->Map(same), Publish(*source).Map(same),
                                DataSourceFlow<int>([](auto push) { push(2); }).Map(same)};
    source.reset();
    for (const auto& chain : chains) chain.Subscribe(Note("R"));
    EXPECT_EQ(Calls, (Texts{"R1", "R1", "R2"}));
}

TEST_F(FlowTest, AFunctionAsASourceRunsForEverySubscriber) {
    std::vector<DataSourceFlow<int>::Callback> callbacks;
    const DataSourceFlow<int> source([&](auto callback) { callbacks.push_back(callback); });
    const auto first = source.Subscribe(Note("A"));
    source.Subscribe(Note("B"));
    first->Dispose();
    for (const auto& push : callbacks) push(1);
    EXPECT_EQ(Calls, Texts{"B1"});
}

// Runs its action on every Dispose, with no guard, so a member that a bag released twice would
// show up twice.
struct Release final : IDisposable {
    explicit Release(std::function<void()> action) : Action(std::move(action)) {}
    void Dispose() override { Action(); }
    std::function<void()> Action;
};

TEST_F(FlowTest, ABagReleasesInOrderWhateverItsMembersDo) {
    CompositeDisposable bag;
    const auto member = [&](std::string name) {
        return std::make_shared<Release>([&, name] { Calls.push_back(name); });
    };
    // Adds to the bag while that is being cleared. The newcomer isn't released in this round but
    // stays as the one member left.
    const auto adding = std::make_shared<Release>([&] { bag.Add(member("late")); });
    const auto failing = std::make_shared<Release>([] { throw std::runtime_error("stuck"); });
    // The null subscription is passed over, and the exception from the failing member is logged
    // without costing "b" its turn.
    bag.Add(member("a"), Subscription(), adding, failing, member("b"));
    const LogCapture log;
    bag.Clear();
    EXPECT_TRUE(log.Contains("stuck"));
    EXPECT_EQ(Calls, (Texts{"a", "b"}));
    EXPECT_EQ(std::distance(bag.begin(), bag.end()), 1);
    bag.Dispose();
    bag.Add(member("ignored"));
    bag.Dispose();
    EXPECT_EQ(Calls, (Texts{"a", "b", "late"}));
}

}  // namespace
}  // namespace Engine
