/*
 * Fires random open and close requests at the scene manager and checks its state after each one.
 * Requests come from the test loop and also from inside the hooks of RestlessScene, so one can
 * arrive in the middle of another scene change. Each scene records its hooks as letters and checks
 * their order itself. CheckStage must hold even during a transition, CheckRest only after frames
 * have run without requests from the loop.
 */
#include <gtest/gtest.h>

#include "app/scenes/OpenSceneParams.h"
#include "app/scenes/SceneManager.h"
#include "app/scenes/SceneTransition.h"
#include "base/FrameLoop.h"
#include "base/Random.h"
#include "platform/scene/SceneObject.h"

namespace Tavrinomek::Core {
namespace {

using namespace Engine;

int Roll(int sides) { return Random::Instance().Range(0, sides); }

// One who opens and closes scenes at random.
void RequestSomething();

// A scene that spells its life: c)reated, e)nabled, s)tarted, n = entered, x = exit, d)isabled, z = destroyed. Its
// animations take up to three frames, and now and then it makes a request from inside a hook.
class RestlessScene : public SceneController, public ISceneTransition {
public:
    RestlessScene() { ++s_alive; }
    ~RestlessScene() override { --s_alive; }

    // CheckRest compares this count with the open scenes, so a scene that was closed but never
    // destroyed shows up.
    static inline int s_alive = 0;
    std::string Life;
    bool Lived(char hook) const { return Life.find(hook) != std::string::npos; }

