/*
 * Keeps the eco choice in the preferences and sets the window's frame rate by it. The constructor
 * applies the kept choice, so the first use of Instance already sets the rate.
 */
#include "app/device/EcoSystem.h"

#include "base/Singletons.h"
#include "core/Log.h"
#include "platform/canvas/Window.h"
#include "platform/device/Device.h"
#include "platform/device/Preferences.h"

namespace Tavrinomek::Core {

namespace {

constexpr const char* PrefsKey = "tk-c-e-es-eco-mode-enabled";

}  // namespace

EcoSystem& EcoSystem::Instance() { return Singletons::Get<EcoSystem>(); }

void EcoSystem::Initialize() { SetEcoEnabled(IsEcoModeEnabled()); }

// Stores and applies; SetEcoModeEnabled alone leaves the frame rate as it is until the next
// Initialize.
void EcoSystem::SetEcoEnabled(bool isEnabled) {
    SetEcoModeEnabled(isEnabled);
    auto& window = Window::Instance();
    window.SetFrameRate(isEnabled ? 30 : 60);
    Log::PublicInfo(
        fmt::format("dcee-em: {} frames a second, the screen shows {}", window.FrameRate(), Device::RefreshRate()));
}

bool EcoSystem::IsEcoModeEnabled() { return Preferences::Instance().GetInt(PrefsKey) == 1; }

void EcoSystem::SetEcoModeEnabled(bool isEnabled) { Preferences::Instance().SetInt(PrefsKey, isEnabled); }

}  // namespace Tavrinomek::Core
