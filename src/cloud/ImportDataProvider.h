// What an older game has left on this device, and two switches for trying out the sign-in.
#pragma once

#include <cstdint>
#include <set>
#include <string>

namespace Tavrinomek::Common {

struct ImportDataProvider {
    static int64_t GetPlayerBalance();
    static std::set<std::string> GetPlayerApplicationStyles();
    static std::set<std::string> GetPlayerDominoesStyles();

    static bool IsPlayFabRandomModeEnabled();  // as somebody new every time
    static bool IsPlayFabIgnoreModeEnabled();  // without the account of the older game
    static void SetPlayFabRandomModeEnabled(bool isEnabled);
    static void SetPlayFabIgnoreModeEnabled(bool isEnabled);

    // One of the test accounts in the configuration; empty when there is none.
    static std::string GetRandomPlayFabId();
};

}  // namespace Tavrinomek::Common
