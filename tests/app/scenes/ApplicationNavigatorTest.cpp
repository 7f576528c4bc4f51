#include "app/scenes/ApplicationNavigator.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/FrameLoop.h"
#include "base/Log.h"
#include "core/Bundle.h"
#include "platform/scene/SceneObject.h"

namespace Tavrinomek::Core {
namespace {

// Shows the page that its arguments name.
class PagedScene : public SceneController {
public:
    static inline std::string s_shown;

protected:
    void OnCreateScene() override { ShowPage(); }
    void OnDestroyScene() override {}
    void OnReceiveSceneArgs() override { ShowPage(); }

private:
    void ShowPage() { s_shown += SceneName() + "/" + Args()->Get<std::string>("page", "-") + " "; }
};

class NavigatorTest : public testing::Test, protected ApplicationNavigator {
protected:
    NavigatorTest() {
        for (const char* name : {"Menu", "Game"})
            Scenes::Instance().Define(name, [](SceneObject& root) { root.AddComponent<PagedScene>(); });
    }
    void Go(const std::string& endpoint, const std::string& page) {
        auto args = std::make_shared<Bundle>();
        args->Set("page", page);
        OpenScene(endpoint, args);
    }
    static std::string Shown() {
        FrameLoop::Instance().RunFor(0.2);
        return std::exchange(PagedScene::s_shown, {});
    }
};

TEST_F(NavigatorTest, GoesBackToWhereThePlayerWas) {
    Go("Menu", "home");
    Go("Game", "too early");  // refused, and so not remembered
    EXPECT_EQ(Shown(), "Menu/home ");
    EXPECT_EQ(BackStackEntriesCount(), 0);
    Go("Menu", "shop");
    Go("Game", "draw");
    EXPECT_EQ(Shown(), "Menu/shop Game/draw ");
    EXPECT_EQ(BackStackEntriesCount(), 2);

    GoBack();
    GoBack();  // refused: the entry waits for the next time
    EXPECT_EQ(Shown(), "Menu/shop ");
    GoBack();
    GoBack();
    EXPECT_EQ(Shown(), "Menu/home ");

    Go("Menu", "shop");
    ClearHistory();
    GoBack();
    Go("Game", "draw");
    EXPECT_EQ(Shown(), "Menu/shop Game/draw ");
    EXPECT_EQ(BackStackEntriesCount(), 1);
}

TEST_F(NavigatorTest, APlaceThatCannotBeMadeIsNotRemembered) {
    const LogCapture log;
    Scenes::Instance().Define("Torn", [](SceneObject&) { throw std::runtime_error("torn file"); });
    Go("Menu", "home");
    Shown();
    Go("Game", "draw");
    Shown();
    Go("Torn", "");
    GoBack();
    EXPECT_EQ(Shown(), "Menu/home ");
}

}  // namespace
}  // namespace Tavrinomek::Core
