// The themes and tiles that come with the game: all there, complete and readable.
#include <gtest/gtest.h>

#include "app/themes/EnvironmentSystem.h"
#include "base/Log.h"
#include "platform/canvas/Bitmap.h"

namespace Tavrinomek::Core {
namespace {

using enum EnvironmentPropertyId;

constexpr float Quiet = 0.78f;  // the opacity of explanations and units

// Each text with what it stands on, from the bottom up; the upper grounds let the lower ones shine through.
struct {
    EnvironmentPropertyId Text;
    // Bottom layer first: each entry is laid over the result so far, so another order gives
    // another measured ground.
    std::vector<EnvironmentPropertyId> Grounds;
    float Opacity = 1;
} const Texts[] = {
    {HeaderViewTextColor, {HeaderViewBackgroundGradient}},
    {SubHeaderViewTextColor, {SubHeaderViewBackgroundGradient}},
    {TabButtonViewIdleTextColor, {TabsHeaderViewBackgroundColor}},
    {TabButtonViewActiveTextColor, {TabButtonViewActiveTabColor}},
    {NavigationBarButtonIdleContentColor, {FooterViewBackgroundGradient}},
    {NavigationBarButtonActiveContentColor, {FooterViewBackgroundGradient, NavigationBarButtonActiveBackgroundColor}},
    {BalanceViewTextColor, {HeaderViewBackgroundGradient, BalanceLayoutBackgroundColor}},
    {ContentSectionHeaderTextColor, {ContentSectionHeaderBackgroundColor}},
    {LabelHeaderViewTextColor, {LabelHeaderViewBackgroundColor}},
    {LeagueZoneHeaderViewForegroundColor, {LeagueZoneHeaderViewBackgroundColor}},
    {PlayerGameViewPrimaryColor, {PlayerGameViewSecondaryColor}},

    {PositiveButtonContentColor, {PositiveButtonBackgroundGradient}},
    {NegativeButtonContentColor, {NegativeButtonBackgroundGradient}},
    {NeutralButtonContentColor, {NeutralButtonBackgroundGradient}},
    {PositiveButtonIconColor, {PositiveButtonIconUnderlayColor}},
    {NegativeButtonIconColor, {NegativeButtonIconUnderlayColor}},
    {NeutralButtonIconColor, {NeutralButtonIconUnderlayColor}},
    {RoundButtonIconColor, {RoundButtonBackgroundTopColor}},
    {RoundButtonIconColor, {RoundButtonBackgroundBottomColor}},
    {SelectableViewForegroundColor, {SelectableViewBackgroundGradient}},
    {StartGameButtonTextColor, {ContentBackgroundViewBackgroundGradient}},
    {StartGameButtonTextColor, {ContentBackgroundViewBackgroundGradient, StartGameButtonPriceBackgroundColor}},

    {ContentCardViewSecondaryContentColor, {PositiveButtonBackgroundGradient}},
    {ContentCardViewTertiaryContentColor, {PositiveButtonBackgroundGradient, ContentCardViewFooterColor}},
    {CardHeaderViewForegroundColor, {CardHeaderViewBackgroundGradient}},
    {CardActionViewContentColor, {PositiveButtonBackgroundGradient, CardActionViewBackgroundColor}},
    {CardLabelViewTextColor, {CardLabelViewBackgroundColor}},
    {PlayerStatisticSectionViewHeaderColor,
     {PositiveButtonBackgroundGradient, PlayerStatisticsOverviewViewBackgroundColor,
      PlayerStatisticSectionViewBackgroundColor}},
    {TournamentCardSecondaryContentColor, {PositiveButtonBackgroundGradient, TournamentCardFooterColor}},
    {VersusIconViewTextColor, {VersusIconViewBackgroundGradient}},

    // Dialogs, cards and rows, with the groups inside and the player's own row
    {ForegroundContentViewContentColor, {DialogBackgroundViewSolidColor}, Quiet},
    {ForegroundContentViewContentColor, {DialogBackgroundViewBackgroundGradient}, Quiet},
    {ForegroundContentViewContentColor, {ContentBackgroundViewBackgroundGradient}, Quiet},
    {ForegroundContentViewContentColor, {DialogBackgroundViewSolidColor, GameStatisticItemViewBackgroundColor}, Quiet},
    {ForegroundContentViewContentColor, {ContentBackgroundViewBackgroundGradient, PlayerItemViewUserBackgroundColor}},
    {GameStatisticItemViewTextColor, {DialogBackgroundViewSolidColor, GameStatisticItemViewBackgroundColor}},
};

// After the Web Content Accessibility Guidelines: 4.5 is what small text needs, 3 what signs need.
double Brightness(Color color) {
    // Channels run from 0 to 1 and are made linear before they are weighted. The weights add up to
    // 1, so white gives 1 and black 0. Alpha is not read, so a translucent colour has to go
    // through Over first to count as it looks.
    const auto linear = [](double channel) {
        return channel <= 0.04045 ? channel / 12.92 : std::pow((channel + 0.055) / 1.055, 2.4);
    };
    return 0.2126 * linear(color.R) + 0.7152 * linear(color.G) + 0.0722 * linear(color.B);
}

double Contrast(Color a, Color b) {
    const auto [darker, brighter] = std::minmax(Brightness(a), Brightness(b));
    return (brighter + 0.05) / (darker + 0.05);
}

// The colour is made opaque and its alpha serves as the share of the mix: 0 leaves the ground, 1
// covers it, and white at 0.5 on black gives a grey of 0.5.
Color Over(Color ground, Color color) { return Lerp(ground, color.WithAlpha(1), color.A); }

Color ColorAt(const Picture& picture, double x, double y) {
    const auto& points = *picture.Points();
    // Both x and y must lie within 0 and 1; the - 1 makes 1 hit the last pixel and not the one
    // past it. The row is cut to a whole number before it is multiplied by the width, or its
    // fraction would shift the column. With 101 by 51 points, (0.5, 1) reads 50 * 101 + 50 = 5100.
    const uint32_t pixel =
        points.Pixels()[int(y * (points.Height() - 1)) * points.Width() + int(x * (points.Width() - 1))];
    return Color::FromHex(pixel & 0xFFFFFF);
}

struct ThemesTest : testing::Test {
    // Turns anything logged during a test into a failure, so a theme that causes a mere warning
    // fails even where the expectations hold. The body runs before the members are destroyed, so
    // Log can still be read.
    ~ThemesTest() override {
        for (const auto& line : Log.Lines()) ADD_FAILURE() << line.Text;
    }

