#include "platform/scene/SceneFile.h"
#include "tests/ui/WidgetTest.h"
#include "ui/buttons/AbstractButton.h"

namespace Tavrinomek::Common {

class TestButton : public AbstractButton {
public:
    std::string Seen;
    void ShowProgress(float seconds) {
        StartContinuesAction(
            seconds, 0, [this](float progress) { Seen += fmt::format("{:.2f} ", progress); },
            [this] { Seen += "end"; });
    }

    BOOST_DESCRIBE_CLASS(TestButton, (AbstractButton), (), (), ())
};
ENGINE_COMPONENT(TestButton)

namespace {

class ButtonsTest : public WidgetTest {};

TEST_F(ButtonsTest, SinkUnderTheFingerAtOnceAndTellTheirListener) {
    Open(R"(<TestButton size="200, 100"><also><Button/></also><Shape id="_face" size="200, 90"/></TestButton>)");
    auto& button = Find<TestButton>();
    auto& face = button.Object().Children().front()->Rect();
    int clicks = 0;
    button.OnClickListener = [&] {
        ++clicks;
        button.OnClickListener = [&](AbstractButton& clicked) { clicks += &clicked == &button ? 10 : 1000; };
    };

    Down({50, 0});
    EXPECT_LT(face.AnchoredPosition().Y, -1);
    _loop.RunFor(0.2);
    EXPECT_EQ(face.AnchoredPosition().Y, -8);
    Up({50, 0});
    _loop.RunFor(0.2);
    EXPECT_EQ(face.AnchoredPosition().Y, 0);
    EXPECT_EQ(clicks, 1);
    Tap({50, 0});
    EXPECT_EQ(clicks, 11) << "a new listener takes the place of the one that set it";

    button.SetInteractable(false);
    Tap({50, 0});
    EXPECT_EQ(clicks, 11);
    EXPECT_GT(face.AnchoredPosition().Y, -0.1);

    button.SetInteractable(true);
    Down({50, 0});
    button.Object().SetActive(false);
    EXPECT_EQ(face.AnchoredPosition().Y, 0) << "what is hidden while it is pressed comes back unpressed";
}

TEST_F(ButtonsTest, ComeAndGoWithBothAnimationsOrWithNone) {
    Resources::Instance().Define(ResourceKind::Widget, "HalfShown", R"(
        <TestButton enterAnimation="_enter"><EmptyAnimation id="_enter"/></TestButton>)");
    EXPECT_EQ(SceneFile::Check(ResourceKind::Widget, "HalfShown").size(), 1);

    Open(R"(<TestButton content="_content" visible="false"><Shape id="_content"/></TestButton>)");
    const auto& content = *Find<TestButton>().Object().Children().front();
    EXPECT_FALSE(content.IsActive());
    Find<TestButton>().Show();
    EXPECT_TRUE(content.IsActive());
}

TEST_F(ButtonsTest, RunMotionsToTheirEnd) {
    Open("<TestButton/>");
    auto& button = Find<TestButton>();
    const auto run = [&](float seconds) {
        button.ShowProgress(seconds);
        _loop.RunFor(1);
        return std::exchange(button.Seen, {});
    };
    EXPECT_EQ(run(0.05f), "0.33 0.67 1.00 end");
    EXPECT_EQ(run(0), "1.00 end");
    button.ShowProgress(1);
    button.Object().Destroy();
    _loop.RunFor(1);
}

}  // namespace
}  // namespace Tavrinomek::Common
