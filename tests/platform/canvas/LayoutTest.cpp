#include <gtest/gtest.h>

#include "base/FrameLoop.h"
#include "platform/canvas/Label.h"
#include "platform/canvas/LayoutGroups.h"
#include "platform/scene/Resources.h"
#include "platform/scene/SceneFile.h"
#include "platform/scene/Scenes.h"

namespace Engine {
namespace {

class LayoutTest : public testing::Test {
protected:
    SceneObject& Make(const std::string& file) {
        Resources::Instance().Define(ResourceKind::Widget, "Page", file);
        auto& page = SceneFile::CreateWidget("Page", Scenes::Instance().CreateRoot("root"));
        Layout::Instance().Finish();
        return page;
    }

    // The rectangles of the children in whole pixels, seen from the upper left corner: "x y width height".
    static std::vector<std::string> Places(const SceneObject& parent) {
        std::vector<std::string> places;
        const Rect inside = parent.Rect().LocalRect();
        for (const auto& child : parent.Children()) {
            const Vector2 size = child->Rect().Size();
            const Vector2 pivot = child->Rect().Pivot();
            const Vector3 at = child->Rect().LocalPosition();
            places.push_back(fmt::format("{:.0f} {:.0f} {:.0f} {:.0f}", at.X - pivot.X * size.X - inside.X,
                                         inside.Top() - at.Y - (1 - pivot.Y) * size.Y, size.X, size.Y));
        }
        return places;
    }
    using Expected = std::vector<std::string>;
};

TEST_F(LayoutTest, AColumnKeepsSizesOrFillsTheRoom) {
    auto& column = Make(R"(<VerticalLayout size="400, 500" padding="10, 20" spacing="5" align="top">
        <Shape size="100, 50"/>
        <Shape active="false" size="100, 50"/>
        <Shape size="200, 60" pivot="0, 1" anchor="0, 0"/>
        <Shape size="30, 30" at="7, 7"><also><LayoutElement ignoresLayout="true"/></also></Shape>
    </VerticalLayout>)");
    EXPECT_EQ(Places(column), (Expected{"150 20 100 50", "150 225 100 50", "100 75 200 60", "192 228 30 30"}));

    column.Find<VerticalLayout>()->SetFills(true, true);
    column.Children()[0]->AddComponent<LayoutElement>([](auto& element) { element.SetPreferredSize({-1, 80}); });
    column.Children()[1]->SetActive(true);
    FrameLoop::Instance().RunFrame(0.1);
    EXPECT_EQ(Places(column), (Expected{"10 20 380 80", "10 105 380 185", "10 295 380 185", "192 228 30 30"}));

    // One that needs more than its share leaves less to the others.
    column.Children()[2]->AddComponent<LayoutElement>([](auto& element) { element.SetMinSize({-1, 300}); });
    FrameLoop::Instance().RunFrame(0.1);
    EXPECT_EQ(Places(column), (Expected{"10 20 380 80", "10 105 380 70", "10 180 380 300", "192 228 30 30"}));
}

TEST_F(LayoutTest, PanelsGrowWithTheirContentAndPushTheNextOne) {
    auto& page = Make(R"(<VerticalLayout size="400, 900">
        <VerticalLayout size="400, 1" padding="10" spacing="10">
            <also><SizeFitter height="PreferredSize"/></also>
            <Shape size="50, 100"/>
            <Shape size="50, 200"/>
        </VerticalLayout>
        <GridLayout size="350, 1" cellSize="100, 40" spacing="10, 10" align="top">
            <also><SizeFitter height="MinSize"/></also>
            <Shape/> <Shape/> <Shape/> <Shape/>
        </GridLayout>
    </VerticalLayout>)");
    EXPECT_EQ(Places(page), (Expected{"0 0 400 330", "0 330 350 90"}));
    EXPECT_EQ(Places(*page.Children()[1]), (Expected{"15 0 100 40", "125 0 100 40", "235 0 100 40", "15 50 100 40"}));

    page.Children()[0]->Children()[0]->Rect().SetSize({50, 300});
    Layout::Instance().Finish();
    EXPECT_EQ(Places(page), (Expected{"0 0 400 530", "0 530 350 90"}));
}

TEST_F(LayoutTest, TheRowsOfAGridShareTheHeightThatItFills) {
    auto& grid = Make(R"(<GridLayout size="210, 190" cellSize="100, 40" spacing="10, 10" fillsHeight="true">
        <Shape/> <Shape/> <Shape/>
    </GridLayout>)");
    EXPECT_EQ(Places(grid), (Expected{"0 0 100 90", "110 0 100 90", "0 100 100 90"}));
}

TEST_F(LayoutTest, WhatScrollsLiesInTheMiddleOfALargerWindow) {
    auto& window = Make(R"(<Shape size="100, 500">
        <VerticalLayout anchor="stretch" pivot="0.5, 1" align="center">
            <also><SizeFitter height="PreferredSize" fillsParent="true"/></also>
            <Shape size="100, 300"/>
        </VerticalLayout>
    </Shape>)");
    auto& content = *window.Children().front();
    for (const auto& [height, place] : {std::pair(500, "0 100 100 300"), {200, "0 0 100 300"}, {400, "0 50 100 300"}}) {
        window.Rect().SetSize({100, float(height)});
        Layout::Instance().Finish();
        EXPECT_EQ(Places(content), Expected{place});
        EXPECT_EQ(content.Rect().Size().Y, std::max(height, 300));
    }
}

TEST_F(LayoutTest, LongContentLeavesSomeOfTheSceneFree) {
    auto& page = Make(R"(<VerticalLayout anchor="stretch">
        <VerticalLayout size="100, 1">
            <also><SizeFitter height="PreferredSize" leavesFree="0, 300"/></also>
            <Shape size="100, 1800"/>
        </VerticalLayout>
    </VerticalLayout>)");
    for (const auto& [scene, place] :
         {std::pair(1920, "0 0 100 1620"), {2400, "0 0 100 1800"}, {2000, "0 0 100 1700"}}) {
        Scenes::Instance().SetSceneSize({1080, float(scene)});
        Layout::Instance().Finish();
        EXPECT_EQ(Places(page), Expected{place});
    }
}

TEST_F(LayoutTest, WhatWasScrolledStaysThereInALargerWindow) {
    auto& window = Make(R"(<VerticalLayout size="100, 300">
        <Shape anchor="stretch-top" size="0, 900"><also><ScrolledContent/></also></Shape>
    </VerticalLayout>)");
    window.Children().front()->Rect().SetAnchoredPosition({0, 200});
    window.Rect().SetSize({100, 400});
    Layout::Instance().Finish();
    EXPECT_EQ(Places(window), Expected{"0 -200 100 900"});
}

TEST_F(LayoutTest, ABubbleGrowsWithItsTextAndThenWraps) {
    auto& bubble = Make(R"(<VerticalLayout padding="20, 10">
        <also><SizeFitter width="PreferredSize" height="PreferredSize"/></also>
        <Label fontSize="40" maxWidth="500"><also><SizeFitter width="PreferredSize" height="PreferredSize"/></also></Label>
    </VerticalLayout>)");
    auto& label = *bubble.FindInChildren<Label>();
    const auto sizeFor = [&](const std::string& text) {
        label.SetText(text);
        Layout::Instance().Finish();
        return bubble.Rect().Size();
    };
    EXPECT_LT(sizeFor("Hi").X, 100);
    EXPECT_EQ(sizeFor("Hi").Y, 68);
    const Vector2 large = sizeFor("Well played! One more game before we both have to go?");
    EXPECT_GT(large.X, 400);
    EXPECT_LT(large.X, 540) << "as wide as its longest line";
    EXPECT_EQ(large.Y, 20 + 3 * 48);
}

TEST_F(LayoutTest, RowsWrapLikeAText) {
    auto& page = Make(R"(<FlowLayout size="400, 1" padding="10" spacing="20, 5" align="top">
        <also><SizeFitter height="PreferredSize"/></also>
        <Shape size="200, 50"/> <Shape size="160, 30"/> <Shape size="500, 40"/> <Shape size="100, 40"/>
    </FlowLayout>)");
    EXPECT_EQ(page.Rect().Size().Y, 160);
    EXPECT_EQ(Places(page), (Expected{"10 10 200 50", "230 10 160 30", "-50 65 500 40", "150 110 100 40"}));
}

}  // namespace
}  // namespace Engine
