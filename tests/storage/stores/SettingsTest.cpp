#include <gtest/gtest.h>

#include "storage/stores/SettingsRepository.h"

namespace Tavrinomek::Common {
namespace {

struct Heard {
    std::vector<std::pair<OptionState, bool>> Values;

    void Listen(const SettingsRepository::Option& option) {
        option.Subscribe(Bind([this](const SettingsValue<OptionState>& value) {
            Values.emplace_back(value.Value, value.IsDefaultValue);
        }));
    }
};

TEST(Settings, ThePlayersChoiceWinsOverEveryLaterDefault) {
    SettingsRepository::Option music("music", OptionState::Enabled);
    Heard heard;
    heard.Listen(music);
    music.Set({OptionState::Disabled, true});
    EXPECT_EQ(Preferences::Instance().GetText("music-default"), "Disabled");
    music.Set({OptionState::Enabled});
    music.Set({OptionState::Disabled, true});
    music.Set({OptionState::Enabled});
    EXPECT_EQ(heard.Values, (std::vector<std::pair<OptionState, bool>>{{OptionState::Enabled, true},
                                                                       {OptionState::Disabled, true},
                                                                       {OptionState::Enabled, false},
                                                                       {OptionState::Enabled, false}}));

    const SettingsRepository::Option nextTime("music", OptionState::Disabled);
    EXPECT_EQ(nextTime.Get().Value, OptionState::Enabled);
    EXPECT_FALSE(nextTime.Get().IsDefaultValue);
}

TEST(Settings, WhatNobodyCanReadIsTheBuiltInValue) {
    for (const char* text : {"enabled", "", "1"}) {
        Preferences::Instance().SetText("pins-custom", text);
        const auto value = SettingsRepository::Option("pins", OptionState::Enabled).Get();
        EXPECT_EQ(value.Value, OptionState::Enabled) << text;
        EXPECT_FALSE(value.IsDefaultValue) << text;
    }
    Preferences::Instance().SetText("style-custom", "");
    EXPECT_EQ(SettingsProperty<std::string>("style", "DefaultGreen").Get().Value, "DefaultGreen");
}

}  // namespace
}  // namespace Tavrinomek::Common