    TransitionOperation SceneIn(const std::string&) override { return Animate(); }
    TransitionOperation SceneOut(const std::string&) override { return Animate(); }

protected:
    void OnCreateScene() override { Live('c'); }
    void OnEnableSecene() override { Live('e'); }
    void OnStartScene() override { Live('s'); }
    void OnEnteredScene() override { Live('n'); }
    void OnExitScene() override { Live('x'); }
    void OnDisableScene() override { Live('d'); }
    // The letter z is added first, so the check sees the whole life: "cesnxdz" passes with "dz",
    // and a scene that exits after it was disabled passes with "dxz".
    void OnDestroyScene() override {
        Live('z');
        EXPECT_TRUE(Life.ends_with("dz") || Life.ends_with("dxz")) << SceneName() << ": " << Life;  // x at the very end
    }
    void OnDialogResult(SceneController& dialog) override {
        EXPECT_TRUE(dialog.IsDestroyed());
        EXPECT_FALSE(Lived('x')) << SceneName() << " got a result while it leaves";
    }

private:
    // Each hook may run once, and n may not follow x. The letter is stored before the request is
    // made, since that request may call further hooks of this same scene, which must find it.
    void Live(char hook) {
        EXPECT_FALSE(Lived(hook)) << SceneName() << ": " << Life << hook;
        EXPECT_FALSE(hook == 'n' && Lived('x')) << SceneName() << ": " << Life << hook;
        Life += hook;
        const bool isOnStage = hook != 'z';
        if (isOnStage && Roll(20) == 0) RequestSomething();
    }
    // Roll(4) gives 0 to 3: zero completes at once, 3 waits 0.06 seconds, three frames of the loop
    // below. The lambda completes a copy of the operation, which must share its state with the
    // returned one.
    TransitionOperation Animate() {
        const int frames = Roll(4);
        if (frames == 0) return TransitionOperation::Completed();
        TransitionOperation operation;
        PostDelay([operation] { operation.Complete(); }, frames * 0.02f);
        return operation;
    }
};

const std::vector<std::string> Names{"Main", "Game",  "Lobby",    "Home",  "Shop",  "Tab",
                                     "Gift", "Inbox", "Settings", "Video", "About", "Quit"};

std::vector<RestlessScene*> OpenScenes() {
    std::vector<RestlessScene*> open;
    for (int i = 0; i < Scenes::Instance().Count(); ++i)
        for (const auto* root : Scenes::Instance().At(i).Roots()) open.push_back(root->Find<RestlessScene>());
    return open;
}

// With no scene open, three of the five cases do nothing. The name may already be in use and the
// chosen scene may already be leaving; the manager has to cope with both.
void RequestSomething() {
    auto& manager = SceneManager::Instance();
    const auto open = OpenScenes();
    RestlessScene* someone = open.empty() ? nullptr : open[Roll(int(open.size()))];
    const auto& name = Names[Roll(int(Names.size()))];
    switch (Roll(5)) {
        case 0: manager.OpenScene(OpenSceneParams::CreateParams(name).Create()); break;
        case 1:
            if (someone) manager.OpenScene(OpenSceneParams::CreateParams(name).SetParent(*someone).Create());
            break;
        case 2:
            if (someone) manager.OpenScene(OpenSceneParams::CreateDialogParams(name).SetParent(*someone).Create());
            break;
        case 3:
            manager.OpenScene(OpenSceneParams::CreateDialogParams(name).SetFullscreenDialog(Roll(3) == 0).Create());
            break;
        case 4:
            if (someone) someone->CloseScene();
            break;
    }
}

void CheckStage() {
    std::set<std::string> names;
    for (int i = 0; i < Scenes::Instance().Count(); ++i)
        EXPECT_TRUE(names.insert(Scenes::Instance().At(i).Name()).second) << "a scene is open twice";
    int roots = 0;
    for (RestlessScene* scene : OpenScenes()) {
        const auto& node = scene->Node();
        // A root on its way out may still stand beside its successor, so leaving nodes are not
        // counted.
        roots += !node.IsDialog && !node.ParentNode && !node.IsLeaving();
    }
    EXPECT_LE(roots, 1);
    EXPECT_TRUE(SceneManager::Instance().GetRootNode());
}

// What is left when nobody asks for anything any more.
void CheckRest() {
    const auto open = OpenScenes();
    EXPECT_EQ(RestlessScene::s_alive, int(open.size()));
    for (RestlessScene* scene : open) {
        const auto& node = scene->Node();
        EXPECT_EQ(node.State, SceneState::Started) << scene->SceneName();
        EXPECT_EQ(node.ActiveTransaction, TransactionVariant::None) << scene->SceneName();
        EXPECT_TRUE(scene->Lived('n') && !scene->Lived('x')) << scene->SceneName() << scene->Life;
        EXPECT_EQ(scene->SceneRenderer->SortingOrder(), node.Level);
        EXPECT_FALSE(node.ParentNode && node.ParentNode->IsEmpty()) << scene->SceneName() << " is an orphan";
        const bool isRoot = !node.IsDialog && !node.ParentNode;
        // Compares both ways: a root must be the manager's root node, and a dialog or child must
        // not be.
        EXPECT_EQ(isRoot, SceneManager::Instance().GetRootNode().get() == &node) << scene->SceneName();
    }
}

TEST(SceneStormTest, TenThousandRequestsLeaveOneRootAndEveryHookCalledOnce) {
    Random::Instance().Seed(7);
    for (const auto& name : Names)
        Scenes::Instance().Define(name, [](SceneObject& root) { root.AddComponent<RestlessScene>(); });
    SceneManager::Instance().OpenScene(OpenSceneParams::CreateParams("Main").Create());

    auto& loop = FrameLoop::Instance();
    for (int request = 0; request < 10000 && !testing::Test::HasFailure(); ++request) {
        RequestSomething();
        CheckStage();
        for (int frames = Roll(4); frames > 0; --frames) loop.RunFrame(0.02);
        if (request % 100 != 0) continue;
        // 200 frames are 4 seconds, time for animations of at most 0.06 seconds and for requests
        // made by hooks to run out. Request 0 is checked this way too.
        for (int frames = 0; frames < 200; ++frames) loop.RunFrame(0.02);
        CheckRest();
    }
}

}  // namespace
}  // namespace Tavrinomek::Core
