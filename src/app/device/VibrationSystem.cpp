/*
 * Passes vibrations on to the haptics and keeps the player's choice. Switching and keeping are
 * separate here: SetVibroEnabled acts at once but is not stored, SetVibroModeEnabled is stored but
 * acts only with the next Initialize.
 */
#include "app/device/VibrationSystem.h"

#include "base/EnumName.h"
#include "base/Singletons.h"
#include "core/Log.h"
#include "platform/device/Haptics.h"
#include "platform/device/Preferences.h"

namespace Tavrinomek::Core {

namespace {

constexpr const char* VibrationKey = "tk-c-e-es-vibro-mode-enabled";

}  // namespace

VibrationSystem& VibrationSystem::Instance() { return Singletons::Get<VibrationSystem>(); }

void VibrationSystem::Initialize() { SetVibroEnabled(IsVibroModeEnabled()); }

void VibrationSystem::SetVibroEnabled(bool isEnabled) { Haptics::Instance().SetEnabled(isEnabled); }

bool VibrationSystem::IsVibroModeEnabled() const { return Preferences::Instance().GetInt(VibrationKey) == 1; }

void VibrationSystem::SetVibroModeEnabled(bool isEnabled) { Preferences::Instance().SetInt(VibrationKey, isEnabled); }

void VibrationSystem::Play(VibrationId id) {
    // Indexed by the value of VibrationId, so Normal, 1, is Medium; a new id needs its entry here.
    static constexpr Impact impacts[] = {Impact::Light, Impact::Medium, Impact::Heavy};
    Haptics::Instance().Play(impacts[int(id)]);
    Log::Info("vbirate: " + EnumName(id));
}

}  // namespace Tavrinomek::Core
