#include "app/device/CopiedNotice.h"

#include "platform/base/Clock.h"
#include "platform/device/ShareSheet.h"
#include "platform/scene/Fields.h"
#include "platform/scene/SceneFile.h"
#include "platform/scene/Scenes.h"

namespace Tavrinomek::Core {

ENGINE_COMPONENT(CopiedNotice)

namespace {

constexpr int AboveAllScenes = 1'000'000;
constexpr float FadeSeconds = 0.25f;
constexpr float SecondsToRead = 2.5f;

}  // namespace

void CopiedNotice::ShowWhenShared() {
    Engine::ShareSheet::Instance().OnCopied = [](const std::string&, const std::string&) { Show(); };
}

void CopiedNotice::Show() {
    auto& screen = Engine::Scenes::Instance().CreateRoot("CopiedNotice");
    screen.Rect().SetSizeDelta(Engine::UIRect::CanvasSize);
    screen.AddComponent<Engine::Canvas>().SetSortingOrder(AboveAllScenes);
    Engine::SceneFile::CreateWidget("CopiedNotice", screen);
}

Engine::Routine CopiedNotice::ComeAndGo() {
    co_await FadeTo(1);
    co_await Engine::Wait::RealSeconds(SecondsToRead);
    co_await FadeTo(0);
    Object().Parent()->Destroy();
}

Engine::Routine CopiedNotice::FadeTo(float opacity) {
    const float start = _group->Opacity();
    for (float progress = 0; progress < 1;) {
        co_await Engine::Wait::Frame();
        progress += Engine::Clock::Instance().RealDeltaTime() / FadeSeconds;
        _group->SetOpacity(Engine::Lerp(start, opacity, Engine::Clamp01(progress)));
    }
}

}  // namespace Tavrinomek::Core
