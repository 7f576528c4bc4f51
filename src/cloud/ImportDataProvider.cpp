/*
 * Reads the balance, styles and sign-in switches from the device's preferences, and draws test
 * accounts from the configuration. It keeps no state of its own; only reading the balance can also
 * write, when it moves an old entry to its new key.
 */
#include "cloud/ImportDataProvider.h"

#include "cloud/EternalConfig.h"
#include "core/Collections.h"
#include "core/PreferencesPlus.h"
#include "platform/device/Preferences.h"

namespace Tavrinomek::Common {

namespace {

constexpr const char* PlayerBalanceInt = "dcdl-ldr-player-balance";
constexpr const char* PlayerBalanceLongString = "dcdl-ldr-player-balance-long";
constexpr const char* AppStyles = "dcdl-ldr-player-app-styles";
constexpr const char* DicesStyle = "dcdl-ldr-player-dices-styles";
constexpr const char* PlayFabRandomMode = "dcdl-ldr-playfabl-random-mode";
constexpr const char* PlayFabIgnoreMode = "dcdl-ldr-playfabl-ignore-mode";

constexpr int64_t FirstBalance = 1000;
constexpr size_t LettersAfterTestId = 9;

}  // namespace

int64_t ImportDataProvider::GetPlayerBalance() {
    auto& preferences = Preferences::Instance();
    // If both keys exist, the newer one wins and the old entry is left alone.
    const bool isInOldForm = preferences.Has(PlayerBalanceInt) && !preferences.Has(PlayerBalanceLongString);
    if (isInOldForm) {
        // Written before the old entry is deleted, so that the balance is under at least one key
        // throughout. An old 250 is returned as 250 below; with neither key the answer is 1000.
        PreferencesPlus::SetLong(PlayerBalanceLongString, preferences.GetInt(PlayerBalanceInt));
        preferences.Delete(PlayerBalanceInt);
    }
    return PreferencesPlus::GetLong(PlayerBalanceLongString, FirstBalance);
}

std::set<std::string> ImportDataProvider::GetPlayerApplicationStyles() {
    return PreferencesPlus::GetStringSet(AppStyles);
}
std::set<std::string> ImportDataProvider::GetPlayerDominoesStyles() {
    return PreferencesPlus::GetStringSet(DicesStyle);
}

bool ImportDataProvider::IsPlayFabRandomModeEnabled() { return Preferences::Instance().GetInt(PlayFabRandomMode) == 1; }
bool ImportDataProvider::IsPlayFabIgnoreModeEnabled() { return Preferences::Instance().GetInt(PlayFabIgnoreMode) == 1; }
void ImportDataProvider::SetPlayFabRandomModeEnabled(bool isEnabled) {
    Preferences::Instance().SetInt(PlayFabRandomMode, isEnabled);
}
void ImportDataProvider::SetPlayFabIgnoreModeEnabled(bool isEnabled) {
    Preferences::Instance().SetInt(PlayFabIgnoreMode, isEnabled);
}

std::string ImportDataProvider::GetRandomPlayFabId() {
    const std::string entry = GetRandomElement(EternalConfig::Instance().RandomPlayFabIds);
    // Cuts the last nine characters: an entry of 25 keeps its first 16. The minimum stops the
    // unsigned subtraction from wrapping around, so an entry of nine or fewer, or none at all,
    // gives an empty text.
    return entry.substr(0, entry.size() - std::min(entry.size(), LettersAfterTestId));
}

}  // namespace Tavrinomek::Common
