/*
 * Made-up pointer, key, text and wheel events are sent through InputEvents, and the tests compare
 * what the elements under them report, word for word and in order. Small recording components
 * write into one list that the fixture owns. The first part checks who receives a press, drag or
 * click, the middle part checks text fields and the keyboard, and the last part checks scroll
 * areas, alone and inside each other. Time passes only when a test runs the frame loop.
 */
#include <gtest/gtest.h>

#include "base/FrameLoop.h"
#include "platform/canvas/Canvas.h"
#include "platform/canvas/InputEvents.h"
#include "platform/canvas/Shape.h"
#include "platform/input/Button.h"
#include "platform/input/InputField.h"
#include "platform/input/Keyboard.h"
#include "platform/input/Pointer.h"
#include "platform/input/ScrollArea.h"
#include "platform/scene/Resources.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Scenes.h"

namespace Engine {
namespace {

using Events = std::vector<std::string>;

// Points at the list of the running test. The recording components are created by type and get no
// list of their own, so the fixture sets this before any of them can speak.
Events* s_events = nullptr;
void Say(const Component& who, const char* what) { s_events->push_back(who.Object().Name() + ' ' + what); }

class Pressed : public Component, public PressHandler {
public:
    void OnPointerDown(const Touch&) override { Say(*this, "down"); }
    void OnPointerUp(const Touch&) override { Say(*this, "up"); }
    void OnPointerCancel(const Touch&) override { Say(*this, "cancel"); }
};

// Can decline a drag when it begins: with IsWanted false the touch is offered to the next handler
// further out.
class Dragged : public Component, public DragHandler {
public:
    void OnDragBegin(Touch& touch) override {
        Say(*this, "drag begin");
        touch.IsDragWanted = IsWanted;
    }
    void OnDrag(const Touch&) override { Say(*this, "drag"); }
    void OnDragEnd(const Touch&) override { Say(*this, "drag end"); }

    bool IsWanted = true;
};

class Clicked : public Component, public ClickHandler {
public:
    // Tells a click at the end of a drag from a plain one, since an element that handles both
    // hears both.
    void OnPointerClick(const Touch& touch) override { Say(*this, touch.IsDragging ? "click in a drag" : "click"); }
};

class InputTest : public testing::Test {
protected:
    // Creates both singletons up front, so that they are listening when the first event is sent.
    InputTest() {
        s_events = &_events;
        Pointer::Instance();
        Keyboard::Instance();
    }

    // With the pivot at the lower left, X and Y of the place are that corner, seen from the
    // parent's pivot. The object has nothing to touch; AddSurface adds a shape for that.
    SceneObject& Add(SceneObject& parent, const char* name, Rect place) {
        auto& object = parent.AddChild(name);
        object.Rect().SetPivot({0, 0});
        object.Rect().SetSizeDelta(place.Size());
        object.Rect().SetLocalPosition(Vector2{place.X, place.Y});
        return object;
    }
    SceneObject& AddSurface(SceneObject& parent, const char* name, Rect place) {
        auto& object = Add(parent, name, place);
        object.AddComponent<Shape>();
        return object;
    }

    void Send(PointerEvent::Action what, Vector2 position, int finger = 0) {
        InputEvents::Instance().Send(PointerEvent{what, finger, position});
    }
    void Down(Vector2 position, int finger = 0) { Send(PointerEvent::Action::Down, position, finger); }
    void Move(Vector2 position, int finger = 0) { Send(PointerEvent::Action::Move, position, finger); }
    void Up(Vector2 position, int finger = 0) { Send(PointerEvent::Action::Up, position, finger); }
    void Click(Vector2 position) {
        Down(position);
        Up(position);
    }
    void Press(Key key) { InputEvents::Instance().Send(KeyEvent{key}); }
    void Type(const char* text) { InputEvents::Instance().Send(TextEvent{text}); }
    // Hands over the events and empties the list, so the next check sees only what came after this
    // one.
    Events TakeEvents() { return std::exchange(_events, {}); }

