#include "tests/platform/canvas/DrawingTest.h"

#include <gmock/gmock.h>

#include "base/Log.h"
#include "base/Random.h"
#include "base/Task.h"
#include "platform/canvas/Canvas.h"
#include "platform/canvas/Image.h"
#include "platform/canvas/Label.h"
#include "platform/canvas/Shape.h"
#include "platform/device/Device.h"
#include "platform/input/ScrollArea.h"

namespace Engine {
namespace {

// Has always something under way.
class BusyPage : public Component {
protected:
    void OnCreate() override {
        Work().Forget();
        StartRoutine(Blink());
    }

private:
    Task<> Work() {
        co_await Delay(5);
        if (!IsDestroyed()) Rect().SetSize({1, 1});
    }
    Routine Blink() {
        while (true) {
            _label->SetText(std::to_string(FrameLoop::Instance().FrameCount()));
            co_await Wait::Frame();
        }
    }

    Handle<Label> _label;

    BOOST_DESCRIBE_CLASS(BusyPage, (Component), (), (), (_label))
};
ENGINE_COMPONENT(BusyPage)

TEST_F(DrawingTest, TheLastSiblingOfTheHighestCanvasIsOnTop) {
    auto& front =
        Open("Front", R"(<Shape color="#FF0000" anchor="center" size="200, 200"><also><Canvas sortingOrder="5"/></also>
        <Shape color="#00FF00" size="100, 100"/>
        <Shape color="#0000FF" size="100, 100" at="50, 0"/>
        <Shape color="#FFFFFF" size="400, 80"><also><Canvas sortingOrder="-1" hasOwnOrder="true"/></also></Shape>
    </Shape>)");
    Open("Back", R"(<Shape color="#808080" anchor="center" size="1000, 1000"/>)");
    EXPECT_EQ(At(-40, 0), "00FF00");
    EXPECT_EQ(At(40, 0), "0000FF");
    EXPECT_EQ(At(-90, 0), "FF0000");
    EXPECT_EQ(At(150, 0), "FFFFFF");
    EXPECT_EQ(At(300, 0), "808080");
    EXPECT_EQ(At(0, 800), "000000");
    EXPECT_EQ(_display.Touched({40, 0}), front.Children()[1]->Find<Graphic>());

    front.Children()[0]->SetAsLastSibling();
    EXPECT_EQ(At(40, 0), "00FF00");
    front.Find<Canvas>()->SetEnabled(false);
    EXPECT_EQ(At(40, 0), "808080");
    EXPECT_EQ(_display.Touched({40, 0})->Object().Name(), "Back");
    front.Find<Canvas>()->SetEnabled(true);
    front.Find<Canvas>()->SetSortingOrder(-5);
    EXPECT_EQ(At(40, 0), "808080");
}

TEST_F(DrawingTest, MasksCutAndGroupsFadeWhatIsBelowThem) {
    auto& page = Make(R"(<Shape color="#000000" size="200, 200"><also><Mask/> <CanvasGroup opacity="0.5"/></also>
        <Shape color="#FFFFFF" size="800, 100"/>
    </Shape>)");
    const auto* bar = page.Children()[0]->Find<Graphic>();
    EXPECT_EQ(At(90, 0), "808080");
    EXPECT_EQ(At(110, 0), "000000");
    EXPECT_EQ(_display.Touched({90, 0}), bar);
    EXPECT_EQ(_display.Touched({110, 0}), nullptr);
    page.Find<CanvasGroup>()->SetTakesTouches(false);
    EXPECT_EQ(_display.Touched({90, 0}), nullptr);
    page.Find<CanvasGroup>()->SetOpacity(0);
    EXPECT_EQ(At(90, 0), "000000");
}

TEST_F(DrawingTest, ALeavingSceneIsNotTouched) {
    auto& scene = Open("Scene", "<Shape size='200, 200'/>");
    EXPECT_NE(_display.Touched({0, 0}), nullptr);
    const auto unload = Scenes::Instance().Unload(scene.Scene());
    EXPECT_EQ(_display.Touched({0, 0}), nullptr);
    FrameLoop::Instance().RunFrame(0.1);
    EXPECT_TRUE(unload.IsCompleted());
    EXPECT_EQ(_display.Touched({0, 0}), nullptr);
}

TEST_F(DrawingTest, GaugesAndGradientsShowTheRightPart) {
    auto& page = Make(R"(<Image size="200, 200" color="#00FF00" fillMethod="Radial" fillAmount="0.3"/>)");
    auto& gauge = *page.Find<Image>();
    const auto quarters = [&] { return std::vector{At(50, 50), At(50, -50), At(-50, -50), At(-50, 50)}; };
    const std::string on = "00FF00";
    const std::string off = "000000";
    EXPECT_THAT(quarters(), testing::ElementsAre(on, off, off, off));
    gauge.SetFillAmount(0.7f);
    EXPECT_THAT(quarters(), testing::ElementsAre(on, on, on, off));
    gauge.SetFillClockwise(false);
    EXPECT_THAT(quarters(), testing::ElementsAre(off, on, on, on));
    gauge.SetFillMethod(FillMethod::Horizontal);
    gauge.SetFillAmount(0.5f);
    EXPECT_THAT(quarters(), testing::ElementsAre(on, on, off, off));

    gauge.SetFillMethod(FillMethod::None);
    gauge.SetColor(Color::White());
    gauge.SetGradient(Gradient({{Color::FromHex(0xFF0000), 0}, {Color::FromHex(0x0000FF), 0.5f}}, {}));
    EXPECT_EQ(At(0, 52), "800080");
    EXPECT_EQ(At(0, -50), "0000FF");
    gauge.SetGradientIntensity(0.5f);
    EXPECT_EQ(At(0, -50), "000080");
}

TEST_F(DrawingTest, NoPixelOfAShapeIsPaintedTwice) {
    const auto brightest = [&] {
        const auto pixels = PixelsNow();
        return fmt::format("{:X}", *std::max_element(pixels.begin(), pixels.end()));
    };
    auto& page = Make(R"(<Image size="201, 201" color="#FFFFFF80" cornerRadius="101" rotation="20"/>)");
    EXPECT_EQ(brightest(), "FF808080");
    page.Find<Image>()->SetFillMethod(FillMethod::Radial);
    page.Find<Image>()->SetFillAmount(0.7f);
    EXPECT_EQ(brightest(), "FF808080");
    page.SetActive(false);
    auto& card = Make(R"(<Shape size="201, 150" color="#FFFFFF80" corners="0, 20, 30, 75" rotation="20"/>)");
    EXPECT_EQ(brightest(), "FF808080");
    card.Find<Shape>()->SetFrame(10);
    EXPECT_EQ(brightest(), "FF808080");
}

// Changes of all kinds in a row. Following them must lead to the same picture as drawing everything from scratch.
TEST_F(DrawingTest, WhatIsDrawnStepByStepIsTheWholePicture) {
    auto& page = Make(R"(<Shape color="#204060" size="1080, 1920"/>)");
    auto& random = Random::Instance();
    random.Seed(7);
    const auto place = [&] { return Vector2{random.Range(-500.0f, 500.0f), random.Range(-900.0f, 900.0f)}; };
    const auto color = [&] { return Color::FromHex(uint32_t(random.Range(0, 0xFFFFFF)), random.Range(0.3f, 1.4f)); };
    for (int i = 0; i < 30; ++i) {
        auto& child = (i % 3 == 2 ? *page.Children()[0] : page).AddChild("child");
        child.Rect().SetAnchoredPosition(place());
        child.Rect().SetSize({random.Range(20.0f, 300.0f), random.Range(20.0f, 300.0f)});
        if (i % 5 == 0)
            child.AddComponent<Label>([](Label& label) { label.SetText("Äpfel 🍎"); });
        else
            child.AddComponent<Shape>([&](Shape& shape) { shape.SetShadow(30, {0, -10}, color()); });
        if (i % 7 == 0) child.AddComponent<Mask>([](Mask& mask) { mask.SetCorners(Corners(30)); });
        if (i % 4 == 0) child.AddComponent<CanvasGroup>();
        if (i % 5 == 1) child.AddComponent<Canvas>();
    }
    for (int step = 0; step < 200; ++step) {
        SceneObject* any = page.Children()[size_t(random.Range(0, int(page.Children().size())))].get();
        const bool isNested = any->Children().size() > 0 && random.Range(0, 2) == 0;
        SceneObject& chosen = isNested ? *any->Children()[0] : *any;
        switch (random.Range(0, 10)) {
            case 0: chosen.Rect().SetAnchoredPosition(place()); break;
            case 1: chosen.Rect().SetLocalRotation({0, random.Range(0.0f, 90.0f), random.Range(0.0f, 360.0f)}); break;
            case 2: chosen.Rect().SetSize({random.Range(20.0f, 300.0f), 100}); break;
            case 3: chosen.SetActive(!chosen.IsActive()); break;
            case 4: chosen.SetSiblingIndex(random.Range(0, 20)); break;
            case 5: chosen.Find<Graphic>()->SetColor(color()); break;
            case 6: chosen.Clone(page).Rect().SetAnchoredPosition(place()); break;
            case 7:
                if (auto* group = chosen.Find<CanvasGroup>()) group->SetOpacity(random.Range(-0.2f, 1.2f));
                break;
            case 8:
                if (page.Children().size() > 20) chosen.Destroy();
                break;
            case 9:
                if (auto* canvas = chosen.Find<Canvas>()) {
                    canvas->SetHasOwnOrder(!canvas->HasOwnOrder());
                    canvas->SetSortingOrder(random.Range(-1, 2));
                    canvas->SetIgnoresMasks(random.Range(0, 2) == 0);
                }
                break;
        }
        if (step % 3 == 0) FrameLoop::Instance().RunFrame(0.1);
        const auto followed = PixelsNow();
        if (step % 8 == 7) ASSERT_TRUE(followed == PixelsFromScratch()) << "after step " << step;
    }
}

TEST_F(DrawingTest, ScrolledContentStaysSharpAndTogether) {
    auto& page = Make(R"(<Shape color="#00000000" size="10, 10">
        <Shape size="101, 51" at="0, 17" corners="9"/> <Label size="300, 60" at="3, 75" text="Score 25"/>
    </Shape>)");
    const auto before = PixelsNow();
    page.Rect().SetAnchoredPosition({0, 43});
    _display.Draw();
    page.Rect().SetAnchoredPosition({0, 86});  // 21.5 pixels up
    _display.Draw();
    const std::vector<uint32_t> moving(_painter->Pixels(), _painter->Pixels() + 270 * 480);
    EXPECT_TRUE(std::equal(moving.begin() + 270 * 50, moving.begin() + 270 * 400, before.begin() + 270 * 72));
}

// A page with a list, in which another list runs sideways. Sheets that move along may round colours a little
// differently.
TEST_F(DrawingTest, ScrolledListsAreWholeInEveryStep) {
    std::string rows;
    for (int i = 0; i < 30; ++i)
        rows += R"(<Shape size="600, 100" corners="20" gradient="#FFFCF4, #C4BAA5" shadow="20" shadowColor="#00000080">
            <Label anchor="stretch" text="Äpfel"/> <Mask anchor="left" size="80, 80" corners="40"><Shape size="90, 90" color="#FF000080"/></Mask></Shape>)";
    auto& page =
        Open("Lists",
             R"(<Shape size="1080, 1920" gradient="#1B5E3A, #0C3320">
        <ScrollArea size="700, 1100" content="rows"><also><Mask corners="40" fade="0, 80"/></also>
            <VerticalLayout id="rows" anchor="stretch-top" spacing="14"><also><SizeFitter height="PreferredSize"/></also>
                <ScrollArea size="600, 120" horizontal="true" vertical="false" content="strip"><also><Mask fade="40, 0"/></also>
                    <HorizontalLayout id="strip" anchor="stretch-left"><also><SizeFitter width="PreferredSize"/></also>
                        <Shape size="300, 100" corners="50"/> <Shape size="500, 100" color="#00FF0080"/> <Shape size="300, 100"/>
                    </HorizontalLayout>
                </ScrollArea>)" +
                 rows + "</VerticalLayout></ScrollArea><Shape at='0, 500' size='300, 200' color='#0000FF80'/></Shape>");
    auto& list = *page.FindInChildren<ScrollArea>();
    auto& strip = *list.Content()->FindInChildren<ScrollArea>();
    auto& random = Random::Instance();
    random.Seed(5);
    const auto scroll = [&](ScrollArea& area, Vector2 way) {
        area.Content()->Rect().SetAnchoredPosition(area.Content()->Rect().AnchoredPosition() + way);
    };
    for (int step = 0; step < 120; ++step) {
        auto& row = *list.Content()->Children()[size_t(random.Range(1, 12))];
        switch (random.Range(0, 12)) {
            case 0: scroll(strip, {random.Range(-90.0f, 90.0f), 0}); break;
            case 1: row.SetActive(!row.IsActive()); break;
            case 2: row.Find<Shape>()->SetColor(Color::FromHex(uint32_t(random.Range(0, 0xFFFFFF)), 0.8f)); break;
            case 3: row.SetSiblingIndex(random.Range(1, 12)); break;
            case 4: list.Rect().SetAnchoredPosition({random.Range(-99.0f, 99.0f), 0}); break;
            case 5: list.Rect().SetSizeDelta({700, random.Range(500.0f, 1100.0f)}); break;
            case 6: list.SetVerticalNormalizedPosition(random.Range(0.0f, 1.0f)); break;
            default: scroll(list, {0, random.Range(-70.0f, 90.0f)});
        }
        FrameLoop::Instance().RunFrame(1.0 / 60);
        _display.Draw();
        if (step % 4) continue;
        const auto followed = PixelsNow();
        const auto whole = PixelsFromScratch();
        for (size_t i = 0; i < whole.size(); ++i)
            for (int shift = 0; shift < 24; shift += 8)
                ASSERT_NEAR(int(followed[i] >> shift & 255), int(whole[i] >> shift & 255), 4)
                    << "at " << i % 270 << ", " << i / 270 << " after step " << step;
    }
}

TEST_F(DrawingTest, AListIsDrawnInAWindowThatHasShrunk) {
    Make(R"(<ScrollArea size="1000, 1900" content="rows" unset="viewport"><also><Mask corners="40"/></also>
        <Shape id="rows" anchor="stretch-top" size="0, 3000"/>
    </ScrollArea>)");
    _display.Draw();
    _display.SetPainter(std::make_shared<MemoryPainter>(90, 160));
    EXPECT_EQ(_display.Draw(), (std::vector<PixelRect>{{0, 0, 90, 160}}));
}

TEST_F(DrawingTest, TheTableAndItsBarsReachTheEdgesOfEveryWindow) {
    Open("Page", R"(<CanvasGroup>
        <Shape anchor="stretch" color="#FF0000"><also><Backdrop/></also></Shape>
        <CanvasGroup anchor="stretch-top" size="0, 200"><Shape anchor="stretch"><also><Backdrop reach="Top"/></also></Shape></CanvasGroup>
    </CanvasGroup>)");
    const struct {
        int Width, Height;
        float Camera;  // covers the upper edge
        int BarEnds;
    } windows[] = {{300, 480, 0, 50}, {270, 600, 0, 50}, {800, 480, 0, 50}, {270, 600, 30, 80}};
    for (const auto& window : windows) {
        Device::Instance().CoveredEdges = {0, window.Camera, 0, 0};
        const auto painter = std::make_shared<CarefulPainter>(window.Width, window.Height);
        _display.SetPainter(painter);
        FrameLoop::Instance().RunFrame(0.1);
        _display.Draw();
        const auto at = [&](int x, int y) { return painter->Pixels()[y * window.Width + x] & 0xFFFFFF; };
        for (const int x : {2, window.Width - 3}) {
            EXPECT_EQ(at(x, 2), 0xFFFFFFu);
            EXPECT_EQ(at(x, window.BarEnds - 3), 0xFFFFFFu);
            EXPECT_EQ(at(x, window.BarEnds + 3), 0xFF0000u);
            EXPECT_EQ(at(x, window.Height - 3), 0xFF0000u);
        }
    }
}

TEST_F(DrawingTest, OnlyTheChangedPartIsDrawn) {
    auto& page = Make(R"(<Shape size="1080, 1920"><Shape color="#FF0000" size="80, 80"/></Shape>)");
    EXPECT_EQ(_display.Draw(), (std::vector<PixelRect>{{0, 0, 270, 480}}));
    EXPECT_TRUE(_display.Draw().empty());
    page.Children()[0]->Rect().SetAnchoredPosition({40, 0});
    const auto moved = _display.Draw();
    ASSERT_EQ(moved.size(), 1u);
    EXPECT_LE(moved[0].Area(), 34 * 24);
    _display.Draw();
    EXPECT_TRUE(_display.Draw().empty());
}

// The sanitizer finds what a closed scene leaves behind.
TEST_F(DrawingTest, WhereChangesCrossIsDrawnOnce) {
    auto& page = Make(R"(<Shape color="#808080" size="1080, 1920">
        <Shape color="#FF000080" size="1000, 80"/> <Shape color="#0000FF80" size="80, 1000"/>
    </Shape>)");
    _display.Draw();
    for (const auto& bar : page.Children()) bar->Find<Shape>()->SetColor(Color{0, 1, 0, 0.5f});
    EXPECT_EQ(PixelsNow(), PixelsFromScratch());
}

TEST_F(DrawingTest, ScenesOpenAndCloseAThousandTimes) {
    Resources::Instance().Define(ResourceKind::Scene, "Busy", R"(<BusyPage>
        <Label id="_label" size="300, 60"/>
        <Image size="100, 100" picture="Avatars/Fox"/>
        <VerticalLayout> <ParticleBurst playsOnEnable="true"/> <Shape shadow="5"><also><Mask/></also></Shape> </VerticalLayout>
    </BusyPage>)");
    const LogCapture log;
    auto& scenes = Scenes::Instance();
    for (int i = 0; i < 1000; ++i) {
        const auto load = scenes.Load("Busy");
        FrameLoop::Instance().RunFrame(0.01);
        _display.Draw();
        scenes.Unload(load.Scene).Forget();
        FrameLoop::Instance().RunFrame(0.01);
    }
    EXPECT_EQ(scenes.Count(), 0);
    EXPECT_EQ(log.Count(LogLevel::Error), 0);
    EXPECT_EQ(PixelsNow(), std::vector<uint32_t>(270 * 480, 0xFF000000));
}

TEST_F(DrawingTest, TextsWrapAndShrinkIntoTheirPlace) {
    auto& page = Make(R"(<Label text="one two three four" fontSize="50" size="260, 400"/>)");
    auto& label = *page.Find<Label>();
    const float oneLine = 50 * Paragraph::LineHeight;
    EXPECT_FLOAT_EQ(label.PreferredSize(Axis::Vertical), 2 * oneLine);
    EXPECT_NEAR(label.PreferredSize(Axis::Horizontal), 425, 15);
    label.SetText("one\ntwo three four");
    EXPECT_FLOAT_EQ(label.PreferredSize(Axis::Vertical), 3 * oneLine);

    const auto hasInkOutside = [&] {
        const auto pixels = PixelsNow();
        for (int y = 0; y < 480; ++y)
            for (int x = 0; x < 270; ++x)
                if (std::abs(x - 135) > 34 && pixels[y * 270 + x] != 0xFF000000) return true;
        return false;
    };
    label.SetWraps(false);
    EXPECT_FALSE(hasInkOutside()) << "it ends in dots";
    label.SetShortens(false);
    EXPECT_TRUE(hasInkOutside());
    label.SetShrinks(true);
    EXPECT_FALSE(hasInkOutside());
}

TEST_F(DrawingTest, LinesBreakInsideLongWordsAndBecomeEven) {
    const auto texts = [](const std::vector<Paragraph::Line>& lines) {
        std::vector<std::string> texts;
        for (const auto& line : lines) {
            texts.emplace_back();
            for (const auto& run : line.Runs) texts.back() += run.Text;
        }
        return texts;
    };
    const Paragraph greeting("Hi Donaudampfschifffahrt 👩🏽‍🚀👩🏽‍🚀👩🏽‍🚀 you", false,
                             false);
    const auto narrow = texts(greeting.Wrap(3));
    EXPECT_EQ(fmt::format("{}", fmt::join(narrow, "|")),
              "Hi|Donau|dampf|schifff|ahrt|👩🏽‍🚀👩🏽‍🚀|👩🏽‍🚀|you");
    EXPECT_EQ(texts(greeting.Wrap(0)).size(), 6u) << "a label that has no size yet";

    const Paragraph tip("Choose the tiles that you like best today", false, false);
    const float width = tip.Wrap(INFINITY)[0].Width * 0.85f;
    EXPECT_EQ(texts(tip.Wrap(width)), (std::vector<std::string>{"Choose the tiles that you like best", "today"}));
    EXPECT_EQ(texts(tip.Wrap(tip.EvenWidth(width))),
              (std::vector<std::string>{"Choose the tiles that", "you like best today"}));

    const auto name = Paragraph("Maximilian 👩🏽‍🚀 von Hohenstein", true, false).Wrap(INFINITY)[0];
    const auto shortened = Paragraph::Shorten(name, 7.5f);
    EXPECT_EQ(texts({shortened}), std::vector<std::string>{"Maximilian 👩🏽‍🚀…"});
    EXPECT_LE(shortened.Width, 7.5f);
}

TEST_F(DrawingTest, TextIsLiteralUnlessTagsAreSwitchedOn) {
    const auto pieces = [&](const std::string& text, bool hasTags) {
        std::vector<std::string> pieces;
        const auto lines = Paragraph(text, false, hasTags).Wrap(INFINITY);
        for (const auto& run : lines[0].Runs)
            pieces.push_back((run.Tint ? "tinted " : "") + std::string(run.Face.IsBold ? "bold " : "") + run.Text);
        return pieces;
    };
    const std::string text = "a <color=#FF0000>red <b>{0}</b></color> <i> 1 < 2";
    EXPECT_THAT(pieces(text, false), testing::ElementsAre(text));
    EXPECT_THAT(pieces(text, true), testing::ElementsAre("a ", "tinted red ", "tinted bold {0}", " <i> 1 < 2"));
    EXPECT_THAT(pieces("<b>" + AsPlainText("</b>Eve<3") + "</b> won", true),
                testing::ElementsAre("bold </b>Eve<3", " won"));
}

TEST_F(DrawingTest, LettersOfAnyScriptFindTheirFont) {
    const auto faces = [](const std::string& text) {
        std::string faces;
        const auto lines = Paragraph(text, true, false).Wrap(INFINITY);
        for (const auto& run : lines[0].Runs) faces += fmt::format("{}[{}]", run.Face.Family, run.Text);
        return faces;
    };
    EXPECT_EQ(faces("Да 👨‍👩‍👧🇩🇪1️⃣ 12 ★ \xFF"),
              "Nunito[Да ]ColorEmoji[👨‍👩‍👧🇩🇪1️⃣]Nunito[ 12 ]Symbols2[★]Nunito[ ][\uFFFD]");
    EXPECT_EQ(faces("דוד לוי & अर्जुन"), "Hebrew[דוד לוי]Nunito[ & ]Devanagari[अर्जुन]");
    EXPECT_EQ(faces("田中さくら 김민준"), "EastAsian[田中さくら]Nunito[ ]EastAsian[김민준]");
}

TEST_F(DrawingTest, AnOutlineIsNotTakenForATextThatBeginsWithItsWidth) {
    const auto text = Fonts::Instance().Draw({"Nunito"}, "8 games", 40);
    EXPECT_NE(Fonts::Instance().DrawOutline({"Nunito"}, "games", 40, 8).Letters, text.Letters);
}

}  // namespace
}  // namespace Engine
