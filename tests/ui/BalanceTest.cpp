#include "platform/canvas/Canvas.h"
#include "tests/ui/WidgetTest.h"
#include "ui/views/BalanceView.h"
#include "ui/views/Winnings.h"

namespace Tavrinomek::Common {
namespace {

class BalanceTest : public WidgetTest {
protected:
    // Another page, on top of the others.
    BalanceView& OpenPage(int64_t balance) {
        auto& page = Open("<Canvas/><Balance/>");
        auto& view = *page.FindInChildren<BalanceView>();
        view.SetBalance(balance);
        _loop.RunFrame(Frame);
        return view;
    }
    static int Number(const BalanceView& view) { return std::stoi(view.Object().FindInChildren<Label>()->Text()); }

    void Win(int amount) { FlyToBalance({CurrencyId::Chips, amount}, _page->Rect()); }
};

TEST_F(BalanceTest, WinningsAreCountedWhenTheyArriveWheneverTheServerTells) {
    auto& view = OpenPage(100);
    EXPECT_EQ(Number(view), 100) << "the first number has nothing to count from";

    for (const bool isToldFirst : {true, false}) {
        const int before = Number(view);
        if (isToldFirst) view.SetBalance(before + 50);
        Win(50);
        _loop.RunFor(0.5);
        EXPECT_EQ(Number(view), before) << "still in the air";
        if (!isToldFirst) view.SetBalance(before + 50);
        int last = before;
        for (int i = 0; i < 100; ++i) {
            _loop.RunFrame(Frame);
            EXPECT_GE(Number(view), last);
            last = Number(view);
        }
        EXPECT_EQ(last, before + 50);
    }
}

TEST_F(BalanceTest, TheServerHasTheLastWord) {
    auto& view = OpenPage(100);
    Win(50);
    _loop.RunFor(0.5);
    view.SetBalance(30);
    _loop.RunFor(3);
    EXPECT_EQ(Number(view), 30) << "spent meanwhile, and never paid";
}

TEST_F(BalanceTest, APageThatClosesTakesNothingAlong) {
    auto& below = OpenPage(100);
    auto& dialog = OpenPage(100);
    const auto dialogPage = dialog.Object().Scene();
    below.SetBalance(150);
    dialog.SetBalance(150);
    Win(50);
    _loop.RunFor(0.4);
    Scenes::Instance().Unload(dialogPage).Forget();
    _loop.RunFor(2);
    EXPECT_EQ(Number(below), 150);
}

}  // namespace
}  // namespace Tavrinomek::Common
