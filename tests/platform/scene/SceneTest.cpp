/*
 * Checks the life of scene objects: the order of their hooks, routines and tasks, loading and
 * unloading, scenes filled from XML, placement, and handles to destroyed objects. Witness and
 * Clockwork write what happens to them into the fixture's event list, which the tests compare and
 * empty with TakeEvents(). Most changes take effect in a frame, so the tests tell apart what is
 * true right after a call and what is true after RunFrame(). PageClass is the target whose fields
 * and event the XML files fill.
 */
#include <gtest/gtest.h>

#include "base/FrameLoop.h"
#include "base/Log.h"
#include "platform/scene/Fields.h"
#include "platform/scene/Resources.h"
#include "platform/scene/SceneFile.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Scenes.h"

namespace Engine {

using Events = std::vector<std::string>;

// Says which of its hooks was called.
class Witness : public Component {
public:
    void Ring() { ++Rings; }

    std::string Word;
    Color Tint;
    int Rings = 0;
    // Shared by all witnesses, because those made from a file get no constructor arguments. While
    // it is null, hooks leave no trace.
    static inline Events* s_events = nullptr;

protected:
    void OnCreate() override { Say("create"); }
    void OnEnable() override { Say("on"); }
    void OnStart() override { Say("start"); }
    void OnDisable() override { Say("off"); }
    void OnDestroy() override { Say("destroy"); }
    void Say(const std::string& event) {
        if (s_events) s_events->push_back(Object().Name() + " " + event);
    }

    // What is listed here can be named in a file: Word and Tint as the attributes word and tint,
    // Ring as the target of an event such as "_title.Ring". A member left out could not be found
    // by its name.
    BOOST_DESCRIBE_CLASS(Witness, (Component), (Word, Tint, Rings, Ring), (), ())
};
ENGINE_COMPONENT(Witness)

class PageClass : public Witness {
public:
    // Described like a class of its own, so that a dotted attribute such as limits.least reaches
    // the field inside it.
    struct Limits {
        int Least = 0;
        Handle<Witness> Guard;
        BOOST_DESCRIBE_CLASS(Limits, (), (Least, Guard), (), ())
    };

    SceneEvent OnPressed;

    Handle<Witness> _title;
    std::vector<Handle<Witness>> _rows;
    Handle<SceneObject> _panel;
    Handle<Witness> _second;
    Limits _limits;

    // An id names a field with its underscore, as in id="_title", while attributes and the unset
    // list go without it, as in limits.least or unset="panel".
    BOOST_DESCRIBE_CLASS(PageClass, (Witness), (OnPressed), (), (_title, _rows, _panel, _second, _limits))
};
ENGINE_COMPONENT(PageClass)

namespace {

class SceneTest : public testing::Test {
protected:
    SceneTest() { Witness::s_events = &_events; }
    // A witness that outlives the fixture would otherwise write into a list that is gone.
    ~SceneTest() override { Witness::s_events = nullptr; }

    // Loads a scene and runs one frame, so its objects have been created and started on return.
    // The load is kept in _load for tests that unload the scene later. The scene needs at least
    // one root.
    SceneObject& Open(const std::string& name) {
        _load = _scenes.Load(name);
        _loop.RunFrame(0.1);
        _load.Loaded().Result();
        return *_load.Scene.Roots().front();
    }
    Events TakeEvents() { return std::exchange(_events, {}); }

