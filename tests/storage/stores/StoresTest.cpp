#include <gtest/gtest.h>

#include "app/themes/EnvironmentSystem.h"
#include "platform/canvas/Window.h"
#include "storage/stores/DailyDataRespository.h"
#include "storage/stores/EnvironmentRepository.h"
#include "storage/stores/LocalizationRepository.h"
#include "storage/stores/PlayerPrefsRepository.h"

namespace Tavrinomek::Common {
namespace {

TEST(PlayerPrefs, ValuesAreKeptInTheFormThatEarlierVersionsRead) {
    const PlayerPrefsRepository prefs;
    EXPECT_EQ(prefs.GamesWonOnLastAppReview.Get(), -1);
    EXPECT_EQ(prefs.LastPlayedTournamentClass.Get(), TournamentClass::Undefined);
    EXPECT_TRUE(prefs.LoggedNDays.Get().empty());

    prefs.AppFirstOpenTime.Set(4'102'444'800);
    prefs.LoggedNDays.Set({3, 1});
    prefs.LoggedOnce.Set({"first_open"});
    prefs.LastPlayedTournamentClass.Set(TournamentClass::LeagueDraw);
    prefs.HasSentMessages.Set(true);
    const auto& kept = Preferences::Instance();
    EXPECT_EQ(kept.GetText("tk-d-d-r-first-open-time"), "4102444800");
    EXPECT_EQ(kept.GetText("dca-am-n-days"), "1|3|");
    EXPECT_EQ(kept.GetText("dca-am-logged-once"), "first_open|");
    EXPECT_EQ(kept.GetText("tk-c-d-r-last-played-tournament-class"), "league_draw");
    EXPECT_EQ(kept.GetInt("tk-c-d-r-has-sent-messages"), 1);
    EXPECT_EQ(prefs.AppFirstOpenTime.Get(), 4'102'444'800);
    EXPECT_EQ(prefs.LastPlayedTournamentClass.Get(), TournamentClass::LeagueDraw);

    Preferences::Instance().SetInt("tk-d-d-r-user-rated-app", 2);
    EXPECT_FALSE(prefs.IsUserRatedApp.Get());
}

TEST(PlayerPrefs, EventsAreCountedInAnyCase) {
    const PlayerPrefsRepository prefs;
    for (const char* name : {"Game_Start", "Game_Start", "GAME_START"}) prefs.AccumulateEvent(name);
    EXPECT_EQ(prefs.GetEventsCount("game_start"), 3);
}

TEST(DailyData, EachDayCountsAnew) {
    const DailyDataRespository daily;
    const auto open = [&](int day) {
        daily.SetActiveDay(day);
        daily.IncrementAppOpenCount();
        return daily.GetAppOpenCount();
    };
    EXPECT_EQ(open(200), 1);
    EXPECT_EQ(open(200), 2);
    EXPECT_EQ(open(201), 1);
}

TEST(Environment, SettingsTakeEffectAtOnceAndOnlyAChoiceIsNews) {
    EnvironmentRepository repository;
    EXPECT_THROW(repository.Initialize(), std::logic_error);

    auto& settings = SettingsRepository::Instance();
    settings.EcoMode.Set({OptionState::Enabled, true});
    int news = 0;
    EnvironmentSystem::Instance().OnEnvironmentChanged().Subscribe(Bind([&] { ++news; }));
    DominoesEnvironment::Create();
    repository.Initialize();
    EXPECT_EQ(Window::Instance().FrameRate(), 30);
    EXPECT_EQ(news, 0);

    settings.EcoMode.Set({OptionState::None});
    EXPECT_EQ(Window::Instance().FrameRate(), 30);
    settings.EcoMode.Set({OptionState::Disabled});
    EXPECT_EQ(Window::Instance().FrameRate(), 60);
    settings.ActiveDominoesStyle.Set({repository.GetDominoesStyles().back()});
    EXPECT_EQ(news, 1);

    DominoesEnvironment::Destroy();
    settings.EcoMode.Set({OptionState::Enabled});
    EXPECT_EQ(Window::Instance().FrameRate(), 60);
}

TEST(Localization, AnotherLanguageHoldsFromTheNextStartOn) {
    LocalizationRepository repository;
    const auto before = repository.GetCurrentLocalization().Language;
    EXPECT_EQ(int(repository.GetRequestedLanguage()), 43);
    repository.RequestChangeLanguage(SystemLanguage::German);
    repository.RequestChangeLanguage(before);
    EXPECT_FALSE(repository.HasChangeLanguageRequest());

    repository.RequestChangeLanguage(SystemLanguage::German);
    EXPECT_EQ(repository.GetCurrentLocalization().Language, before);
    repository.Initialize();
    EXPECT_EQ(repository.GetCurrentLocalization().Name, "Deutsch");
    EXPECT_FALSE(repository.HasChangeLanguageRequest());
}

}  // namespace
}  // namespace Tavrinomek::Common
