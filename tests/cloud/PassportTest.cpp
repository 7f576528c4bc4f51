#include <gmock/gmock.h>

#include "cloud/ClientData.h"
#include "cloud/DominoesAuthPassportProvider.h"
#include "cloud/ImportDataProvider.h"
#include "platform/device/Device.h"
#include "platform/device/Preferences.h"
#include "tests/base/Waiting.h"

namespace Tavrinomek::Common {
namespace {

AuthorizationForm GetPassport(ProfileOfSettings::Settings profile = {}) {
    return Await(
        std::make_shared<DominoesAuthPassportProvider>(std::make_shared<ProfileOfSettings>(profile))->GetPassport());
}

TEST(Passport, TellsWhatAnOlderGameHasLeft) {
    EXPECT_EQ(GetPassport().import.chips, 1000);
    EXPECT_EQ(GetPassport().deviceId, Device::Id());

    auto& preferences = Preferences::Instance();
    preferences.SetInt("dcdl-ldr-player-balance", 250);
    preferences.SetText("dcdl-ldr-player-dices-styles", "Wood|Ice|");
    for (int i = 0; i < 2; ++i) EXPECT_EQ(GetPassport().import.chips, 250);
    EXPECT_FALSE(preferences.Has("dcdl-ldr-player-balance"));
    EXPECT_THAT(GetPassport().import.dominoesStyle, testing::ElementsAre("Ice", "Wood"));

    preferences.SetText("dcdl-ldr-player-balance-long", "a lot");
    EXPECT_EQ(GetPassport().import.chips, 0);
}

TEST(Passport, NamesTheAccountOfTheOlderGame) {
    const ProfileOfSettings::Settings known{.Account = {"old-7", "Ann", "Fox"}};
    ProfileOfSettings::Settings broken = known;
    broken.Fails = true;
    EXPECT_EQ(GetPassport(broken).playFabId, "");
    EXPECT_EQ(ClientData::PlayFabId(), "");

    const auto passport = GetPassport(known);
    EXPECT_EQ(passport.playFabId + passport.displayName + passport.avatarUrl, "old-7AnnFox");
    EXPECT_EQ(ClientData::PlayFabId(), "old-7");

    ImportDataProvider::SetPlayFabRandomModeEnabled(true);
    const auto random = GetPassport(known);
    EXPECT_THAT(random.deviceId, testing::EndsWith("-sandbox"));
    EXPECT_NE(random.deviceId, GetPassport(known).deviceId);
    EXPECT_EQ(random.playFabId + random.displayName, "") << "no test accounts are configured";

    ImportDataProvider::SetPlayFabRandomModeEnabled(false);
    ImportDataProvider::SetPlayFabIgnoreModeEnabled(true);
    EXPECT_EQ(GetPassport(known).displayName, "");
}

}  // namespace
}  // namespace Tavrinomek::Common
