// What tests of drawing have in common.
#pragma once

#include <gtest/gtest.h>

#include "base/FrameLoop.h"
#include "platform/canvas/Display.h"
#include "platform/canvas/MemoryPainter.h"
#include "platform/scene/Resources.h"
#include "platform/scene/SceneFile.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Scenes.h"

namespace Engine {

// Several cores draw the parts at the same time, so they may not overlap.
class CarefulPainter : public MemoryPainter {
public:
    using MemoryPainter::MemoryPainter;

    void DrawParts(const std::vector<PixelRect>& parts, const DrawPart& draw) override {
        for (auto part = parts.begin(); part != parts.end(); ++part)
            for (auto other = parts.begin(); other != part; ++other) EXPECT_TRUE(Intersection(*part, *other).IsEmpty());
        MemoryPainter::DrawParts(parts, draw);
    }
};

// Draws into a picture of 270 x 480 pixels, a quarter of the canvas each way.
class DrawingTest : public testing::Test {
protected:
    DrawingTest() { _display.SetPainter(_painter); }

    SceneObject& Make(const std::string& file) {
        Resources::Instance().Define(ResourceKind::Widget, "Page", file);
        return SceneFile::CreateWidget("Page", Scenes::Instance().CreateRoot("root"));
    }

    SceneObject& Open(const std::string& name, const std::string& file) {
        Resources::Instance().Define(ResourceKind::Scene, name, file);
        const auto load = Scenes::Instance().Load(name);
        FrameLoop::Instance().RunFrame(0.1);
        return *load.Scene.Roots().front();
    }

    // The colour at a point of the canvas: "FF0000".
    std::string At(float x, float y) {
        _display.Draw();
        const int column = int(135 + x / 4);
        const int row = int(240 - y / 4);
        return fmt::format("{:06X}", _painter->Pixels()[row * 270 + column] & 0xFFFFFF);
    }

    // What the display shows after having followed all changes, and when it draws everything anew.
    std::vector<uint32_t> PixelsNow() {
        _display.Draw();
        _display.Draw();  // sharp edges for what has come to rest
        return {_painter->Pixels(), _painter->Pixels() + 270 * 480};
    }
    std::vector<uint32_t> PixelsFromScratch() {
        _painter = std::make_shared<CarefulPainter>(270, 480);
        _display.SetPainter(_painter);
        return PixelsNow();
    }

    std::shared_ptr<MemoryPainter> _painter = std::make_shared<CarefulPainter>(270, 480);
    Display& _display = Display::Instance();
};

}  // namespace Engine
