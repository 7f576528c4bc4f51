#include "app/device/EcoSystem.h"

#include "core/Log.h"
#include "platform/base/Singletons.h"
#include "platform/canvas/Window.h"
#include "platform/device/Device.h"
#include "platform/device/Preferences.h"

namespace Tavrinomek::Core {

namespace {

constexpr const char* PrefsKey = "tk-c-e-es-eco-mode-enabled";

}  // namespace

EcoSystem& EcoSystem::Instance() { return Engine::Singletons::Get<EcoSystem>(); }

void EcoSystem::Initialize() { SetEcoEnabled(IsEcoModeEnabled()); }

void EcoSystem::SetEcoEnabled(bool isEnabled) {
    SetEcoModeEnabled(isEnabled);
    auto& window = Engine::Window::Instance();
    window.SetFrameRate(isEnabled ? 30 : 60);
    Log::PublicInfo(fmt::format("dcee-em: {} frames a second, the screen shows {}", window.FrameRate(),
                                Engine::Device::RefreshRate()));
}

bool EcoSystem::IsEcoModeEnabled() const { return Engine::Preferences::Instance().GetInt(PrefsKey) == 1; }

void EcoSystem::SetEcoModeEnabled(bool isEnabled) { Engine::Preferences::Instance().SetInt(PrefsKey, isEnabled); }

}  // namespace Tavrinomek::Core
