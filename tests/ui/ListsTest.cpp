#include "base/Random.h"
#include "platform/canvas/Label.h"
#include "tests/ui/WidgetTest.h"
#include "ui/lists/AlbumView.h"
#include "ui/lists/ItemsView.h"
#include "ui/lists/ListView.h"
#include "ui/lists/ViewPager.h"

namespace Tavrinomek::Common {

class NumberRow : public AbstractButton {
public:
    void SetModel(int number) { _label->SetText(std::to_string(number)); }

private:
    Handle<Label> _label;

    BOOST_DESCRIBE_CLASS(NumberRow, (AbstractButton), (), (), (_label))
};
ENGINE_COMPONENT(NumberRow)

namespace {

class ListsTest : public WidgetTest {
protected:
    ListsTest() {
        Resources::Instance().Define(ResourceKind::Widget, "NumberRow", R"(
            <NumberRow size="400, 80"><also><Shape/><Button/></also><Label id="_label"/></NumberRow>)");
    }

    static std::vector<int> Numbers(int count) {
        std::vector<int> numbers(count);
        for (int i = 0; i < count; ++i) numbers[i] = i;
        return numbers;
    }

    // The numbers that are shown, each with the place of its row in the window, from the top or from the left.
    std::map<int, float> Shown(const ScrollArea& list) const {
        std::map<int, float> shown;
        const auto& content = list.Content()->Rect();
        for (const auto& row : list.Content()->Children()) {
            if (!row->IsActive()) continue;
            const Vector2 place = row->Rect().AnchoredPosition() + content.AnchoredPosition();
            const int number = std::stoi(row->FindInChildren<Label>()->Text());
            EXPECT_TRUE(shown.emplace(number, list.IsHorizontal() ? place.X : -place.Y).second) << number << " twice";
        }
        return shown;
    }

