/*
 * Checks what a passport tells the cloud at sign-in: the device's id, what an older game has left
 * in the preferences, and the older game's account. GetPassport asks a new provider each time, so
 * whatever stays the same between two passports comes from the preferences, the singletons or
 * ClientData. The tests therefore change those first and then ask again.
 */
#include <gmock/gmock.h>

#include "base/Singletons.h"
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
    // With nothing left by an older game, the passport names 1000 chips.
    EXPECT_EQ(GetPassport().import.chips, 1000);
    EXPECT_EQ(GetPassport().deviceId, Device::Id());

    auto& preferences = Preferences::Instance();
    preferences.SetInt("dcdl-ldr-player-balance", 250);
    preferences.SetText("dcdl-ldr-player-dices-styles", "Wood|Ice|");
    // The old balance is gone from its preference afterwards, yet the second passport has to name
    // the same 250 chips. A sign-in that is repeated loses nothing.
    for (int i = 0; i < 2; ++i) EXPECT_EQ(GetPassport().import.chips, 250);
    EXPECT_FALSE(preferences.Has("dcdl-ldr-player-balance"));
    // The saved text is split at the bars, the empty piece after the last bar is dropped, and the
    // names come out sorted.
    EXPECT_THAT(GetPassport().import.dominoesStyle, testing::ElementsAre("Ice", "Wood"));

    // The long balance goes before the 250 chips found earlier, and text that is no number counts
    // as 0.
    preferences.SetText("dcdl-ldr-player-balance-long", "a lot");
    EXPECT_EQ(GetPassport().import.chips, 0);
}

// What one server knows opens no account on another. Only who has learned the device's id earlier goes on with it.
TEST(Passport, EveryServerOnAnotherMachineGetsAnIdOfItsOwn) {
    Preferences::Instance().SetText("tk-c-a-d-h-f-fcp-host", "http://192.168.0.7:28711");
    const auto idAt = [](const std::string& host) {
        Singletons::Set(std::make_shared<DefaultHostProvider>(host));
        return GetPassport().deviceId;
    };
    const std::string known = Device::Id();
    const std::string ids[] = {idAt("http://127.0.0.1:28711"), idAt("http://192.168.0.7:28711"), idAt("https://a.org"),
                               idAt("https://b.org")};
    EXPECT_THAT(ids, testing::ElementsAre(known, known, testing::Ne(known),
                                          testing::AllOf(testing::Ne(known), testing::Ne(ids[2]))));
    EXPECT_EQ(idAt("https://a.org"), ids[2]);
    DefaultHostProvider::Instance().SetActiveHost("https://moved.a.org");
    EXPECT_EQ(idAt("https://a.org"), ids[2]);
}

TEST(Passport, NamesTheAccountOfTheOlderGame) {
    const ProfileOfSettings::Settings known{.Account = {"old-7", "Ann", "Fox"}};
    ProfileOfSettings::Settings broken = known;
    broken.Fails = true;
    // A failing account service does not fail the passport. It only leaves the account out, and
    // ClientData learns no id either.
    EXPECT_EQ(GetPassport(broken).playFabId, "");
    EXPECT_EQ(ClientData::PlayFabId(), "");

    const auto passport = GetPassport(known);
    EXPECT_EQ(passport.playFabId + passport.displayName + passport.avatarUrl, "old-7AnnFox");
    EXPECT_EQ(ClientData::PlayFabId(), "old-7");

    ImportDataProvider::SetPlayFabRandomModeEnabled(true);
    const auto random = GetPassport(known);
    EXPECT_THAT(random.deviceId, testing::EndsWith("-sandbox"));
    // Random mode makes up a new device id for each passport, so two in a row differ.
    EXPECT_NE(random.deviceId, GetPassport(known).deviceId);
    EXPECT_EQ(random.playFabId + random.displayName, "") << "no test accounts are configured";

    ImportDataProvider::SetPlayFabRandomModeEnabled(false);
    ImportDataProvider::SetPlayFabIgnoreModeEnabled(true);
    EXPECT_EQ(GetPassport(known).displayName, "");
}

}  // namespace
}  // namespace Tavrinomek::Common
