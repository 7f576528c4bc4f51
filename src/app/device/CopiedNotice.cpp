/*
 * Waits for the share sheet to report a copy, then puts a widget on a canvas of its own, which
 * plays its entry, stays and removes itself.
 */
#include "app/device/CopiedNotice.h"

#include "platform/canvas/Canvas.h"
#include "platform/scene/SceneFile.h"
#include "platform/scene/Scenes.h"
#include "platform/services/ShareSheet.h"

namespace Tavrinomek::Core {

ENGINE_COMPONENT(CopiedNotice)

namespace {

constexpr int AboveAllScenes = 1'000'000;
constexpr float SecondsToRead = 2.5f;

}  // namespace

void CopiedNotice::ShowWhenShared() {
    ShareSheet::Instance().OnCopied = [](const std::string&, const std::string&) { Show(); };
}

void CopiedNotice::Show() {
    auto& screen = Scenes::Instance().CreateRoot("CopiedNotice");
    screen.AddComponent<Canvas>().SetSortingOrder(AboveAllScenes);
    SceneFile::CreateWidget("CopiedNotice", screen);
}

Routine CopiedNotice::ComeAndGo() {
    co_await _enterAnimation->Begin();
    co_await Wait::RealSeconds(SecondsToRead);
    co_await _exitAnimation->Begin();
    // The parent is the root that Show made; destroying only this object would leave an empty
    // canvas behind.
    Object().Parent()->Destroy();
}

}  // namespace Tavrinomek::Core
