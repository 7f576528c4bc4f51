#include "storage/stores/RuntimeConfig.h"

#include <gmock/gmock.h>

#include "base/Log.h"

namespace Tavrinomek::Common {
namespace {

using Fetched = std::map<std::string, std::string>;

struct Provider : IRemoteConfigProvider {
    Task<Fetched> GetRemoteConfig() override {
        ++Questions;
        if (Fails) throw std::runtime_error("no answer");
        co_return Answer;
    }
    Fetched Answer;
    bool Fails = false;
    int Questions = 0;
};

TEST(RuntimeConfig, WhatWasFetchedOnceHoldsUntilSomethingNewComes) {
    LogCapture log;
    const RuntimeConfigValues values;
    EXPECT_EQ(values.WinScoreAllFives.Get(), 250);
    const std::string allGames = values.MainMenuItems.Get();
    EXPECT_THAT(allGames, testing::StartsWith("five|draw|block"));

    const auto provider = std::make_shared<Provider>();
    provider->Answer = {{"win_score_five", " 300 "},
                        {"win_score_draw", "many"},
                        {"game_price", "0"},
                        {"main_menu_items", ""},
                        {"cohort_name", "first"},
                        {"app_default_music_enabled", "true"},
                        {"app_default_vibro_enabled", "1"},
                        {"app_default_game_mode", "offline"},
                        {"app_version_info", "not JSON"},
                        {"wins_period_to_app_review", "7"},
                        {"cloud_host", ""}};
    RuntimeConfig::Create(provider);
    RuntimeConfig::Create(std::make_shared<Provider>());
    const auto config = RuntimeConfig::Instance();
    config->Initialize().Forget();
    config->Initialize().Forget();
    EXPECT_EQ(provider->Questions, 1);
    EXPECT_TRUE(config->Initialized());

    EXPECT_EQ(values.WinScoreAllFives.Get(), 300);
    EXPECT_EQ(values.WinScoreDraw.Get(), 0);
    EXPECT_EQ(values.GamePrice.Get(), 0);
    EXPECT_EQ(values.MainMenuItems.Get(), allGames);
    EXPECT_FALSE(values.MusicEnabled.Get()) << "only 1 switches on";
    EXPECT_TRUE(values.VibrationEnabled.Get());
    EXPECT_EQ(values.GameMode.Get(), -1);
    EXPECT_EQ(values.RemoteAppVersion.Get(), "{}");
    EXPECT_EQ(values.WinsPeriodToAppReview.Get(), 7) << "what can't be read holds up nothing";
    EXPECT_FALSE(values.CloudHost.Exists());

    values.Save({{"cohort_name", "second"}});
    EXPECT_EQ(values.CohortName.Get(), "first");
    values.Save({});
    EXPECT_EQ(values.WinScoreAllFives.Get(), 300);
}

TEST(RuntimeConfig, AFailedFetchLeavesTheValuesAsTheyWere) {
    LogCapture log;
    const auto provider = std::make_shared<Provider>();
    provider->Fails = true;
    const auto config = std::make_shared<RuntimeConfig>(provider);
    EXPECT_TRUE(config->Initialize().IsCompletedSuccessfully());
    EXPECT_TRUE(config->Initialized());
    EXPECT_EQ(RuntimeConfigValues().TurnTime.Get(), 25000);
}

}  // namespace
}  // namespace Tavrinomek::Common
