/*
 * Builds widgets from markup whose theme attributes bind a graphic's colour, gradient or picture
 * to an environment property, then changes the style and checks what the graphics show. Make turns
 * markup into an object tree, and ApplyRed supplies known values. The style changes after the tree
 * exists, so the tests show that graphics follow a change and not only that they start right. The
 * last test checks the messages for faulty markup instead.
 */
#include "app/themes/ThemedGraphic.h"

#include <gmock/gmock.h>

#include "app/themes/EnvironmentSystem.h"
#include "platform/canvas/Bitmap.h"
#include "platform/canvas/Image.h"
#include "platform/canvas/Shape.h"
#include "platform/scene/Resources.h"
#include "platform/scene/SceneFile.h"
#include "platform/scene/Scenes.h"

namespace Tavrinomek::Core {
namespace {

using enum EnvironmentPropertyId;

struct ThemedGraphicTest : testing::Test {
    SceneObject& Make(const std::string& file) {
        Resources::Instance().Define(ResourceKind::Widget, "Page", file);
        return SceneFile::CreateWidget("Page", Scenes::Instance().CreateRoot("root"));
    }

    // Whoever asks for this style gets red avatars on a blue ground.
    void ApplyRed() {
        Resources::Instance().Define(ResourceKind::Theme, "AvatarView/Red", R"({"AvatarBackgroundColor": "#FF0000",
            "HeaderViewBackgroundGradient": "#0000FF, #00FF0080"})");
        Environment.ApplyStyle(StyleGroupId::AvatarView, "Red", true);
    }

    EnvironmentSystem& Environment = EnvironmentSystem::Instance();
};

TEST_F(ThemedGraphicTest, PartsOfASceneFollowTheTheme) {
    auto& page = Make(R"(<Shape theme="AvatarBackgroundColor 50%">
        <Shape color="#FFFFFF" theme="HeaderViewBackgroundGradient 50%" theme.outlineColor="AvatarBackgroundColor"/>
        <Image theme="DiceDotSprite"/>
    </Shape>)");
    // Cloned before the style changes, so the copy must follow the theme on its own.
    auto& copy = page.Clone(*page.Parent());
    const Color before = Environment.GetColor(AvatarBackgroundColor);
    // The share of 50% multiplies the alpha that the theme gives; it does not replace it.
    EXPECT_EQ(page.Find<Shape>()->GetColor(), before.WithAlpha(before.A / 2));
    ApplyRed();
    Environment.ApplyStyle(StyleGroupId::DiceView, "ClassicBlack", true);
    for (const auto* tree : {&page, &copy}) {
        EXPECT_EQ(tree->Find<Shape>()->GetColor(), Color::FromHex(0xFF0000, 0.5f));
        const auto& inner = *tree->Children()[0]->Find<Shape>();
        // The theme went into the gradient, so the colour from the markup stays white.
        EXPECT_EQ(inner.GetColor(), Color::White());
        EXPECT_EQ(inner.GetGradient().At(0), Color::FromHex(0x0000FF, 0.5f));
        // The second colour has alpha 0x80, 128 of 255, and the share of 50% halves it to 64.
        EXPECT_EQ(inner.GetGradient().At(1), Color::FromHex(0x00FF00, 64 / 255.0f));
        EXPECT_EQ(tree->Children()[1]->Find<Image>()->GetPicture(), Environment.GetSprite(DiceDotSprite));
    }
}

TEST_F(ThemedGraphicTest, ArtworkWithoutAPropertyFollowsTheThemeToo) {
    Resources::Instance().Define(ResourceKind::Theme, "Artwork/Square", R"(<svg xmlns="http://www.w3.org/2000/svg"
        width="8" height="8"><rect width="8" height="8" fill="{onTable}"/></svg>)");
    auto& page = Make(R"(<Image artwork="Square"/>)");
    // Fetches the picture anew at each call, so the second check sees the one in force after the
    // change.
    const auto color = [&] { return page.Find<Image>()->GetPicture().Points()->Pixels()[0]; };
    EXPECT_EQ(color(), 0xFFFFF6DFu);
    Environment.ApplyStyle(StyleGroupId::Application, "NightSky", true);
    EXPECT_EQ(color(), 0xFFF1F3FFu);
}

// The attribute on the Badge tag wins over the one in the widget's own markup: red is the
// background colour, not the shadow colour.
TEST_F(ThemedGraphicTest, AWidgetMayBePaintedByThoseWhoUseIt) {
    Resources::Instance().Define(ResourceKind::Widget, "Badge", R"(<Shape theme="AvatarShadowColor"/>)");
    auto& page = Make(R"(<Shape><Badge theme="AvatarBackgroundColor"/></Shape>)");
    ApplyRed();
    EXPECT_EQ(page.Children()[0]->Find<Shape>()->GetColor(), Color::FromHex(0xFF0000));
}

// Exactly seven messages are wanted, in the order of the elements. A fault must therefore not stop
// the check: the wrong root comes first and its six children are still examined after it.
TEST_F(ThemedGraphicTest, WhatCannotBePaintedIsReported) {
    Resources::Instance().Define(ResourceKind::Widget, "Wrong", R"(<Shape theme="NobodysColor">
        <Shape theme="DiceDotSprite"/>
        <Shape theme="DiceShadowOffset"/>
        <Shape theme="AvatarBackgroundColor half"/>
        <Shape theme.shadowOffset="AvatarBackgroundColor"/>
        <CanvasGroup theme="AvatarBackgroundColor"/>
        <Image artwork="NobodysWork"/>
    </Shape>)");
    using testing::EndsWith;
    EXPECT_THAT(
        SceneFile::Check(ResourceKind::Widget, "Wrong"),
        testing::ElementsAre(EndsWith("theme: no theme property has the name \"NobodysColor\""),
                             EndsWith("theme: DiceDotSprite is nothing for \"picture\""),
                             EndsWith("theme: DiceShadowOffset is nothing for \"\""),
                             EndsWith("theme: behind the name stands a share, as in 78%"),
                             EndsWith("theme.shadowOffset: AvatarBackgroundColor is nothing for \"shadowOffset\""),
                             EndsWith("theme: only a graphic takes its look from the theme"),
                             EndsWith("artwork: there is no artwork \"NobodysWork\"")));
}

}  // namespace
}  // namespace Tavrinomek::Core
