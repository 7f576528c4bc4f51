#include "base/Random.h"
#include "platform/canvas/Shape.h"
#include "tests/ui/WidgetTest.h"
#include "ui/DraggableView.h"

namespace Tavrinomek::Common {
namespace {

// A place with a tile in it, which is 10 world units (200 canvas pixels) away from a second, empty one.
class DraggingTest : public WidgetTest {
protected:
    DraggingTest() {
        Open(R"(<Shape size="100, 100" color="#00000000">
                    <also><DraggableView draggableContent="_holder" contentHolder="_holder" dragThreshold="2"
                        performClickOnDragThresholdFailure="true"/></also>
                    <CanvasGroup id="_holder"><Shape name="tile"/></CanvasGroup>
                </Shape>
                <CanvasGroup at="200, 0"><also><ContentHolderView contentHolder="_other"/></also>
                    <CanvasGroup id="_other"/></CanvasGroup>)");
        _view = Find<DraggableView>();
        _view->FindContent<Shape>();
        _view->SetInteractable(true);
        _view->OnClickListener = [this] { _events += "click "; };
        _view->OnDragEndListener = [this](DraggableView&, Vector3, Vector3, bool success) {
            _events += success ? "dropped " : "returned ";
        };
    }

    Vector2 TilePosition() { return _view->GetContent<Shape>()->Rect().WorldPosition().Flat(); }
    std::string Events() { return std::exchange(_events, {}); }

    Handle<DraggableView> _view;
    std::string _events;
};

TEST_F(DraggingTest, TellsDropsClicksAndWhatEndsThem) {
    Tap({});
    EXPECT_EQ(Events(), "click ");

    Down({});
    Move({15, 0});
    EXPECT_EQ(TilePosition(), (Vector2{0.75f, 0})) << "the finger holds the content where it went down";
    Move({95, 0});
    EXPECT_EQ(TilePosition(), (Vector2{4.75f, 0}));
    Up({95, 0});
    EXPECT_EQ(Events(), "dropped ");
    _loop.RunFor(1);
    EXPECT_EQ(TilePosition(), Vector2());

    Down({});
    Move({15, 0});
    Up({15, 0});
    EXPECT_EQ(Events(), "returned click ") << "a drag as short as this was meant as a tap";

    Down({});
    Move({95, 0});
    _view->Object().SetActive(false);
    EXPECT_EQ(Events(), "returned ");
    _view->Object().SetActive(true);
    Up({95, 0});
    Tap({});
    EXPECT_EQ(Events(), "click ");
}

TEST_F(DraggingTest, HandsContentOverWithoutMovingIt) {
    auto& other = *_page->Children().back()->Find<ContentHolderView>();
    const Handle tile = _view->GetContent<Shape>();
    _view->PassContent(other);
    EXPECT_TRUE(_view->IsEmpty());
    EXPECT_EQ(other.GetContent<Shape>(), tile.Get());
    EXPECT_EQ(tile->Rect().WorldPosition().Flat(), Vector2());
    other.ResetContent(ResettingMode::BySpeed, 200);
    _loop.RunFor(0.5);
    EXPECT_NEAR(tile->Rect().WorldPosition().X, 5, 0.6) << "half way, with 200 canvas pixels a second";
    _loop.RunFor(0.6);
    EXPECT_EQ(tile->Rect().WorldPosition().Flat(), (Vector2{10, 0}));

    _view->PassContent(other);  // nothing to pass
    EXPECT_EQ(other.GetContent<Shape>(), tile.Get());

    other.Object().Rect().SetLocalScale({0, 0, 1});
    other.PassContent(*_view);
    _view->ResetContent();
    _loop.RunFor(1);
    EXPECT_EQ(tile->Rect().WorldScale().X, 1) << "it has come from a place that was squeezed flat";
}

TEST_F(DraggingTest, SurvivesWhateverFingersAndScreensDo) {
    auto& other = *_page->Children().back()->Find<ContentHolderView>();
    auto& random = Random::Instance();
    random.Seed(7);
    const auto position = [&] { return Vector2{random.Range(-60.0f, 260.0f), random.Range(-60.0f, 60.0f)}; };
    for (int i = 0; i < 20000; ++i) {
        switch (random.Range(0, 9)) {
            case 0: Down(position()); break;
            case 1: Up(position()); break;
            case 2: _view->Object().SetActive(!_view->Object().IsActive()); break;
            case 3: _view->PassContent(other); break;
            case 4: other.PassContent(*_view); break;
            case 5: other.ResetContent(); break;
            case 6: _view->SetPosition(position() / 20, random.Range(0, 2) == 0); break;
            default: Move(position()); break;
        }
        _loop.RunFrame(Frame);
    }
    _view->Object().SetActive(true);
    Up({});
    _view->ResetContent(ResettingMode::ByTime, 0.1f);
    other.ResetContent(ResettingMode::ByTime, 0.1f);
    _loop.RunFor(1);
    const auto& place = _view->IsEmpty() ? other : static_cast<ContentHolderView&>(*_view);
    ASSERT_TRUE(place.GetContent<Shape>());
    EXPECT_EQ(place.GetContent<Shape>()->Rect().WorldPosition().Flat(), place.Rect().WorldPosition().Flat());
}

}  // namespace
}  // namespace Tavrinomek::Common