    Events _events;
    FrameLoop& _loop = FrameLoop::Instance();
    Scenes& _scenes = Scenes::Instance();
    SceneLoad _load;
};

void BuildPage(SceneObject& root) {
    root.AddComponent<Witness>();
    root.AddChild("a").AddComponent<Witness>();
    auto& hidden = root.AddChild("b");
    // Switched off before it gets its component, so the witness on "b" is created but neither
    // comes on nor starts.
    hidden.SetActive(false);
    hidden.AddComponent<Witness>();
}

TEST_F(SceneTest, HooksComeInOrderAndTheScenesOwnClassLast) {
    _scenes.Define("page", BuildPage);
    auto& root = Open("page");
    // The root got its component first, yet its hooks come after those of its children. All of
    // "create" and "on" comes before the first "start".
    EXPECT_EQ(TakeEvents(),
              (Events{"a create", "a on", "b create", "page create", "page on", "a start", "page start"}));

    root.Children()[1]->SetActive(true);
    root.Children()[0]->Destroy();
    // Switching on works inside the call. Destroying waits for the frame, so "a" has said nothing
    // yet.
    EXPECT_EQ(TakeEvents(), Events{"b on"});
    _loop.RunFrame(0.1);
    EXPECT_EQ(TakeEvents(), (Events{"b start", "a off", "a destroy"}));

    const auto unload = _scenes.Unload(_load.Scene);
    EXPECT_TRUE(_load.Scene.IsValid());
    _loop.RunFrame(0.1);
    // Everything is switched off before anything is destroyed, and here the parent comes before
    // its child.
    EXPECT_EQ(TakeEvents(), (Events{"page off", "b off", "page destroy", "b destroy"}));
    EXPECT_FALSE(_load.Scene.IsValid());
    EXPECT_TRUE(unload.IsCompleted());
}

// Says when its turn comes within a frame.
class Clockwork : public Component, public UpdateHandler, public AfterUpdateHandler {
public:
    explicit Clockwork(Events& events) : _events(events) {}

