#include "platform/canvas/Layer.h"

#include "platform/canvas/Canvas.h"
#include "platform/canvas/Shape.h"
#include "platform/input/ScrollArea.h"
#include "tests/platform/canvas/DrawingTest.h"

namespace Engine {
namespace {

using LayerTest = DrawingTest;

TEST_F(LayerTest, WhatLiesBelowInAGroupDoesNotShineThroughWhenItFades) {
    auto& page = Make(R"(<CanvasGroup opacity="0.5">
        <Shape color="#FF0000" size="200, 200"/>
        <CanvasGroup opacity="0.5" at="100, 0"> <Shape color="#00FF00" size="100, 100"/> <Shape size="40, 40"/> </CanvasGroup>
    </CanvasGroup>)");
    EXPECT_EQ(At(-80, 0), "800000");
    EXPECT_EQ(At(80, 40), "404000");
    EXPECT_EQ(At(120, 40), "004000");
    EXPECT_EQ(At(85, 0), "804040");
    page.Find<CanvasGroup>()->SetOpacity(1);
    EXPECT_EQ(At(80, 40), "7F8000");
    page.Find<CanvasGroup>()->SetEnabled(false);
    page.Children()[1]->Find<CanvasGroup>()->SetEnabled(false);
    EXPECT_EQ(At(80, 40), "00FF00");
}

TEST_F(LayerTest, MasksCutRoundCornersAndFadeOutTowardsTheirEnds) {
    auto& page = Make(R"(<Mask size="400, 400" corners="100, 0, 0, 0"> <Shape size="800, 800"/> </Mask>)");
    EXPECT_EQ(At(-190, 190), "000000");
    EXPECT_EQ(At(-150, 150), "FFFFFF");
    EXPECT_EQ(At(194, 194), "FFFFFF");
    EXPECT_EQ(At(206, 0), "000000");
    auto& mask = *page.Find<Mask>();
    mask.SetFade({0, 200, 0, 0});
    EXPECT_NEAR(std::stoi(At(0, 100), nullptr, 16) & 255, 128, 4);
    EXPECT_EQ(At(0, -100), "FFFFFF");
    EXPECT_EQ(At(-190, 190), "000000");
    mask.SetHidden({0, 100, 0, 0});
    EXPECT_EQ(At(0, 98), "FFFFFF");
    page.Rect().SetLocalRotation({0, 0, 45});
    EXPECT_EQ(At(190, 190), "000000") << "a turned mask cuts along its own sides";
}

TEST_F(LayerTest, AListFadesOnlyWhereItGoesOn) {
    auto& page =
        Make(R"(<ScrollArea size="400, 400" content="_rows" unset="viewport"> <also><Mask fade="0, 100"/></also>
        <Shape id="_rows" anchor="stretch-top" size="0, 1000"/>
    </ScrollArea>)");
    FrameLoop::Instance().RunFrame(0.1);
    EXPECT_EQ(At(0, 190), "FFFFFF");
    EXPECT_LT(At(0, -190), "303030");
    page.Find<ScrollArea>()->SetVerticalNormalizedPosition(0);
    FrameLoop::Instance().RunFrame(0.1);
    EXPECT_LT(At(0, 190), "303030");
    EXPECT_EQ(At(0, -190), "FFFFFF");
}

TEST_F(LayerTest, WhatIsDraggedOutOfAMaskIsWhole) {
    auto& page = Make(R"(<Mask size="200, 200">
        <Shape at="100, 0" size="100, 100"> <also><Canvas hasOwnOrder="true" sortingOrder="1"/></also> </Shape>
        <Shape color="#FF0000" size="400, 200"/>
    </Mask>)");
    auto& tile = *page.Children()[0];
    EXPECT_EQ(At(120, 0), "000000");
    tile.Find<Canvas>()->SetIgnoresMasks(true);
    EXPECT_EQ(At(120, 0), "FFFFFF");
    EXPECT_EQ(At(80, 0), "FFFFFF");
    EXPECT_EQ(_display.Touched({120, 0}), tile.Find<Shape>());
}

}  // namespace
}  // namespace Engine