    Events _events;
    FrameLoop& _loop = FrameLoop::Instance();
    SceneObject& _root = Scenes::Instance().CreateRoot("root");
};

TEST_F(InputTest, AnEventGoesToTheNearestElementThatHandlesItsKind) {
    auto& list = AddSurface(_root, "list", {0, 0, 400, 400});
    list.AddComponent<Dragged>();
    list.AddComponent<Pressed>();
    auto& row = AddSurface(list, "row", {0, 0, 400, 100});
    row.AddComponent<Clicked>();
    row.AddComponent<Pressed>();
    auto& icon = AddSurface(row, "icon", {0, 0, 50, 50});

    // The icon lies on top but handles nothing yet, so the row behind it gets press and click. The
    // list handles presses too and hears nothing, because the nearest handler ends the search.
    Click({10, 10});
    EXPECT_EQ(TakeEvents(), (Events{"row down", "row up", "row click"}));

    // Let go elsewhere, it is no click; a short way is no drag.
    Down({10, 95});
    // The row ends at 100, so 104 is outside it, and 9 units are too short for a drag. The release
    // still goes to the row, where the press began.
    Move({10, 104});
    Up({10, 104});
    EXPECT_EQ(TakeEvents(), (Events{"row down", "row up"}));

    // The list takes the drag, and the row loses its press and its click.
    Down({10, 10});
    Move({10, 30});
    Up({10, 30});
    EXPECT_EQ(TakeEvents(), (Events{"row down", "list drag begin", "row up", "list drag", "list drag end"}));

    // A tile that is both clicked and dragged hears everything in order.
    icon.AddComponent<Clicked>();
    icon.AddComponent<Dragged>();
    icon.AddComponent<Pressed>();
    Down({10, 10});
    Move({25, 10});
    Up({25, 10});
    // The icon takes the drag itself, so it keeps its press and even its click. Up and click come
    // before the end of the drag, which lets the click know that one is going on.
    EXPECT_EQ(TakeEvents(), (Events{"icon down", "icon drag begin", "icon drag", "icon up", "icon click in a drag",
                                    "icon drag end"}));
    // The icon is asked first and declines, then the list accepts. From there on the icon has lost
    // its press and gets no click, and the drag belongs to the list to the end.
    icon.Find<Dragged>()->IsWanted = false;
    Down({10, 10});
    Move({25, 10});
    Move({45, 10});
    Up({45, 10});
    EXPECT_EQ(TakeEvents(), (Events{"icon down", "icon drag begin", "list drag begin", "icon up", "list drag",
                                    "list drag", "list drag end"}));
    // Now both decline. The second move asks nobody again, and the touch ends as a plain click, as
    // if it had never become a drag.
    list.Find<Dragged>()->IsWanted = false;
    Down({10, 10});
    Move({25, 10});
    Move({45, 10});
    Up({45, 10});
    EXPECT_EQ(TakeEvents(), (Events{"icon down", "icon drag begin", "list drag begin", "icon up", "icon click"}));
}

TEST_F(InputTest, ElementsThatGoAwayDropOutAndLostFocusCancels) {
    auto& tile = AddSurface(_root, "tile", {0, 0, 100, 100});
    tile.AddComponent<Pressed>();
    tile.AddComponent<Clicked>();
    tile.AddComponent<Dragged>();
    auto& other = AddSurface(_root, "other", {200, 0, 100, 100});
    other.AddComponent<Pressed>();

    Down({10, 10});
    Down({210, 10}, 1);
    // The tile goes while finger 0 holds it. It hears no release and no click, and finger 1 keeps
    // its own press on the other tile.
    tile.SetActive(false);
    Up({10, 10});
    Up({210, 10}, 1);
    EXPECT_EQ(TakeEvents(), (Events{"tile down", "other down", "other up"}));

    tile.SetActive(true);
    Down({10, 10});
    Move({40, 10});
    TakeEvents();
    // Losing the focus ends both the press and the drag at once; the late release finds nothing
    // left to end.
    InputEvents::Instance().Send(FocusEvent{false});
    Up({40, 10});
    EXPECT_EQ(TakeEvents(), (Events{"tile cancel", "tile drag end"}));

    // The release went to another program.
    Down({10, 10});
    // The same finger comes down twice without a release between. The first press is cancelled
    // before the second one begins, so no element stays pressed.
    Down({210, 10});
    EXPECT_EQ(TakeEvents(), (Events{"tile down", "tile cancel", "other down"}));
}

TEST_F(InputTest, ASecondFingerDoesNotPullAtWhatIsDragged) {
    auto& list = AddSurface(_root, "list", {0, 0, 400, 400});
    list.AddComponent<Dragged>();
    auto& row = AddSurface(list, "row", {0, 0, 400, 100});
    row.AddComponent<Pressed>();
    row.AddComponent<Clicked>();

    Down({10, 200});
    Move({10, 250});
    // The second finger moves 50 units, enough for a drag, but the list already follows the first.
    // The row gets its press and release, yet no click, although the finger is still above it.
    Down({10, 10}, 1);
    Move({10, 60}, 1);
    Up({10, 60}, 1);
    Move({10, 300});
    Up({10, 300});
    EXPECT_EQ(TakeEvents(),
              (Events{"list drag begin", "list drag", "row down", "row up", "list drag", "list drag end"}));
}

TEST_F(InputTest, ASceneThatLeavesCatchesTouchesAndHearsNothing) {
    AddSurface(_root, "menu", {0, 0, 400, 400}).AddComponent<Clicked>();
    auto& scenes = Scenes::Instance();
    scenes.Define("Dialog",
                  [&](SceneObject& root) { AddSurface(root, "ok", {0, 0, 100, 100}).AddComponent<Clicked>(); });
    const auto dialog = scenes.Load("Dialog").Scene;
    _loop.RunFrame(0.1);
    // The higher sorting order puts the dialog in front of the menu, so the first click reaches
    // "ok" and not what is behind it.
    dialog.Roots().front()->AddComponent<Canvas>().SetSortingOrder(1);
    Click({10, 10});
    EXPECT_EQ(TakeEvents(), Events{"ok click"});
    dialog.Roots().front()->Children().front()->AddComponent<Dragged>();
    Down({10, 10});
    Move({50, 50});
    EXPECT_EQ(TakeEvents(), (Events{"ok drag begin", "ok drag"}));
    // From here the dialog is silent: no end of the drag, no click. It still covers what is behind
    // it, so only the click at 210, beside "ok", gets to the menu.
    scenes.BeginLeaving(dialog);
    Move({10, 10});
    Up({10, 10});
    Click({10, 10});
    Click({210, 10});
    EXPECT_EQ(TakeEvents(), Events{"menu click"});
}

TEST_F(InputTest, TypingEndsBeforeTheClickThatTookTheFocus) {
    _root.AddComponent<Pressed>();  // hears nothing of what buttons and fields are for
    auto& field = AddSurface(_root, "name", {0, 0, 400, 60}).AddComponent<InputField>();
    AddSurface(_root, "save", {0, 100, 100, 60}).AddComponent<Button>().OnClick.Subscribe(Bind([&] {
        _events.push_back("save " + field.Text());
    }));
    field.SetCharacterLimit(9);  // the astronaut has four
    field.OnEndEditing.Subscribe(Bind([&](const std::string& text) { _events.push_back("end " + text); }));
    field.OnSubmit.Subscribe(Bind([&](const std::string& text) { _events.push_back("submit " + text); }));

    Click({10, 10});
    EXPECT_TRUE(field.IsEditing());
    // "Jörg " has five characters and the astronaut four, which makes nine, so "abc" no longer
    // fits. The first Backspace removes the whole astronaut and the second the space.
    Type("Jörg 👩🏽‍🚀abc");
    EXPECT_EQ(field.Text(), "Jörg 👩🏽‍🚀");
    Press(Key::Backspace);
    Press(Key::Backspace);
    // The click on the button first ends the editing, so the handler of the button already finds
    // the final text.
    Click({10, 110});
    EXPECT_EQ(TakeEvents(), (Events{"end Jörg", "save Jörg"}));

    Click({10, 10});
    Press(Key::SelectAll);
    Press(Key::Cut);
    EXPECT_EQ(field.Text(), "");
    Press(Key::Paste);
    // After "Jörgab" three characters are free. The astronaut needs four and is left out whole,
    // while the pasted name is cut to "Jör".
    Type("ab👩🏽‍🚀");
    Press(Key::Paste);
    EXPECT_EQ(field.Text(), "JörgabJör");
    Press(Key::Enter);
    // Enter submits before it ends the editing.
    EXPECT_EQ(TakeEvents(), (Events{"submit JörgabJör", "end JörgabJör"}));
}

TEST_F(InputTest, TypingEndsWhenTheFieldIsSwitchedOffOrDestroyed) {
    auto& object = AddSurface(_root, "name", {0, 0, 400, 60});
    auto& field = object.AddComponent<InputField>();
    field.OnEndEditing.Subscribe(Bind([&](const std::string& text) { _events.push_back("end " + text); }));
    int backKeys = 0;
    Keyboard::Instance().OnKeyDown.Subscribe(Bind([&](Key) { ++backKeys; }));

    Click({10, 10});
    // The field has a single line, so the line break becomes a space.
    Type("a\nb");
    // Switching the field off ends the editing as if the player had left it. The "c" then reaches
    // no field, and Escape counts as a back key again.
    object.SetActive(false);
    Type("c");
    Press(Key::Escape);
    object.SetActive(true);
    Click({10, 10});
    object.Destroy();
    _loop.RunFrame(0.1);
    Press(Key::Escape);
    EXPECT_EQ(TakeEvents(), (Events{"end a b", "end a b"}));
    // One from the inactive field and one from the destroyed field: neither still swallows the
    // key.
    EXPECT_EQ(backKeys, 2);
}

TEST_F(InputTest, TheCaretStaysInSightAndGoesWhereTheFingerPoints) {
    Resources::Instance().Define(
        ResourceKind::Scene, "Typing",
        R"(<InputField size="300, 60" label="_text" caret="_caret" typesOn="true" unset="placeholder, selection">
        <also><Shape/></also>
        <Shape size="300, 60">
          <Label id="_text" anchor="stretch" align="left" wraps="false"/>
          <Shape id="_caret" anchor="left" size="4, 50"/>
        </Shape>
        </InputField>)");
    const auto scene = Scenes::Instance().Load("Typing").Scene;
    _loop.RunFrame(0.1);
    auto& field = *scene.Roots().front()->Find<InputField>();
    // The label is the first child of the inner shape and the caret the last, in the order of the
    // markup above.
    const auto& line = field.Object().Children().front()->Children();
    const auto caretX = [&] { return line.back()->Rect().LocalPosition().X; };

    field.SetText(std::string(100, 'n'));
    field.BeginEditing();
    // The field is 300 wide with its middle at 0, so it ends at 150; the caret is 4 wide and stops
    // at 146. A hundred letters are far wider, so the text has to slide to the left under it.
    EXPECT_NEAR(caretX(), 146, 1);
    const UIRect& text = line.front()->Rect();
    // The label may hold only a part of the text, but that part has to reach the caret.
    EXPECT_GE(text.LocalPosition().X + text.LocalRect().Right(), 146) << "what is far out of sight isn't drawn";
    Press(Key::Backspace);
    EXPECT_NEAR(caretX(), 146, 1) << "what is deleted can't be seen";
    Click({20, 10});
    // The caret goes between two letters and not exactly under the finger, hence the wide
    // tolerance.
    EXPECT_NEAR(caretX(), 20, 15);
    Press(Key::Home);
    EXPECT_NEAR(caretX(), -150, 1);

    Press(Key::Enter);
    // With typesOn the field keeps the focus after Enter; without it Enter ends the editing.
    EXPECT_TRUE(field.IsEditing()) << "the next message follows";
}

TEST_F(InputTest, EscapeIsTheBackKeyOnlyWhenNobodyTypes) {
    auto& field = AddSurface(_root, "name", {0, 0, 400, 60}).AddComponent<InputField>();
    int backKeys = 0;
    Keyboard::Instance().OnKeyDown.Subscribe(Bind([&](Key key) { backKeys += key == Key::Escape; }));
    field.BeginEditing();
    // The field uses up the first Escape to stop typing, and listeners of OnKeyDown don't hear it.
    // Only the second one arrives as the back key.
    Press(Key::Escape);
    EXPECT_FALSE(field.IsEditing());
    EXPECT_EQ(backKeys, 0);
    Press(Key::Escape);
    EXPECT_EQ(backKeys, 1);
}

class ScrollTest : public InputTest {
protected:
    // Content of 1500 in a view of 500, fixed at its upper edge. Its y is therefore the distance
    // scrolled, from 0 at the top to 1000 at the bottom. The content has to exist before the area
    // is added, because the area receives it while it is set up. The first frame's report is
    // thrown away, so tests hear only their own changes.
    ScrollTest() {
        auto& view = AddSurface(_root, "list", {0, 0, 400, 500});
        _content = &Add(view, "content", {});
        _content->Rect().SetAnchors({0, 1}, {0, 1});
        _content->Rect().SetPivot({0, 1});
        _content->Rect().SetAnchoredPosition({});
        _content->Rect().SetSizeDelta({400, 1500});
        _area = &view.AddComponent<ScrollArea>([&](ScrollArea& area) { area.SetContent(_content); });
        _area->OnValueChanged.Subscribe(Bind([&](Vector2 position) { _told.push_back(position.Y); }));
        _loop.RunFrame(1.0 / 60);
        _told.clear();
    }
    float ContentY() const { return _content->Rect().AnchoredPosition().Y; }

