#include "core/text/Localization.h"

#include <gmock/gmock.h>

#include "base/Json.h"
#include "base/Log.h"
#include "base/Singletons.h"
#include "core/text/StringIds.h"
#include "platform/device/Device.h"
#include "platform/device/Preferences.h"
#include "platform/scene/Resources.h"

namespace Tavrinomek::Core {
namespace {

using Texts = std::map<std::string, std::string>;

Texts TextsOf(const Localization& localization) {
    return FromJson<Texts>(Resources::Instance().Read(ResourceKind::Text, localization.LanguageCode));
}

// "[n]" and its like, which the game fills in.
std::multiset<std::string> Placeholders(const std::string& text) {
    std::multiset<std::string> found;
    for (size_t start = text.find('['); start != std::string::npos; start = text.find('[', start + 1))
        found.insert(text.substr(start, text.find(']', start) + 1 - start));
    return found;
}

TEST(Localization, EveryLanguageHasEveryTextWithItsPlaceholders) {
    const Texts english = TextsOf(LocalizationSystem::Localizations().front());
    std::set<std::string> names;
    for (const StringId id : AllStringIds()) names.emplace(NameOf(id));
    EXPECT_EQ(names.size(), AllStringIds().size()) << "an id stands in the table twice";

    for (const Localization& localization : LocalizationSystem::Localizations()) {
        SCOPED_TRACE(localization.LanguageCode);
        std::set<std::string> written;
        for (const auto& [name, text] : TextsOf(localization)) {
            written.insert(name);
            EXPECT_NE(text, "") << name;
            const auto original = english.find(name);
            if (original != english.end()) {
                EXPECT_EQ(Placeholders(text), Placeholders(original->second)) << name;
            }
        }
        EXPECT_THAT(written, testing::ContainerEq(names));
    }
}

TEST(Localization, EveryLanguageTellsWhenAGameWasStarted) {
    const DateTime date(2024, 3, 5, 14, 7);
    for (const Localization& localization : LocalizationSystem::Localizations()) {
        LocalizationSystem::Instance().SetLocalization(localization.Language);
        for (const auto& [pattern, part] : {std::pair(StringId::App_DateTime_Format_StartedAt_n_day, "14:07"),
                                            std::pair(StringId::App_DateTime_Format_StartedAt_n_month, "14:07"),
                                            std::pair(StringId::App_DateTime_Format_StartedAt_n_year, "2024")}) {
            const std::string text = ToLocalizedFormat(date, ToText(pattern));
            EXPECT_THAT(text, testing::HasSubstr(part)) << localization.LanguageCode;
            EXPECT_THAT(text, testing::Not(testing::HasSubstr("'"))) << localization.LanguageCode;
        }
    }
}

struct LocalizationTest : testing::Test {
    LocalizationTest() {
        Resources::Instance().Define(ResourceKind::Text, "en", R"({"Round": "Round", "Draw": "Draw", "Unheard": "?",
                                                                   "Game_Notice_OpponentBack": "[name] is back!"})");
        Resources::Instance().Define(ResourceKind::Text, "de", R"({"Round": "Runde"})");
        Resources::Instance().Define(ResourceKind::Text, "fr", "damaged");
    }
};

TEST_F(LocalizationTest, SpeaksTheChosenLanguageElseThatOfTheDevice) {
    Device::Instance().Locale = "de_CH";
    auto& system = LocalizationSystem::Instance();
    int changes = 0;
    system.OnLocalizationChanged().Subscribe(Bind([&] { ++changes; }));
    EXPECT_EQ(ToText(StringId::Round), "Runde");
    EXPECT_EQ(ToText(StringId::Draw), "");

    const auto chinese = SystemLanguage(6);
    system.SetLanguage(chinese);
    EXPECT_EQ(ToText(StringId::Draw) + ToText(StringId::NoText), "Draw");
    EXPECT_EQ(system.CurrentLanguage(), chinese);
    const LogCapture log;
    system.SetLanguage(SystemLanguage::French);
    EXPECT_EQ(ToText(StringId::Round), "");
    EXPECT_TRUE(log.Contains("strings/fr"));
    EXPECT_EQ(changes, 2);

    Singletons::Set(std::make_shared<LocalizationSystem>());  // the next start
    EXPECT_EQ(LocalizationSystem::Instance().ActiveLocalization().LanguageCode, "fr");
    EXPECT_EQ(Preferences::Instance().GetInt("tk-c-l-lm-language"), 14);
}

TEST_F(LocalizationTest, ALongNameLeavesRoomForTheRest) {
    const auto back = [](const char* name) { return ToTextAbout(StringId::Game_Notice_OpponentBack, name); };
    EXPECT_EQ(back("Sixteen letters!"), "Sixteen letters! is back!");
    EXPECT_EQ(back("Ünï with a very long name"), "Ünï with a very… is back!");
}

TEST_F(LocalizationTest, NumbersAndDates) {
    const std::map<int64_t, const char*> numbers{{1234567, "1,234,567"}, {123456, "123,456"}, {999, "999"}, {0, "0"},
                                                 {-123, "-123"},         {-1234, "-1,234"}};
    for (const auto& [number, text] : numbers) EXPECT_EQ(ToReadableNumber(number), text);
    EXPECT_EQ(ToReadableNumber(1999.9f), "1,999");
    EXPECT_EQ(InsertDots("12345", 0), "12345");

    const std::map<SystemLanguage, const char*> languages{
        {SystemLanguage::German, "1.234.567"},           {SystemLanguage::Spanish, "1.234.567"},
        {SystemLanguage::Italian, "1.234.567"},          {SystemLanguage::Portuguese, "1.234.567"},
        {SystemLanguage::French, "1\u202F234\u202F567"}, {SystemLanguage::Russian, "1\u00A0234\u00A0567"}};
    for (const auto& [language, text] : languages) {
        LocalizationSystem::Instance().SetLocalization(language);
        EXPECT_EQ(ToReadableNumber(1234567), text);
    }

    const DateTime date(2024, 3, 5, 23, 59);
    LocalizationSystem::Instance().SetLocalization(SystemLanguage::English);
    EXPECT_EQ(ToLocalizedFormat(date), "Mar 5, 2024");
    LocalizationSystem::Instance().SetLocalization(SystemLanguage::German);
    EXPECT_EQ(ToLocalizedFormat(date), "05.03.2024");
}

}  // namespace
}  // namespace Tavrinomek::Core
