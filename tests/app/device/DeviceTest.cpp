#include <gtest/gtest.h>

#include "app/device/DeviceInfo.h"
#include "app/device/EcoSystem.h"
#include "app/device/VibrationSystem.h"
#include "base/Json.h"
#include "base/Log.h"
#include "platform/canvas/Window.h"
#include "platform/device/Haptics.h"
#include "platform/device/Preferences.h"

namespace Tavrinomek::Core {
namespace {

TEST(VibrationSystem, IsOffUntilItIsChosen) {
    LogCapture log;
    auto& vibration = VibrationSystem::Instance();
    EXPECT_FALSE(Haptics::Instance().IsEnabled());
    vibration.Play(VibrationId::Hard);
    EXPECT_TRUE(log.Contains("vbirate: Hard"));

    vibration.SetVibroModeEnabled(true);
    vibration.Initialize();
    EXPECT_TRUE(Haptics::Instance().IsEnabled());
    vibration.SetVibroEnabled(false);
    EXPECT_FALSE(Haptics::Instance().IsEnabled());
    EXPECT_TRUE(vibration.IsVibroModeEnabled()) << "switching it off leaves the kept choice alone";
}

TEST(EcoSystem, HalvesTheFramesAndKeepsTheChoice) {
    LogCapture log;
    Preferences::Instance().SetInt("tk-c-e-es-eco-mode-enabled", 1);
    auto& eco = EcoSystem::Instance();
    EXPECT_EQ(Window::Instance().FrameRate(), 30);
    EXPECT_TRUE(log.Contains("dcee-em: 30"));
    eco.SetEcoEnabled(false);
    EXPECT_EQ(Window::Instance().FrameRate(), 60);
    EXPECT_EQ(Preferences::Instance().GetInt("tk-c-e-es-eco-mode-enabled", -1), 0);
}

TEST(DeviceInfo, ExtInfoIsAListOfSixteenTexts) {
    EXPECT_EQ(
        EmptyInfoProvider().GetExtInfo(),
        R"(["o0","ombrel.info.provider","100","v1","OmbrelOS","ombrel","en_GB","GMT","NoCarrier","1020","1980","2.0","8","5","1","0"])");
    const auto own = FromJson<std::vector<std::string>>(OmbrelEnviroment::Info().GetExtInfo());
    ASSERT_EQ(own.size(), 16u);
    for (const auto& text : own) EXPECT_NE(text, "");
}

}  // namespace
}  // namespace Tavrinomek::Core
