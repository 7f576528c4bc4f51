/*
 * Two-coloured drawings and a single particle are put on a small screen, and the tests read back
 * the colour at chosen points. They check that a drawing is sharp at its final size, what is seen
 * while a new drawing is still being made, and whether particles follow their source. Points are
 * given in units from the middle of the screen, with y running upwards.
 */
#include "platform/canvas/Picture.h"

#include "platform/canvas/Drawings.h"
#include "platform/canvas/Image.h"
#include "platform/canvas/ParticleBurst.h"
#include "tests/base/Waiting.h"
#include "tests/platform/canvas/DrawingTest.h"

namespace Engine {
namespace {

// Each picture has a left and a right half of different colours, so one probe tells which picture
// is shown and where its middle lies.
struct PictureTest : DrawingTest {
    PictureTest() {
        const auto define = [](const std::string& name, const std::string& left, const std::string& right) {
            Resources::Instance().Define(ResourceKind::Picture, name,
                                         "<svg xmlns='http://www.w3.org/2000/svg' width=\"8\" height=\"4\">"
                                         "<path fill='" +
                                             left + "' d='M0 0h4v4H0z'/><path fill='" + right +
                                             "' d='M4 0h4v4H4z'/></svg>");
        };
        define("Warm", "#FF0000", "#FFFF00");
        define("Cold", "#0000FF", "#00FFFF");
    }
};

TEST_F(PictureTest, ADrawingIsAsSharpAsItIsLarge) {
    auto& page = Make(R"(<Image picture="Warm" size="400, 400"/>)");
    // Four units make one pixel, so -2 and 2 are the pixels on either side of the middle. Any blur
    // from enlarging the 8x4 drawing would mix red and yellow here.
    EXPECT_EQ(At(-2, 196), "FF0000");
    EXPECT_EQ(At(2, -196), "FFFF00");
    auto& image = *page.Find<Image>();
    image.SetFlat(true);
    image.SetColor(Color::FromHex(0x102030));
    EXPECT_EQ(At(-2, 0), "102030");
    EXPECT_EQ(At(2, 0), "102030");
}

TEST_F(PictureTest, WhileADrawingIsDrawnBesideTheGameTheLastOneStays) {
    auto& image = *Make(R"(<Image picture="Warm" size="400, 400"/>)").Find<Image>();
    EXPECT_EQ(At(-100, 0), "FF0000");
    Drawings::Instance().SetDrawsBeside(true);
    image.SetPicture(Picture::Named("Cold"));
    EXPECT_EQ(At(-100, 0), "FF0000");
    const auto screenshot = std::make_shared<MemoryPainter>(270, 480);
    {
        // While this guard lives, drawings are finished before they are shown; the second display
        // therefore has the blue of Cold, though the first still showed Warm.
        const Drawings::AtOnce withAllDrawings;
        Display display;
        display.SetPainter(screenshot);
        display.Draw();
        _display.Refresh();
    }
    // The same point as At(-100, 0): column 135 - 100 / 4 = 110 in row 240.
    EXPECT_EQ(screenshot->Pixels()[240 * 270 + 110], 0xFF0000FF);
    EXPECT_TRUE(RunUntil([&] { return At(-100, 0) == "0000FF"; }));
    image.SetPicture(Picture::Named("Warm"));
    EXPECT_EQ(At(-100, 0), "FF0000") << "it was kept";
    image.Rect().SetSize({600, 600});
    _display.Refresh();  // as for a window of another size
    EXPECT_EQ(At(-100, 0), "FF0000") << "the former size stands in";
}

TEST_F(PictureTest, ParticlesMayStayBehindTheirSource) {
    for (const bool staysBehind : {false, true}) {
        auto& burst = *Make(fmt::format("<ParticleBurst count='1' speed='0' gravity='0' size='200' staysBehind='{}'/>",
                                        staysBehind))
                           .Find<ParticleBurst>();
        burst.Play();
        // The source moves after the particle was born at 0. The particle reaches 100 units to
        // either side, so the probes 300 apart can't both hit it.
        burst.Rect().SetAnchoredPosition({300, 0});
        FrameLoop::Instance().RunFrame(0.1);
        EXPECT_EQ(At(0, 0), staysBehind ? "FFFFFF" : "000000");
        EXPECT_EQ(At(300, 0), staysBehind ? "000000" : "FFFFFF");
        burst.Stop();
    }
}

}  // namespace
}  // namespace Engine
