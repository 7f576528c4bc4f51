/*
 * Shapes are drawn from markup on a screen of 270x480 pixels that stands for 1080x1920 units, and
 * the tests compare single pixels. They cover the layers of a shape (face, side, outline, shadows,
 * gradient) and the geometry of its corners. At takes units from the middle with y upwards, while
 * the raw pixel arrays run in rows from the top.
 */
#include "platform/canvas/Shape.h"

#include "platform/canvas/Canvas.h"
#include "tests/platform/canvas/DrawingTest.h"

namespace Engine {
namespace {

using ShapeTest = DrawingTest;

TEST_F(ShapeTest, TheFaceOfASlabSinksIntoItsSide) {
    auto& shape =
        *Make(R"(<Shape size="200, 200" corners="20" color="#00FF00" edge="40" edgeColor="#00000080"/>)").Find<Shape>();
    // The slab reaches from 100 down to -100, and its face ends 40 above the bottom, at -60. Sunk
    // by 24, the face runs from 76 to -84, which leaves 90 empty and turns -70 from side to face.
    EXPECT_EQ(At(0, 90), "00FF00");
    EXPECT_EQ(At(0, -50), "00FF00");
    EXPECT_EQ(At(0, -70), "007F00");
    EXPECT_EQ(At(-90, -70), "007F00");
    shape.SetSunk(24);
    EXPECT_EQ(At(0, 90), "000000");
    EXPECT_EQ(At(0, -70), "00FF00");
    EXPECT_EQ(At(0, -90), "007F00");
}

// The corners of the face are smaller than those of the slab.
TEST_F(ShapeTest, TheSideOfARoundSlabIsEvenlyDark) {
    // The slab fills rows 192 to 287, and its side of 32 units is the last 8 of them. The corners
    // take 48 columns, so columns 70 to 199 lie in the straight part.
    Make(R"(<Shape size="1080, 384" corners="192" color="#00FF00" edge="32" edgeColor="#00000080"/>)");
    const auto pixels = PixelsNow();
    for (int row = 280; row < 288; ++row)
        for (int column = 70; column < 200; ++column)
            ASSERT_EQ(pixels[row * 270 + column], 0xFF007F00) << column << ", " << row;
}

TEST_F(ShapeTest, OutlineAndShadowStayWhenTheFillIsClear) {
    Make(R"(<Shape color="#FFFFFF" size="1080, 1920"/>)");
    auto& page = Make(R"(<CanvasGroup>
        <Shape size="200, 200" color="#00FF0000" outline="16" outlineColor="#FF0000"
               shadow="4" shadowOffset="0, -40" shadowColor="#0000FF"/>
    </CanvasGroup>)");
    const auto seen = [&] { return std::vector{At(0, 0), At(0, 92), At(0, -92), At(0, -120), At(0, 120)}; };
    EXPECT_EQ(seen(), (std::vector<std::string>{"FFFFFF", "FF0000", "FF0000", "0000FF", "FFFFFF"}));
    page.Find<CanvasGroup>()->SetOpacity(0.5f);
    // The group fades as one picture: where the red outline lies over the blue shadow, only red
    // mixes with the white page. Fading each layer by itself would let blue through.
    EXPECT_EQ(seen(), (std::vector<std::string>{"FFFFFF", "FF7F7F", "FF7F7F", "7F7FFF", "FFFFFF"}));
}

TEST_F(ShapeTest, AnInnerShadowFallsFromTheUpperEdge) {
    Make(R"(<Shape size="400, 400" color="#FFFFFF" innerShadow="100" innerShadowColor="#000000"/>)");
    // Comparing the texts works because greys of six upper-case hex digits sort like their
    // numbers. The upper edge is at 200, so 60 is 140 deep and beyond the shadow of 100.
    EXPECT_LT(At(0, 190), "404040");
    EXPECT_GT(At(0, 130), "808080");
    EXPECT_EQ(At(0, 60), "FFFFFF");
    EXPECT_EQ(At(0, -190), "FFFFFF");
}

TEST_F(ShapeTest, AColourMayChangeAtOnce) {
    for (const std::string place : {"0.19", "0.3", "0.5"}) {
        Make("<Shape size='400, 400' corners='36' gradient='#FF0000 0, #FF0000 " + place + ", #0000FF " + place +
             ", #0000FF 1'/>");
        PixelsNow();
        for (int column = 90; column < 180; ++column) {
            // Two stops at the same place make a hard step. A blended row between red and blue
            // would count as two changes.
            int changes = 0;
            for (int row = 200; row < 280; ++row)
                changes += _painter->Pixels()[row * 270 + column] != _painter->Pixels()[(row + 1) * 270 + column];
            ASSERT_EQ(changes, 1) << "column " << column << ", step at " << place;
        }
    }
}

// Its corners meet in the middle of a row of pixels.
TEST_F(ShapeTest, NoLineRunsThroughASoftDisc) {
    // Two units are half a pixel, which puts the centre at 239.5, inside row 239. A seam there
    // would make that row differ from its neighbour.
    Make(R"(<Shape at="0, 2" size="760, 760" corners="380" softness="380" color="#FFFFFF"/>)");
    const auto pixels = PixelsNow();
    const auto light = [&](int column, int row) { return int(pixels[row * 270 + column] & 0xFF); };
    for (int column = 0; column < 270; ++column) ASSERT_NEAR(light(column, 239), light(column, 238), 3) << column;
}

// A radius may be larger than the whole shape.
TEST_F(ShapeTest, ARoundShapeHidesNothingBesideIt) {
    // The lower shape ends at 30 and the red square begins at 40, but the radius of 100 reaches
    // past both. Counting that radius as covered area would leave the square unpainted, or leave
    // its traces behind once it is switched off.
    auto& page = Make(R"(<Shape size="1080, 1920" color="#204060">
        <Shape size="20, 20" at="0, 50" color="#FF0000"/> <Shape size="200, 60" corners="100"/>
    </Shape>)");
    EXPECT_EQ(At(0, 50), "FF0000");
    page.Children()[0]->SetActive(false);
    EXPECT_EQ(PixelsNow(), PixelsFromScratch());
}

TEST_F(ShapeTest, RoundCornersTakeTheRoomThatSquareOnesLeave) {
    // Radii shrink only if two on one side don't fit. Here 80 + 0 fills the height of 80, so the
    // upper corner keeps 80 and cuts off (-186, 26). Four corners of 80 are halved to 40, and the
    // same point is 37 from the corner's centre and inside.
    auto& page = Make(R"(<Shape size="400, 80" corners="80, 80, 0, 0"/>)");
    EXPECT_EQ(At(-186, 26), "000000");
    EXPECT_EQ(At(-186, -34), "FFFFFF");
    page.Find<Shape>()->SetCorners(Corners(80));
    EXPECT_EQ(At(-186, 26), "FFFFFF");
    EXPECT_EQ(At(-194, -34), "000000");
}

}  // namespace
}  // namespace Engine