    Task<> GoOnNextFrame() {
        co_await NextFrame();
        _events.push_back("task");
    }
    // Takes two steps in each frame, one among the updates and one at the very end. It never
    // returns, so it ends only by being stopped or with its object.
    Routine TakeSteps() {
        for (;;) {
            co_await Wait::Frame();
            _events.push_back("routine");
            co_await Wait::EndOfFrame();
            _events.push_back("end of frame");
        }
    }
    Routine StopAll() {
        // Stops this routine too, but the running step goes on to its next co_await, from which it
        // is not resumed.
        StopAllRoutines();
        _events.push_back("still in the step");
        co_await Wait::Frame();
        _events.push_back("never");
    }

protected:
    void OnStart() override { _events.push_back("start"); }
    void OnUpdate() override { _events.push_back("update"); }
    void OnAfterUpdate() override { _events.push_back("after update"); }

private:
    Events& _events;
};

TEST_F(SceneTest, AFrameHasItsOrderAndRoutinesGoOnWhileTheirObjectIsOff) {
    auto& object = _scenes.CreateRoot("root");
    const auto clockwork = std::make_shared<Clockwork>(_events);
    object.AddComponent(clockwork);
    clockwork->StartRoutine(clockwork->TakeSteps());
    clockwork->GoOnNextFrame().Forget();
    _loop.Post([this] { _events.push_back("posted"); });
    _loop.RunFrame(0.1);
    // The routine ran up to its first wait when it was started, before this frame, so "routine" is
    // already its second step.
    EXPECT_EQ(TakeEvents(), (Events{"posted", "task", "start", "update", "routine", "after update", "end of frame"}));

    object.SetActive(false);
    _loop.RunFrame(0.1);
    // Switching the object off silences both update hooks but not the routine.
    EXPECT_EQ(TakeEvents(), (Events{"routine", "end of frame"}));
    object.Destroy();
    _loop.RunFrame(0.1);
    // Whatever the frame of the destruction still brought is thrown away; the check is that the
    // frame after it brings nothing.
    TakeEvents();
    _loop.RunFrame(0.1);
    EXPECT_EQ(TakeEvents(), Events{});
}

TEST_F(SceneTest, ARoutineMayStopAllOfItsObjectInItsFirstStep) {
    const auto clockwork = std::make_shared<Clockwork>(_events);
    _scenes.CreateRoot("root").AddComponent(clockwork);
    clockwork->StartRoutine(clockwork->TakeSteps());
    // The first step runs inside StartRoutine(), so the routine has already been stopped when the
    // call returns. TakeSteps() is stopped with it, and no "routine" follows.
    EXPECT_FALSE(clockwork->StartRoutine(clockwork->StopAll()).IsRunning());
    _loop.RunFrame(0.1);
    EXPECT_EQ(TakeEvents(), (Events{"still in the step", "start", "update", "after update"}));
}

TEST_F(SceneTest, AHeldLoadKeepsItsNameAndWaits) {
    _scenes.Define("page", BuildPage);
    const auto load = _scenes.Load("page");
    load.Hold();
    _loop.RunFor(1);
    EXPECT_EQ(_scenes.Find("page"), load.Scene);
    EXPECT_FALSE(load.Loaded().IsCompleted());
    load.Release();
    // The frames before have done the rest of the loading, so Release() completes it within the
    // call. The next load has seen no frame yet, and releasing it completes nothing.
    EXPECT_TRUE(load.Loaded().IsCompleted());
    const auto next = _scenes.Load("page");
    next.Release();
    EXPECT_FALSE(next.Loaded().IsCompleted());

    const LogCapture log;
    EXPECT_TRUE(_scenes.Load("nowhere").Loaded().IsFaulted());
    EXPECT_TRUE(log.Contains("nowhere"));
}

TEST_F(SceneTest, AFileFillsTheFieldsOfItsClassAndOfWidgets) {
    auto& resources = Resources::Instance();
    // The text after the bar stands in when the user of the widget gives no title. Children
    // written inside a Row go where <content/> is.
    resources.Define(ResourceKind::Widget, "Row",
                     R"(<Witness word="{title|untitled}" size="300, 40"><content/></Witness>)");
    resources.Define(ResourceKind::Scene, "Page", R"(
        <PageClass limits.least="3" limits.guard="_second" onPressed="_title.Ring, _title.Ring, _second.Ring">
            <Witness id="_title" word="Hello" tint="#FF000080" anchor="top" at="0, -10" size="200, 50"/>
            <Witness id="_panel">
                <also><Witness id="_second" word="second"/></also>
                <Row id="_rows" title="One" size="310, 50"/>
                <Row id="_rows"><Witness word="inside"/></Row>
            </Witness>
        </PageClass>)");
    const LogCapture log;
    auto& page = *Open("Page").Find<PageClass>();
    // The text after << is evaluated only when the check fails, so front() is not called on an
    // empty list.
    EXPECT_EQ(log.Lines().size(), 0u) << log.Lines().front().Text;

    EXPECT_EQ(page._title->Word, "Hello");
    // The last two digits are the opacity: hexadecimal 80 is 128 of 255.
    EXPECT_EQ(page._title->Tint, Color(1, 0, 0, 128 / 255.0f));
    // The anchor is the page's upper edge, 960 above its middle, and `at` takes 10 off that.
    EXPECT_EQ(page._title->Rect().LocalPosition(), Vector3(0, 950));
    EXPECT_EQ(page._limits.Least, 3);
    EXPECT_EQ(page._second->Word, "second");
    EXPECT_EQ(page._limits.Guard, page._second);
    // The element inside <also> adds a second component to the same object, so _panel and _second
    // share one.
    EXPECT_EQ(page._panel->Components().size(), 2u);
    // An id used twice fills a list, in the order of the file. The first row's own size replaces
    // the widget's 300 by 40, and the second falls back to "untitled".
    ASSERT_EQ(page._rows.size(), 2u);
    EXPECT_EQ(page._rows[0]->Word, "One");
    EXPECT_EQ(page._rows[0]->Rect().Size(), (Vector2{310, 50}));
    EXPECT_EQ(page._rows[1]->Word, "untitled");
    EXPECT_EQ(page._rows[1]->Object().Children().front()->Find<Witness>()->Word, "inside");
    page.OnPressed();
    EXPECT_EQ(page._title->Rings, 2);
    EXPECT_EQ(page._second->Rings, 1);

    // A copy refers to the copied elements, has been created when the call returns, and rings its own bell.
    TakeEvents();
    auto& copy = *page.Object().Clone(page.Object()).Find<PageClass>();
    // Seven witnesses, the page itself and the one inside the second row included, each say
    // "create" and "on". No frame has run, so none has started.
    EXPECT_EQ(TakeEvents().size(), 14u);
    EXPECT_NE(copy._title, page._title);
    EXPECT_EQ(copy._limits.Guard, copy._second);
    EXPECT_EQ(copy._rows[0]->Word, "One");
    copy.OnPressed();
    EXPECT_EQ(page._title->Rings, 2);
    // The copy begins with the 2 rings it was copied with, and its own event adds 2.
    EXPECT_EQ(copy._title->Rings, 4);
}

TEST_F(SceneTest, AScreenBindsWhatASharedFrameBrings) {
    auto& resources = Resources::Instance();
    resources.Define(ResourceKind::Widget, "Frame",
                     R"(<Witness><Witness id="_title" word="{title}"/><content/></Witness>)");
    // The fields under unset are left empty on purpose and cause no complaint. _title is not among
    // them, because the element inside Frame has to fill it.
    resources.Define(ResourceKind::Scene, "Page", R"(
        <PageClass unset="panel, second, limits.guard"><Frame title="Hello"><Witness id="_rows"/></Frame></PageClass>)");
    const LogCapture log;
    auto& page = *Open("Page").Find<PageClass>();
    EXPECT_EQ(log.Lines().size(), 0u) << log.Lines().front().Text;
    EXPECT_EQ(page._title->Word, "Hello");
    EXPECT_EQ(page._rows.size(), 1u);
}

TEST_F(SceneTest, AWidgetMayHaveTheNameOfItsClass) {
    auto& resources = Resources::Instance();
    // Inside its own file the name means the class and not the widget, or the widget would contain
    // itself without end.
    resources.Define(
        ResourceKind::Widget, "PageClass",
        R"(<PageClass unset="panel, second, limits.guard"><Witness id="_title" word="{title}"/></PageClass>)");
    // No class has this name, so the inner element is unknown, and the nesting ends after one
    // fault.
    resources.Define(ResourceKind::Widget, "Endless", "<Witness><Endless/></Witness>");
    resources.Define(ResourceKind::Scene, "Page",
                     R"(<Witness><PageClass title="Hello" word="own"/><Endless/></Witness>)");
    const LogCapture log;
    const auto& page = *Open("Page").Children().front()->Find<PageClass>();
    EXPECT_EQ(page._title->Word, "Hello");
    // The widget has a placeholder for title but none for word, so word goes to the field of its
    // outermost element.
    EXPECT_EQ(page.Word, "own");
    EXPECT_EQ(log.Lines().size(), 1u);
    EXPECT_TRUE(log.Contains("Endless.xml:1: <Endless>: unknown element"));
}

TEST_F(SceneTest, FaultsInAFileAreNamedAndTheRestIsThere) {
    auto& resources = Resources::Instance();
    resources.Define(ResourceKind::Scene, "Faulty", R"(<PageClass unset="panel, second, limits.guard">
        <Nonsense/>
        <Witness colour="red" tint="red"/>
        <Witness id="_rows"/>
        <Witness size="nan, 10"/> <Witness scale="1e30"/>
        <Witness size="700, 20" size="26"/>
        </PageClass>)");
    resources.Define(ResourceKind::Scene, "Broken", "<PageClass>\n<Witness></PageClass>");
    const auto faults = SceneFile::Check(ResourceKind::Scene, "Faulty");
    const Events expected{
        "Faulty.xml:2: <Nonsense>: unknown element",
        "Faulty.xml:3: <Witness>: has no field \"colour\"",
        "Faulty.xml:3: <Witness>: tint: \"red\" is no colour such as #20A040 or #20A04080",
        "Faulty.xml:5: <Witness>: size: \"nan\" is out of range",
        "Faulty.xml:5: <Witness>: scale: \"1e30\" is out of range",
        "Faulty.xml:6: <Witness>: has the attribute \"size\" twice",
        "Faulty.xml:1: <PageClass>: no element for the field \"title\"",
    };
    EXPECT_EQ(faults, expected);
    EXPECT_EQ(SceneFile::Check(ResourceKind::Scene, "Broken").size(), 1u);

    const LogCapture log;
    // A scene with faults still opens, and its sound elements are bound. One that is not
    // well-formed gives no scene at all.
    EXPECT_EQ(Open("Faulty").Find<PageClass>()->_rows.size(), 1u);
    const auto broken = _scenes.Load("Broken");
    EXPECT_TRUE(broken.Loaded().IsFaulted());
    EXPECT_FALSE(broken.Scene.IsValid());
    EXPECT_TRUE(log.Contains("Broken.xml:2"));
}

TEST_F(SceneTest, PlacesFollowTheParentAndKeepTheWorldWhenAsked) {
    auto& root = _scenes.CreateRoot("root");
    root.Rect().SetSize({1000, 1000});
    auto& panel = root.AddChild("panel");
    panel.Rect().SetAnchors({0, 0}, {1, 0.5f});
    panel.Rect().SetSizeDelta({-100, 0});
    // The anchors span 1000 by 500, and the size delta takes 100 off the width. The lower half of
    // the root has its middle 250 below the root's.
    EXPECT_EQ(panel.Rect().Size(), (Vector2{900, 500}));
    EXPECT_EQ(panel.Rect().LocalPosition(), Vector3(0, -250));

    auto& tile = panel.AddChild("tile");
    tile.Rect().SetAnchoredPosition({100, 0});
    panel.Rect().SetLocalRotation({0, 0, 90});
    panel.Rect().SetLocalScale({2, 2, 1});
    EXPECT_NEAR(tile.Rect().WorldPosition().X, 0, 1e-4);
    // The tile's 100 to the right becomes 200 when doubled and points up when turned by 90
    // degrees. From -250 that leads to -50, which is -2.5 units at twenty pixels each.
    EXPECT_NEAR(tile.Rect().WorldPosition().Y, -2.5f, 1e-4);
    tile.SetParent(root);
    // Under its new parent the tile takes over the turn and the scale it had from the panel, so it
    // stays where it was.
    EXPECT_NEAR(tile.Rect().AnchoredPosition().Y, -50, 1e-3);
    EXPECT_EQ(tile.Rect().LocalRotation(), Vector3(0, 0, 90));
    EXPECT_EQ(tile.Rect().LocalScale(), Vector3(2, 2, 1));
    EXPECT_THROW(panel.SetParent(panel), std::invalid_argument);

    root.Rect().SetSize({2000, 1000});
    // The panel is stretched between its anchors, so it follows the root's width: 2000 less 100.
    EXPECT_EQ(panel.Rect().Size().X, 1900);
}

TEST_F(SceneTest, AHandleReadsAsMissingWhenItsObjectIsGone) {
    auto& root = _scenes.CreateRoot("root");
    const Handle<Witness> witness = root.AddComponent<Witness>();
    // Keeps the component itself in memory, so that it can still be asked after its destruction,
    // when the handle reads as empty.
    const auto held = witness.GetEvenDestroyed();
    root.DestroyAfter(0.5f);
    _loop.RunFor(0.4);
    EXPECT_TRUE(witness);
    // Together with the 0.4 seconds before, this passes the delay of 0.5.
    _loop.RunFor(0.2);
    EXPECT_FALSE(witness);
    EXPECT_THROW(witness->Ring(), MissingObject);
    EXPECT_TRUE(held->IsDestroyed());
}

}  // namespace
}  // namespace Engine