    SceneObject* _content;
    ScrollArea* _area;
    std::vector<float> _told;
};

TEST_F(ScrollTest, ThePositionRunsFromBottomToTopAndIsToldOnceAFrame) {
    EXPECT_EQ(_area->VerticalNormalizedPosition(), 1);
    _area->SetVerticalNormalizedPosition(0.5f);
    EXPECT_FLOAT_EQ(ContentY(), 500);
    // Not a number is passed over and must not spoil the position for the call that follows.
    _area->SetVerticalNormalizedPosition(NAN);
    _area->SetVerticalNormalizedPosition(0);
    EXPECT_FLOAT_EQ(ContentY(), 1000);
    _loop.RunFrame(1.0 / 60);
    // Three calls in one frame lead to one report, with the last value.
    EXPECT_EQ(_told, std::vector<float>{0});

    // The content shrinks under the view: it comes back from beyond its end, and the listener hears of it.
    _told.clear();
    // With 1000 of content only 500 can be scrolled, so the position of 1000 lies beyond the end
    // and has to come back to 500.
    _content->Rect().SetSizeDelta({400, 1000});
    _loop.RunFor(1);
    EXPECT_FALSE(_told.empty());
    EXPECT_NEAR(ContentY(), 500, 0.6f);
}

TEST_F(ScrollTest, GlidesOnAsFastAsTheFingerWentAtEveryFrameRate) {
    for (const double frame : {1.0 / 120, 1.0 / 60, 1.0 / 30}) {
        // Each round starts at the top again; the glide of 300 must not run into the lower end at
        // 1000.
        _area->SetVerticalNormalizedPosition(1);
        Down({100, 50});
        for (double time = 0; time < 0.3; time += frame) {
            // 600 units a second for 0.3 seconds ends at 230. Finger and frame step together, so
            // the measured speed must not depend on the length of a frame.
            Move({100, 50 + 600 * float(time)});
            _loop.RunFrame(frame);
        }
        const float before = ContentY();
        Up({100, 230});
        _loop.RunFrame(frame);
        EXPECT_NEAR((ContentY() - before) / frame, 600, 30);
        for (double time = 0; time < 3; time += frame) _loop.RunFrame(frame);
        // Half of 600 units a second, as for a speed that fades to 1/e in half a second. The
        // distance has to agree at 30, 60 and 120 frames a second.
        EXPECT_NEAR(ContentY() - before, 300, 15);
    }
}

TEST_F(ScrollTest, FollowsTheFingerGlidesOnAndResistsAtItsEnds) {
    Down({100, 100});
    // Ten units begin the drag and are not scrolled. The content follows from there: 310 - 110 =
    // 200.
    Move({100, 110});
    for (int i = 1; i <= 10; ++i) {
        Move({100, 110 + 20.0f * float(i)});
        _loop.RunFrame(1.0 / 60);
    }
    EXPECT_NEAR(ContentY(), 200, 0.01f);
    Up({100, 310});
    _loop.RunFor(0.5);
    EXPECT_GT(ContentY(), 350);
    const float gliding = ContentY();
    // Sets the position the content already has, 1 - y / 1000. It moves nothing but ends the
    // glide, so half a second later the content is still there.
    _area->SetVerticalNormalizedPosition(1 - gliding / 1000);
    _loop.RunFor(0.5);
    EXPECT_NEAR(ContentY(), gliding, 0.1f);

    _area->SetVerticalNormalizedPosition(1);
    Down({100, 400});
    Move({100, 390});
    // Pulls 300 further down than the top allows. The content follows by only a part of that and
    // springs back after the release.
    Move({100, 90});
    EXPECT_LT(ContentY(), -50);
    EXPECT_GT(ContentY(), -200);
    Up({100, 90});
    _loop.RunFor(0.1);
    const float comingBack = ContentY();
    EXPECT_LT(comingBack, -20);
    // Caught on its way back, the content must go on from where it is. Resistance applied anew to
    // the displaced position would make it jump.
    Down({100, 200});
    Move({100, 211});
    EXPECT_NEAR(ContentY(), comingBack, 0.1f) << "it jumps when it is caught beyond its end";
    Up({100, 211});
    _loop.RunFor(1);
    EXPECT_NEAR(ContentY(), 0, 0.01f);
}

TEST_F(ScrollTest, AFingerThatStopsTheContentClicksNothing) {
    // The pivot of the content is at its top, so a place that starts at -1500 and is 1500 high
    // covers it completely.
    Add(*_content, "row", {0, -1500, 400, 1500}).AddComponent<Clicked>();
    _content->Children().front()->AddComponent<Shape>();
    const auto flick = [&] {
        Down({100, 100});
        Move({100, 120});
        _loop.RunFrame(1.0 / 60);
        Move({100, 150});
        _loop.RunFrame(1.0 / 60);
        Up({100, 150});
        _loop.RunFrame(1.0 / 60);
    };
    flick();
    // The first tap lands on gliding content and only stops it. Once the content is at rest, the
    // same tap clicks the row.
    Click({100, 100});
    EXPECT_EQ(TakeEvents(), Events{});
    Click({100, 100});
    EXPECT_EQ(TakeEvents(), Events{"row click"});
}

class NestedScrollTest : public InputTest {
protected:
    // A strip that runs sideways in a page that runs upwards, with a button on it.
    NestedScrollTest() {
        Resources::Instance().Define(ResourceKind::Scene, "Nested", R"(
            <ScrollArea anchor="center" size="400, 500" content="page">
                <CanvasGroup id="page" anchor="stretch-top" size="0, 1500">
                    <ScrollArea anchor="stretch-top" size="0, 200" horizontal="true" vertical="false" content="strip">
                        <also><Shape/></also>
                        <Shape id="strip" anchor="stretch-left" size="1000, 0"/>
                    </ScrollArea>
                </CanvasGroup>
            </ScrollArea>)");
        // The page fills the view from 250 to -250 and the strip its upper 200, from 250 to 50. A
        // touch at (0, 150) therefore meets the strip, one at (0, -150) only the page.
        const auto scene = Scenes::Instance().Load("Nested").Scene;
        _loop.RunFrame(0.1);
        _page = scene.Roots().front()->Find<ScrollArea>();
        _strip = _page->Content()->FindInChildren<ScrollArea>();
        _strip->Content()->AddComponent<Clicked>();
    }
    // How far the page and the strip have moved.
    Vector2 Moved() const {
        return {_strip->Content()->Rect().AnchoredPosition().X, _page->Content()->Rect().AnchoredPosition().Y};
    }
    // The first half of the way begins the drag and only the second half moves anything, so a
    // swipe of 100 gives 50. The result is taken before the finger lifts, and both areas are
    // stopped so that no glide runs into the next swipe.
    Vector2 Swipe(Vector2 way, Vector2 start = {0, 150}) {
        const Vector2 before = Moved();
        Down(start);
        for (float share : {0.5f, 1.0f}) Move(start + way * share);
        const Vector2 moved = Moved() - before;
        Up(start + way);
        _page->StopMovement();
        _strip->StopMovement();
        return moved;
    }
    Vector2 Turn(float notches) {
        const Vector2 before = Moved();
        InputEvents::Instance().Send(WheelEvent{{0, 150}, {0, notches}});
        return Moved() - before;
    }

