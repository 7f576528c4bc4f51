#include "app/scenes/SceneManager.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/scenes/OpenSceneParams.h"
#include "app/scenes/SceneTransition.h"
#include "base/FrameLoop.h"
#include "base/Log.h"
#include "base/Random.h"
#include "core/Bundle.h"
#include "platform/canvas/InputEvents.h"
#include "platform/scene/SceneObject.h"

namespace Tavrinomek::Core {
namespace {

using namespace Engine;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

using Events = std::vector<std::string>;

// A scene that keeps a diary of its hooks. Its animations end when the test says so, or at once.
class DiaryScene : public SceneController, public ISceneTransition {
public:
    using SceneController::SetSceneResult;

    static inline Events* s_events = nullptr;
    static inline std::set<std::string>* s_animated = nullptr;  // the names of scenes with animations
    TransitionOperation Animation = TransitionOperation::Completed();
    std::function<void()> OnResult = [] {};

    TransitionOperation SceneIn(const std::string& from) override { return Animate("in from " + from); }
    TransitionOperation SceneOut(const std::string&) override { return Animate("out"); }
    TransitionOperation SceneCovered(const std::string& by) override { return Animate("covered by " + by); }

protected:
    void OnCreateScene() override { Note("create"); }
    void OnDestroyScene() override { Note("destroy"); }
    void OnStartScene() override { Note("start"); }
    void OnResumeScene() override { Note("resume"); }
    void OnSceneFocus(bool hasFocus) override { Note(hasFocus ? "focus" : "no focus"); }
    void OnEnteredScene() override { Note("entered"); }
    void OnExitScene() override { Note("exit"); }
    void OnBackButtonPressed() override { Note("back"); }
    void OnReceiveSceneArgs() override { Note("args"); }
    void OnDialogResult(SceneController& dialog) override {
        Note("result of " + dialog.SceneName() + ": " + dialog.GetSceneResult<std::string>("none"));
        OnResult();
    }
    void OnChildHierarchyChanged(const SceneNodes& children) override {
        std::string names;
        for (const auto& child : children) names += " " + child->Endpoint();
        Note("children" + names);
    }

private:
    void Note(const std::string& event) {
        if (!s_events) return;  // the test is over
        s_events->push_back(SceneName() + " " + event);
        if (SceneName() == "Faulty") throw std::runtime_error("faulty hook: " + event);
    }
    TransitionOperation Animate(const std::string& what) {
        if (!s_animated->contains(SceneName())) return TransitionOperation::Completed();
        Note(what);
        return Animation = TransitionOperation();
    }
};

class SettingsScene : public DiaryScene {};

class SceneManagerTest : public testing::Test {
protected:
    SceneManagerTest() {
        DiaryScene::s_events = &_events;
        DiaryScene::s_animated = &_animated;
        for (const char* name :
             {"Main", "Game", "Home", "Shop", "Tab", "Settings", "Inbox", "Video", "About", "Faulty"})
            Scenes::Instance().Define(name, [](SceneObject& root) { root.AddComponent<DiaryScene>(); });
    }
    ~SceneManagerTest() override { DiaryScene::s_events = nullptr; }

    static DiaryScene* Find(const std::string& name) {
        for (const auto* root : Scenes::Instance().Find(name).Roots()) return root->Find<DiaryScene>();
        return nullptr;
    }
    bool Open(const std::string& name) { return _manager.OpenScene(OpenSceneParams::CreateParams(name).Create()); }
    bool OpenPage(const std::string& name, const std::string& parent) {
        return _manager.OpenScene(OpenSceneParams::CreateParams(name).SetParent(*Find(parent)).Create());
    }
    bool OpenDialog(const std::string& name, const std::string& parent = {}) {
        auto request = OpenSceneParams::CreateDialogParams(name);
        if (!parent.empty()) request.SetParent(*Find(parent));
        return _manager.OpenScene(request.Create());
    }
    void RunFrames(int count = 6) {
        for (int i = 0; i < count; ++i) _loop.RunFrame(0.02);
    }
    Events Take() { return std::exchange(_events, {}); }
    static int LevelOf(const std::string& name) { return Find(name)->SceneRenderer->SortingOrder(); }
    static Events Loaded() {
        Events names;
        for (int i = 0; i < Scenes::Instance().Count(); ++i) names.push_back(Scenes::Instance().At(i).Name());
        return names;
    }