    std::shared_ptr<ModelAdapter<NumberRow, int>> _adapter = std::make_shared<ModelAdapter<NumberRow, int>>();
};

TEST_F(ListsTest, KeepEveryRowInItsPlaceWhateverHappensToThem) {
    auto& random = Random::Instance();
    random.Seed(3);
    Open(R"(<ListView item="NumberRow" itemSize="0, 80" spacing="20" padding="0, 30, 0, 50" size="400, 730"/>)");
    auto& list = Find<ListView>();
    list.SetAdapter(_adapter);
    int count = 0;
    for (int i = 0; i < 20000; ++i) {
        switch (random.Range(0, 40)) {
            case 0: _adapter->SetData(Numbers(count = random.Range(0, 3) * random.Range(0, 60))); break;
            case 1: count > 0 ? list.ScrollTo(random.Range(0, count)) : void(); break;
            case 2: count > 0 ? list.SmoothScrollTo(random.Range(0, count)) : void(); break;
            case 3: list.Object().SetActive(!list.Object().IsActive()); break;
            case 4: Down({random.Range(-150.0f, 150.0f), random.Range(-300.0f, 300.0f)}); break;
            case 5: Up({random.Range(-150.0f, 150.0f), random.Range(-300.0f, 300.0f)}); break;
            case 6: list.Rect().SetSizeDelta({400, random.Range(300.0f, 1200.0f)}); break;
            default: Move({random.Range(-150.0f, 150.0f), random.Range(-800.0f, 800.0f)});
        }
        _loop.RunFrame(Frame);
        if (!list.Object().IsActive()) continue;
        const auto shown = Shown(list);
        const float start = -list.Content()->Rect().AnchoredPosition().Y + 30;
        for (int row = 0; row < count; ++row) {
            const float place = start + float(row) * 100;
            const bool isInWindow = place + 80 > 0 && place < list.Rect().Size().Y;
            const auto found = shown.find(row);
            ASSERT_TRUE(found != shown.end() || !isInWindow) << "row " << row << " is missing in step " << i;
            if (found != shown.end()) ASSERT_NEAR(found->second, place, 0.01) << "row " << row << " in step " << i;
        }
        ASSERT_TRUE(shown.empty() || shown.rbegin()->first < count) << "a row without an item in step " << i;
    }
    EXPECT_LE(list.Content()->Children().size(), 16) << "rows are reused";
}

TEST_F(ListsTest, TellWhichItemWasTapped) {
    Open(R"(<ListView item="NumberRow" itemSize="0, 80" size="400, 400"/>)");
    auto& list = Find<ListView>();
    int tapped = -1;
    _adapter->OnClickListener = [&](int number) { tapped = number; };
    _adapter->SetData(Numbers(100));
    list.SetAdapter(_adapter);
    _loop.RunFrame(Frame);
    Tap({0, 160});
    EXPECT_EQ(tapped, 0);

    list.ScrollTo(99);
    _loop.RunFrame(Frame);
    Tap({0, -160});
    EXPECT_EQ(tapped, 99);
    EXPECT_THROW(list.ScrollTo(100), std::out_of_range);

    const auto place = [&] { return list.Content()->Rect().AnchoredPosition().Y; };
    list.SmoothScrollTo(0);
    _loop.RunFor(0.2);
    Tap({0, 0});
    const float whereItWasStopped = place();
    _loop.RunFor(1);
    EXPECT_EQ(place(), whereItWasStopped);
    EXPECT_EQ(tapped, 99) << "the finger stops the list, and means none of its rows";
}

TEST_F(ListsTest, TurnOnePageOfAnAlbumWithOneSwipe) {
    struct {
        const char* Direction;
        Vector2 Swipe;  // to the next page
    } albums[] = {{R"(horizontal="true" vertical="false")", {-1, 0}}, {"", {0, 1}}};
    for (const auto& [direction, swipe] : albums) {
        SCOPED_TRACE(direction);
        Open(fmt::format(R"(<AlbumView item="NumberRow" size="600, 600" {}/>)", direction));
        auto& album = Find<AlbumView>();
        _adapter = std::make_shared<ModelAdapter<NumberRow, int>>();
        std::vector<int> pages;
        album.OnActivePageChangedListener = [&](const auto& change) { pages.push_back(change.ActivePageIndex); };
        _adapter->SetData(Numbers(4));
        album.SetAdapter(_adapter);
        const auto turn = [&](float distance) {
            Down({});
            Move(swipe * distance / 2);
            Move(swipe * distance);
            Up(swipe * distance);
            _loop.RunFor(0.5);
            return album.ActivePageIndex();
        };
        EXPECT_EQ(turn(100), 0) << "too short";
        EXPECT_EQ(turn(400), 1);
        EXPECT_EQ(turn(400), 2);
        EXPECT_EQ(Shown(album), (std::map<int, float>{{1, -600}, {2, 0}, {3, 600}}));
        EXPECT_EQ(turn(-400), 1);
        EXPECT_EQ(turn(-400), 0);
        EXPECT_EQ(turn(-400), 0) << "there is none before the first";
        EXPECT_EQ(pages, (std::vector{0, 1, 2, 1, 0}));

        InputEvents::Instance().Send(WheelEvent{{}, {0, -1}});
        _loop.RunFor(0.5);
        EXPECT_EQ(album.ActivePageIndex(), 1) << "the wheel turns whole pages, too";
    }
}

TEST_F(ListsTest, TurnThePagesOfASceneFile) {
    Open(R"(<ViewPager size="400, 400" horizontal="true" vertical="false" content="_pages">
                <Shape id="_pages"> <Shape name="a"/> <Shape name="b"/> <Shape name="c"/> <Shape name="d"/> </Shape>
            </ViewPager>)");
    auto& pager = Find<ViewPager>();
    const auto swipe = [&](float distance) {
        Down({});
        Move({-distance / 2, 0});
        Move({-distance, 0});
        Up({-distance, 0});
        _loop.RunFor(0.5);
        return pager.ActivePageIndex();
    };
    EXPECT_EQ(pager.PagesCount(), 4);
    EXPECT_EQ(swipe(200), 1);
    EXPECT_EQ(swipe(1200), 3);
    EXPECT_EQ(pager.Content()->Children()[3]->Rect().AnchoredPosition().X, 1200);
    EXPECT_EQ(swipe(-200), 2);
}

TEST_F(ListsTest, ReuseTheViewsOfAContainer) {
    Open(R"(<VerticalLayout><also><ItemsView item="NumberRow"/></also><NumberRow/></VerticalLayout>)");
    auto& items = Find<ItemsView>();
    items.SetAdapter(_adapter);
    const auto count = [&](int data) {
        _adapter->SetData(Numbers(data));
        const auto& views = items.Object().Children();
        return std::pair(views.size(), std::ranges::count_if(views, [](const auto& view) { return view->IsActive(); }));
    };
    EXPECT_EQ(count(5), std::pair(5ul, 5l));
    EXPECT_EQ(count(2), std::pair(5ul, 2l));
    EXPECT_EQ(count(4), std::pair(5ul, 4l));
}

}  // namespace
}  // namespace Tavrinomek::Common
