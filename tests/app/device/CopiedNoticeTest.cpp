#include "app/device/CopiedNotice.h"

#include <gtest/gtest.h>

#include "base/FrameLoop.h"
#include "platform/canvas/Canvas.h"
#include "platform/canvas/Label.h"
#include "platform/canvas/Window.h"
#include "platform/scene/Scenes.h"
#include "platform/services/ShareSheet.h"

namespace Tavrinomek::Core {
namespace {

TEST(CopiedNotice, SaysThatTheLinkLiesInTheClipboardAndGoes) {
    CopiedNotice::ShowWhenShared();
    ShareSheet::Instance().Share("Invite", "Play with me", "https://example.org/?lobby=1");
    EXPECT_EQ(Window::Instance().ClipboardText(), "Play with me\nhttps://example.org/?lobby=1");

    const auto labels = [] {
        std::vector<const Label*> found;
        for (auto* root : Scenes::Instance().Roots())
            for (auto* label : root->FindAllInChildren<Label>()) found.push_back(label);
        return found;
    };
    auto& loop = FrameLoop::Instance();
    loop.RunFor(1);
    ASSERT_EQ(labels().size(), 1u);
    EXPECT_FALSE(labels().front()->Text().empty());
    EXPECT_FLOAT_EQ(labels().front()->Object().Parent()->Find<CanvasGroup>()->Opacity(), 1);
    loop.RunFor(3);
    EXPECT_TRUE(labels().empty());
}

}  // namespace
}  // namespace Tavrinomek::Core