    Events _events;
    std::set<std::string> _animated;
    FrameLoop& _loop = FrameLoop::Instance();
    SceneManager& _manager = SceneManager::Instance();
};

TEST_F(SceneManagerTest, TheFirstSceneEntersBeforeItIsCreatedOthersAfterTheirAnimation) {
    Scenes::Instance().Load("Main");
    RunFrames(1);
    EXPECT_THAT(Take(), ElementsAre("Main entered", "Main create", "Main start"));

    _animated = {"Main", "Game"};
    EXPECT_TRUE(Open("Game"));
    EXPECT_THAT(Take(), ElementsAre("Main exit", "Main out"));
    RunFrames();
    EXPECT_THAT(Take(), IsEmpty());
    EXPECT_TRUE(Find("Main")->SceneRenderer->IsEnabled());
    EXPECT_TRUE(Scenes::Instance().IsLeaving(Find("Main")->SceneId())) << "it would take touches";
    Find("Main")->Animation.Complete();
    RunFrames();
    EXPECT_THAT(Take(), ElementsAre("Game create", "Main covered by Game", "Game in from Main", "Game start"));
    EXPECT_TRUE(Find("Main")->SceneRenderer->IsEnabled()) << "it still fades";
    Find("Main")->Animation.Complete();
    Find("Game")->Animation.Complete();
    RunFrames();
    EXPECT_THAT(Take(), ElementsAre("Main destroy", "Game entered"));
    EXPECT_THAT(Loaded(), ElementsAre("Game"));
}

TEST_F(SceneManagerTest, PagesReplacePagesAndKeepTheDialogsOfTheirParent) {
    Open("Main");
    RunFrames();
    OpenPage("Home", "Main");
    RunFrames();
    OpenPage("Tab", "Home");
    RunFrames();
    OpenDialog("Video", "Home");
    EXPECT_FALSE(OpenDialog("Video"));
    RunFrames();
    OpenDialog("Settings", "Main");
    OpenDialog("Inbox");
    RunFrames();
    EXPECT_EQ(LevelOf("Main"), 0);
    EXPECT_EQ(LevelOf("Home"), -10);
    EXPECT_EQ(LevelOf("Tab"), -20);
    EXPECT_EQ(LevelOf("Video"), 138);
    EXPECT_EQ(LevelOf("Settings"), 148);
    EXPECT_EQ(LevelOf("Inbox"), 158);

    Take();
    OpenPage("Shop", "Main");
    EXPECT_THAT(Take(), ElementsAre("Video exit", "Home exit", "Tab exit", "Main children Settings Shop"));
    RunFrames();
    EXPECT_THAT(Loaded(), ElementsAre("Main", "Settings", "Inbox", "Shop"));

    Open("Game");
    RunFrames();
    EXPECT_THAT(Loaded(), ElementsAre("Inbox", "Game"));
}

TEST_F(SceneManagerTest, ADialogAnswersItsParentOnceItIsGone) {
    Open("Main");
    RunFrames();
    OpenDialog("Settings", "Main");
    OpenDialog("Inbox");
    Take();
    Find("Main")->CloseScene();  // a root scene stays
    RunFrames();
    const auto gone = _manager.WaitForNode([](const SceneNode& node) { return node.Endpoint() == "Settings"; });
    EXPECT_FALSE(gone.IsCompleted());
    Find("Settings")->SetSceneResult(std::string("saved"));
    Find("Settings")->CloseScene();
    Find("Settings")->CloseScene();
    Find("Inbox")->CloseScene();
    RunFrames();
    EXPECT_THAT(Take(), ElementsAre("Settings create", "Inbox create", "Settings entered", "Inbox entered",
                                    "Settings start", "Inbox start", "Settings exit", "Inbox exit", "Settings destroy",
                                    "Inbox destroy", "Main result of Settings: saved"));
    EXPECT_TRUE(gone.IsCompleted());

    // The first answer counts, also when it comes before the dialog is there.
    _animated = {"Settings"};
    OpenDialog("Settings", "Main");
    RunFrames();
    for (const std::string answer : {"first", "second"}) {
        Find("Settings")->SetSceneResult(answer);
        Find("Settings")->CloseScene();
    }
    Find("Settings")->Animation.Complete();
    RunFrames();
    Find("Settings")->Animation.Complete();
    RunFrames();
    EXPECT_EQ(Take().back(), "Main result of Settings: first");
    _animated.clear();

    // Nobody hears of it who is leaving as well.
    OpenDialog("Settings", "Main");
    RunFrames();
    OpenDialog("Video", "Settings");
    RunFrames();
    Take();
    Find("Settings")->CloseScene();
    RunFrames();
    EXPECT_EQ(Take().back(), "Main result of Settings: none");
}

TEST_F(SceneManagerTest, ADialogWhoseAnswerLeadsToAnotherScreenLeavesWithThePresentOne) {
    Open("Main");
    RunFrames();
    OpenDialog("Settings", "Main");
    RunFrames();
    Take();
    Find("Settings")->CloseWithScreen();
    RunFrames();
    EXPECT_THAT(Take(), ElementsAre("Main result of Settings: none", "Settings exit", "Settings destroy"));

    OpenDialog("Settings", "Main");
    Find("Main")->OnResult = [this] { Open("Game"); };
    RunFrames();
    Take();
    Find("Settings")->CloseWithScreen();
    EXPECT_THAT(Take(), ElementsAre("Main result of Settings: none", "Main exit", "Settings exit"));
    RunFrames();
    EXPECT_THAT(Loaded(), ElementsAre("Game"));
}

TEST_F(SceneManagerTest, NoFrameIsEmptyBetweenTwoScenes) {
    const auto isShown = [](const std::string& name) {
        const auto* scene = Find(name);
        return scene && scene->SceneRenderer->IsOn();
    };
    Open("Main");
    RunFrames();
    OpenPage("Home", "Main");
    RunFrames();
    OpenPage("Shop", "Main");
    for (int frame = 0; frame < 6; ++frame) {
        RunFrames(1);
        EXPECT_TRUE(isShown("Home") || isShown("Shop")) << frame;
    }
    Open("Game");
    for (int frame = 0; frame < 6; ++frame) {
        RunFrames(1);
        EXPECT_TRUE(isShown("Main") || isShown("Game")) << frame;
    }
}

TEST_F(SceneManagerTest, RequestsAtABadMomentAreRefused) {
    _animated = {"Home", "Settings"};
    EXPECT_TRUE(Open("Main"));
    EXPECT_FALSE(Open("Main"));
    EXPECT_FALSE(Open("Game"));  // the screen to replace isn't there yet
    EXPECT_TRUE(OpenDialog("Inbox"));
    RunFrames();

    EXPECT_TRUE(OpenPage("Home", "Main"));
    RunFrames();
    EXPECT_FALSE(OpenPage("Shop", "Main"));
    EXPECT_FALSE(Open("Game"));
    EXPECT_TRUE(OpenDialog("Video", "Main"));
    Find("Home")->Animation.Complete();
    RunFrames();

    EXPECT_TRUE(OpenDialog("Settings", "Main"));
    RunFrames();
    Find("Settings")->CloseScene();  // still entering: it leaves when it is there
    Find("Settings")->Animation.Complete();
    RunFrames();
    EXPECT_FALSE(OpenDialog("About", "Main"));
    EXPECT_TRUE(OpenDialog("About"));
    Find("Settings")->Animation.Complete();
    RunFrames();

    const LogCapture log;
    EXPECT_FALSE(Open(""));
    EXPECT_FALSE(Open("Nowhere"));
    EXPECT_THAT(Loaded(), ElementsAre("Main", "Inbox", "Home", "Video", "About"));
}

TEST_F(SceneManagerTest, ASceneThatIsReplacedWhileItEntersOnlyLeaves) {
    _animated = {"Main"};
    Open("Main");
    RunFrames(1);
    EXPECT_TRUE(Open("Game"));
    for (int animation = 0; animation < 2; ++animation) {
        RunFrames(1);
        Find("Main")->Animation.Complete();
        RunFrames();
    }
    EXPECT_THAT(Take(),
                ElementsAre("Main create", "Main in from ", "Main start", "Main exit", "Main out", "Game create",
                            "Main covered by Game", "Game start", "Game entered", "Main destroy"));
}

TEST_F(SceneManagerTest, AFailureLeavesAWayOn) {
    const LogCapture log;
    Scenes::Instance().Define("Broken", [](SceneObject&) { throw std::runtime_error("torn file"); });
    Scenes::Instance().Define("Bare", [](SceneObject& root) { root.AddChild("nothing"); });
    Open("Faulty");
    RunFrames();
    EXPECT_THAT(Take(), ElementsAre("Faulty create", "Faulty entered", "Faulty start"));
    EXPECT_FALSE(Open("Broken"));
    RunFrames();
    EXPECT_THAT(Take(), IsEmpty()) << "a scene left for one that can't be made";
    for (const char* name : {"Bare", "Main"}) {
        EXPECT_TRUE(Open(name)) << name;
        RunFrames();
    }
    EXPECT_TRUE(log.Contains("torn file"));
    EXPECT_TRUE(log.Contains("Scene [Bare] has no SceneController!"));
    EXPECT_THAT(Take(), ElementsAre("Faulty exit", "Faulty destroy", "Main create", "Main entered", "Main start"));
    EXPECT_THAT(Loaded(), ElementsAre("Main"));
}

TEST_F(SceneManagerTest, AFullscreenDialogHidesAllOthers) {
    Open("Main");
    RunFrames();
    OpenDialog("Inbox");
    _manager.OpenScene(OpenSceneParams::CreateDialogParams("Video").SetFullscreenDialog(true).Create());
    RunFrames();
    EXPECT_FALSE(Find("Main")->SceneRenderer->IsEnabled());
    EXPECT_FALSE(Find("Inbox")->SceneRenderer->IsEnabled());
    EXPECT_TRUE(Find("Video")->SceneRenderer->IsEnabled());
    Find("Video")->CloseScene();
    EXPECT_TRUE(Find("Main")->SceneRenderer->IsEnabled());
    EXPECT_TRUE(Find("Inbox")->SceneRenderer->IsEnabled());
}

TEST_F(SceneManagerTest, TheBackKeyGoesToTheTopmostScene) {
    const auto pressBack = [&] {
        Take();
        InputEvents::Instance().Send(KeyEvent{Key::Escape});
        InputEvents::Instance().Send(KeyEvent{.Which = Key::Escape, .IsRepeated = true});
        return Take();
    };
    OpenDialog("Inbox");
    RunFrames();
    Open("Main");
    RunFrames();
    OpenPage("Home", "Main");
    RunFrames();
    EXPECT_THAT(pressBack(), ElementsAre("Inbox back"));
    OpenDialog("Settings", "Main");
    RunFrames();
    EXPECT_THAT(pressBack(), ElementsAre("Settings back"));
    Find("Settings")->CloseScene();
    Find("Inbox")->CloseScene();
    RunFrames();
    EXPECT_THAT(pressBack(), ElementsAre("Main back"));
}

TEST_F(SceneManagerTest, ArgumentsReachOpenScenes) {
    const auto args = std::make_shared<Bundle>();
    EXPECT_FALSE(_manager.CanReplaceSceneArgs("Main"));
    Open("Main");
    EXPECT_FALSE(_manager.CanReplaceSceneArgs("Main"));
    RunFrames();
    EXPECT_TRUE(Find("Main")->Args());
    Take();
    _manager.ReplaceSceneArgs("Main", args);
    EXPECT_EQ(Find("Main")->Args(), args);
    EXPECT_THAT(Take(), ElementsAre("Main args"));
    _manager.ReplaceSceneArgs("Main", nullptr);
    EXPECT_FALSE(Find("Main")->Args());
}

Task<> FocusBeforeTheFirstFrame(SceneLoad load) {
    co_await load.Loaded();
    Scenes::Instance().NotifyFocus(true);
}

TEST_F(SceneManagerTest, ScenesHearOfTheFocusAndResumeOnceStarted) {
    FocusBeforeTheFirstFrame(Scenes::Instance().Load("Main")).Forget();
    RunFrames();
    EXPECT_THAT(Take(), ElementsAre("Main entered", "Main create", "Main focus", "Main start"));
    Scenes::Instance().NotifyFocus(false);
    Scenes::Instance().NotifyFocus(true);
    EXPECT_THAT(Take(), ElementsAre("Main no focus", "Main resume", "Main focus"));

    Scenes::Instance().NotifyFocus(false);
    Open("Game");
    RunFrames();
    EXPECT_THAT(Take(), Contains("Game no focus")) << "it opens while nobody looks";

    Open("Main");
    Scenes::Instance().NotifyFocus(true);
    EXPECT_THAT(Take(), Not(Contains("Game focus"))) << "it has left";
}

TEST_F(SceneManagerTest, PostedActionsEndWithTheirScene) {
    Open("Main");
    RunFrames();
    auto& main = *Find("Main");
    std::string done;
    main.Post([&] { done += "next "; });
    main.PostDelay([&] { done += "now "; }, 0);
    main.PostDelay([&] { done += "later "; }, 0.1f);
    main.PostDelay([&] { done += "never "; }, 0.5f);
    main.Post({});
    EXPECT_EQ(done, "");
    RunFrames(1);
    EXPECT_EQ(done, "next now ");
    RunFrames(5);
    Open("Game");
    RunFrames(50);
    EXPECT_EQ(done, "next now later ");
}

TEST(TransitionOperationTest, TellsEverybodyOnce) {
    int heard = 0;
    const TransitionOperation operation;
    operation.OnCompleted().Subscribe(Bind([&] { ++heard; }));
    operation.OnCompleted().Subscribe(Bind([&] { ++heard; }))->Dispose();
    EXPECT_FALSE(operation.IsCompleted());
    operation.Complete();
    operation.OnCompleted().Subscribe(Bind([&] { ++heard; }));
    operation.Complete();
    EXPECT_TRUE(operation.IsCompleted());
    EXPECT_EQ(heard, 2);
}

TEST_F(SceneManagerTest, RequestsNameTheSceneOfAClassAndItsPlace) {
    const auto page = OpenSceneParams::CreateParams<SettingsScene>().Create();
    EXPECT_EQ(page.Endpoint, "Settings");
    EXPECT_FALSE(page.IsDialog || page.IsChild() || page.SceneArgs);
    Open("Main");
    RunFrames();
    auto builder = OpenSceneParams::CreateDialogParams<SettingsScene>();
    EXPECT_TRUE(builder.Create().IsGlobalDialog());
    const auto dialog = builder.SetParent(*Find("Main")).SetFullscreenDialog(true).Create();
    EXPECT_TRUE(dialog.IsDialog && dialog.IsFullscreenDialog && dialog.IsChild() && !dialog.IsGlobalDialog());
    EXPECT_EQ(dialog.Endpoint, "Settings");
}

}  // namespace
}  // namespace Tavrinomek::Core