    // The colour of a ground at its upper or lower end.
    Color ColorOf(EnvironmentPropertyId id, float place) const {
        // Gives null when the property holds no gradient; it is then read as a plain colour, the
        // same at each place.
        const auto* gradient = std::get_if<Gradient>(&Environment.GetEnvironmentProperty(id).Value.get());
        return gradient ? gradient->At(place) : Environment.GetColor(id);
    }

    LogCapture Log;
    EnvironmentSystem& Environment = EnvironmentSystem::Instance();
};

TEST_F(ThemesTest, EveryStyleCarriesAllPropertiesOfItsGroup) {
    std::set<EnvironmentPropertyId> all;
    // Each row holds a group, its number of styles and the number of properties in each style.
    // Whoever adds a style or a property has to raise these numbers.
    for (const auto& [group, styles, properties] : {std::tuple(StyleGroupId::Application, 21, 125),
                                                    {StyleGroupId::ApplicationPreview, 25, 1},
                                                    {StyleGroupId::DiceView, 21, 12}}) {
        const auto ids = Style::Ids(group);
        EXPECT_EQ(int(ids.size()), styles);
        for (const auto& id : ids) {
            const auto style = Environment.FindStyle(group, id);
            // Ends the test here, since the next lines dereference the style.
            ASSERT_TRUE(style) << id;
            EXPECT_EQ(int(style->Properties.size()), properties) << id;
            for (const auto& property : style->Properties) all.insert(property.PropertyId);
        }
    }
    // 125, 1 and 12 make 138, so 137 different ids mean that the groups are not wholly separate. A
    // style that swaps a property for one used nowhere else keeps its own count but raises this
    // one.
    EXPECT_EQ(all.size(), 137u);
}

TEST_F(ThemesTest, TextsStandOutFromTheirGround) {
    for (const auto& id : Style::Ids(StyleGroupId::Application)) {
        // A style leaves alone what it does not name, so an incomplete one would be measured with
        // colours of the style before it. The counts in the test above matter for this reason.
        Environment.ApplyStyle(StyleGroupId::Application, id, false);
        for (const auto& [text, grounds, opacity] : Texts) {
            for (const float place : {0.0f, 1.0f}) {
                Color ground;
                // Layers are sampled at the same place. If the lowest one were translucent, the
                // default colour would show through.
                for (const auto layer : grounds) ground = Over(ground, ColorOf(layer, place));
                const Color color = Environment.GetColor(text);
                // The text is faded and laid on its ground before the two are compared: an opaque
                // text marked Quiet is mixed in at 0.78.
                EXPECT_GE(Contrast(Over(ground, color.WithAlpha(color.A * opacity)), ground), 4.5)
                    << id << ": " << NameOf(text) << " on " << NameOf(grounds.back());
            }
        }
    }
}

TEST_F(ThemesTest, ButtonsStandOutFromTheirPanel) {
    for (const auto& id : Style::Ids(StyleGroupId::Application)) {
        Environment.ApplyStyle(StyleGroupId::Application, id, false);
        // Two buttons on two panels, five places against two ends: 40 comparisons for each style.
        // The button is also sampled between its ends, as its gradient may come close to the panel
        // there.
        for (const auto button : {PositiveButtonBackgroundGradient, NegativeButtonBackgroundGradient})
            for (const auto panel : {DialogBackgroundViewBackgroundGradient, ContentBackgroundViewBackgroundGradient})
                for (const float place : {0.0f, 0.25f, 0.5f, 0.75f, 1.0f})
                    for (const float ground : {0.0f, 1.0f})
                        EXPECT_GE(Contrast(ColorOf(button, place), ColorOf(panel, ground)), 3)
                            << id << ": " << NameOf(button) << " at " << place;
    }
}

TEST_F(ThemesTest, GamesHaveTheirIcons) {
    for (const auto icon : {GameAllFivesIconSprite, GameDrawIconSprite, GameBlockIconSprite})
        EXPECT_FALSE(Environment.GetSprite(icon).IsNone());
}

TEST_F(ThemesTest, TextsAndSignsCanBeReadOnTheTable) {
    const Color brass = Color::FromHex(0xF0AE3C);
    for (const auto& id : Style::Ids(StyleGroupId::Application)) {
        Environment.ApplyStyle(StyleGroupId::Application, id, false);
        // The preview group must have a style under the same id. Its single property is the
        // picture of the table, hence front().
        const auto table = Environment.FindStyle(StyleGroupId::ApplicationPreview, id);
        const auto& picture = table->Properties.front().Get<Picture>();
        int clear = 0;
        // Samples a grid of 50 by 50 points inside a margin: i % 50 is the column and i / 50 the
        // row. 0 reads (0.15, 0.1) and 2499 reads (0.85, 0.9).
        for (int i = 0; i < 2500; ++i)
            clear += Contrast(ColorAt(picture, 0.15 + 0.7 * (i % 50) / 49, 0.1 + 0.8 * (i / 50) / 49),
                              Environment.GetColor(EmptyViewContentColor)) >= 4.5;
        // At least 2375 of the 2500 points must be clear, so up to 125 spots of the picture may
        // fail.
        EXPECT_GE(clear, 2500 * 95 / 100) << id;

        EXPECT_GE(Contrast(brass, Environment.GetColor(ShadowViewShadowColor)), 3) << id << ": the time of the turn";
        for (const float place : {0.1f, 0.9f}) {
            // The board is laid on the picture at the same height, then the frame on both.
            // WithAlpha puts 0.9 in place of the frame colour's own alpha, where the test of texts
            // multiplies it.
            const Color board = Over(ColorAt(picture, 0.5, place), ColorOf(BoardViewBackgroundGradient, place));
            const Color frame = Over(board, Environment.GetColor(ContentGraphicsViewContentColor).WithAlpha(0.9f));
            EXPECT_GE(Contrast(frame, board), 3) << id << ": a place where a tile fits";
        }
    }
}

TEST_F(ThemesTest, PipsStandOutFromTheirTile) {
    for (const auto& id : Style::Ids(StyleGroupId::DiceView)) {
        Environment.ApplyStyle(StyleGroupId::DiceView, id, false);
        // A copy, so adding the common pip leaves the environment as it is. With that pip there is
        // something to check even when a style has no overrides.
        auto pips = Environment.GetArray<Picture>(DiceDotOverrideSprites);
        pips.push_back(Environment.GetSprite(DiceDotSprite));
        for (const auto& pip : pips)
            for (const double y : {0.1, 0.4, 0.6, 0.9})
                EXPECT_GE(
                    Contrast(ColorAt(pip, 0.5, 0.5), ColorAt(Environment.GetSprite(DiceForegroundSprite), 0.25, y)), 3)
                    << id;
        EXPECT_GE(
            Contrast(Environment.GetColor(BoneyardViewPrimaryColor), Environment.GetColor(BoneyardViewBackgroundColor)),
            4.5)
            << id;
    }
}

}  // namespace
}  // namespace Tavrinomek::Core