    Handle<ScrollArea> _page;
    Handle<ScrollArea> _strip;
};

TEST_F(NestedScrollTest, ASwipeMovesWhatRunsInItsDirection) {
    // The longer direction decides for the whole swipe: the 30 upwards move the page not at all.
    EXPECT_EQ(Swipe({-100, 30}), Vector2(-50, 0));
    EXPECT_EQ(Swipe({20, 100}), Vector2(0, 50));
    EXPECT_EQ(Swipe({-20, -50}), Vector2(0, -25));
    EXPECT_EQ(TakeEvents(), Events{}) << "a swipe is no click";
    // The page has no surface of its own here, and the drag still finds the scroll area around it.
    EXPECT_EQ(Swipe({0, 50}, {0, -150}), Vector2(0, 25)) << "where there is nothing on the page";
}

TEST_F(NestedScrollTest, TheWheelTurnsThePageAndAStripOnlyWhereItIsAlone) {
    // One notch is 120 units, and the wheel stands above the strip each time. The strip uses it
    // only when the area around it is disabled, and then turns the upright notch into a sideways
    // move.
    EXPECT_EQ(Turn(-1), Vector2(0, 120));
    EXPECT_EQ(Turn(1), Vector2(0, -120));
    EXPECT_EQ(Turn(1), Vector2()) << "at the end of the page the strip stays";
    _page->SetEnabled(false);
    EXPECT_EQ(Turn(-1), Vector2(-120, 0));
}

TEST_F(NestedScrollTest, AnAreaAtItsEndLeavesTheFingerToTheOneAroundIt) {
    // The inner area now runs the same way as the page, so direction no longer decides who gets
    // the finger.
    _strip->SetDirections(false, true);
    _strip->Content()->Rect().SetSizeDelta({0, 300});
    // Both areas are at their top, and a downward swipe finds nobody who can move.
    EXPECT_EQ(Swipe({0, -50}), Vector2());
    // Y tells of the page alone, so 0 means that the inner area took the swipe.
    EXPECT_EQ(Swipe({0, 100}).Y, 0) << "the inner one can move";
    // Position 0 is the bottom. The inner area can go no further up, and the same swipe now moves
    // the page by its second half, 50.
    _strip->SetVerticalNormalizedPosition(0);
    EXPECT_EQ(Swipe({0, 100}).Y, 50);
}

}  // namespace
}  // namespace Engine
