/*
 * Applies avatar styles to the environment and checks three results: the colours then in force,
 * the change events raised and the lines logged. Styles are defined as JSON under "group/name",
 * and the fixture gathers events in Changes and log lines in Log. The environment is a single
 * shared instance, so a test first applies the styles it relies on, or reads the present value,
 * before it compares.
 */
#include "app/themes/EnvironmentSystem.h"

#include <gmock/gmock.h>

#include "base/Log.h"
#include "platform/scene/Resources.h"

namespace Tavrinomek::Core {
namespace {

using enum EnvironmentPropertyId;

// Two styles for avatars; the second one says less than the first.
struct EnvironmentSystemTest : testing::Test {
    EnvironmentSystemTest() {
        Define("AvatarView/Red", R"({"AvatarBackgroundColor": "#FF0000", "AvatarShadowColor": "#800000"})");
        Define("AvatarView/Blue", R"({"AvatarBackgroundColor": "#0000FF"})");
        Environment.OnEnvironmentChanged().Subscribe(
            Bind([this](const EnvironmentChangedEventArgs& change) { Changes.push_back(change); }));
    }

    static void Define(const std::string& name, const std::string& content) {
        Resources::Instance().Define(ResourceKind::Theme, name, content);
    }

    LogCapture Log;
    EnvironmentSystem& Environment = EnvironmentSystem::Instance();
    std::vector<EnvironmentChangedEventArgs> Changes;
};

// Red sets both colours. Blue names only the background, so the shadow stays 0x800000 from Red and
// the second event lists one property instead of two.
TEST_F(EnvironmentSystemTest, AStyleLeavesAloneWhatItDoesNotName) {
    Environment.ApplyStyle(StyleGroupId::AvatarView, "Red", true);
    Environment.ApplyStyle(StyleGroupId::AvatarView, "Blue", true);
    EXPECT_EQ(Environment.GetColor(AvatarBackgroundColor), Color::FromHex(0x0000FF));
    EXPECT_EQ(Environment.GetColor(AvatarShadowColor), Color::FromHex(0x800000));

    ASSERT_EQ(Changes.size(), 2u);
    EXPECT_EQ(Changes[0].GroupId, StyleGroupId::AvatarView);
    EXPECT_THAT(Changes[0].PropertyIds, testing::UnorderedElementsAre(AvatarBackgroundColor, AvatarShadowColor));
    EXPECT_THAT(Changes[1].PropertyIds, testing::ElementsAre(AvatarBackgroundColor));
}

TEST_F(EnvironmentSystemTest, AStyleCanBeAppliedWithoutAWord) {
    Environment.ApplyStyle(StyleGroupId::AvatarView, "Red", false);
    EXPECT_EQ(Environment.GetColor(AvatarBackgroundColor), Color::FromHex(0xFF0000));
    EXPECT_TRUE(Changes.empty());
}

// An unknown name logs two warnings, an empty one only the second. The path with dots would lead
// to the defined Blue style, yet it is refused like any other unknown name.
TEST_F(EnvironmentSystemTest, AnUnknownStyleChangesNothing) {
    Environment.ApplyStyle(StyleGroupId::AvatarView, "Red", false);
    Environment.ApplyStyle(StyleGroupId::AvatarView, "Green", true);
    Environment.ApplyStyle(StyleGroupId::AvatarView, "../AvatarView/Blue", true);
    Environment.ApplyStyle(StyleGroupId::AvatarView, "", true);
    EXPECT_EQ(Environment.GetColor(AvatarBackgroundColor), Color::FromHex(0xFF0000));
    EXPECT_TRUE(Changes.empty());

    std::vector<std::string> warnings;
    for (const auto& line : Log.Lines()) warnings.push_back(line.Text);
    EXPECT_THAT(warnings,
                testing::ElementsAre("Style [Green] not present!", "Requested style is null: Green",
                                     "Style [../AvatarView/Blue] not present!",
                                     "Requested style is null: ../AvatarView/Blue", "Requested style is null: "));
}

TEST_F(EnvironmentSystemTest, AFaultInAStyleSpoilsNoMoreThanItsProperty) {
    Define("AvatarView/Half", R"({"AvatarBackgroundColor": "{nobody}", "AvatarShadowColor": "#00FF00"})");
    Define("AvatarView/Torn", R"({"AvatarBackgroundColor": )");
    // Read beforehand, because the value depends on what was applied earlier to the shared
    // instance.
    const Color background = Environment.GetColor(AvatarBackgroundColor);
    Environment.ApplyStyle(StyleGroupId::AvatarView, "Half", true);
    Environment.ApplyStyle(StyleGroupId::AvatarView, "Torn", true);
    EXPECT_EQ(Environment.GetColor(AvatarBackgroundColor), background);
    EXPECT_EQ(Environment.GetColor(AvatarShadowColor), Color::FromHex(0x00FF00));
    // Half still raises an event for its shadow colour. Torn breaks off in the middle of its JSON
    // and raises none; together they log two errors.
    EXPECT_EQ(Changes.size(), 1u);
    EXPECT_EQ(Log.Count(LogLevel::Error), 2);
}

}  // namespace
}  // namespace Tavrinomek::Core
