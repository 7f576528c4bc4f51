/*
 * Checks how long the application and its view models live. The application is made by Initialize
 * and ends with its handler's scene object, while a view model lives from the first request to the
 * last release. Application and Model count their own endings, so the tests can see when they
 * come.
 */
#include <gtest/gtest.h>

#include "base/FrameLoop.h"
#include "base/Log.h"
#include "core/TKApplication.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Scenes.h"

namespace Tavrinomek::Core {
namespace {

struct Application final : IApplication {
    void OnCreate() override { WasReachable = TKApplication::Instance().get() == this; }
    void OnDestroy() override { ++Ends; }

    bool WasReachable = false;
    int Ends = 0;
};

TEST(TKApplication, ThereIsOneFromItsStartToTheEndOfTheEngine) {
    EXPECT_EQ(TKApplication::Instance(), nullptr);
    TKApplication::Initialize<Application>();
    // This pointer keeps the application alive after the engine has let go of it, so that Ends can
    // still be read.
    const auto application = std::static_pointer_cast<Application>(TKApplication::Instance());
    EXPECT_TRUE(application->WasReachable);
    EXPECT_THROW(TKApplication::Initialize<Application>(), std::logic_error);
    EXPECT_EQ(Scenes::Instance().Roots().size(), 1u);

    // The end comes with the frame that follows, not necessarily with this call.
    TKApplication::Handler()->Object().Destroy();
    FrameLoop::Instance().RunFrame(0.1);
    EXPECT_EQ(application->Ends, 1);
    EXPECT_EQ(TKApplication::Instance(), nullptr);
}

struct Model final : IViewModel {
    void OnCreate(IApplication*) override { ++s_living; }
    void OnDestroy() override { --s_living; }
    static inline int s_living = 0;
};

TEST(TKApplication, AViewModelLivesWhileSomebodyHoldsIt) {
    const LogCapture log;
    // Only the addresses matter: they tell the two holders of the model apart. It lives on after
    // the first is gone and ends with the second.
    const int a = 0, b = 0;
    const auto model = TKApplication::GetViewModel<Model>(&a);
    EXPECT_EQ(TKApplication::GetViewModel<Model>(&a), model);
    EXPECT_EQ(TKApplication::GetViewModel<Model>(&b), model);
    TKApplication::ReleaseViewModel<Model>(&a);
    EXPECT_EQ(Model::s_living, 1);
    TKApplication::ReleaseViewModel<Model>(&b);
    EXPECT_EQ(Model::s_living, 0);
    EXPECT_EQ(log.Lines().size(), 0u);

    // A release too many and a request without a holder are written to the log and throw nothing.
    TKApplication::ReleaseViewModel<Model>(&b);
    EXPECT_EQ(TKApplication::GetViewModel<Model>(nullptr), nullptr);
    EXPECT_TRUE(log.Contains("viewModel is null: release "));
    EXPECT_TRUE(log.Contains("instigator is null: request "));
}

}  // namespace
}  // namespace Tavrinomek::Core
