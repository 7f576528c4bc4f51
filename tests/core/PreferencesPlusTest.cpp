#include "core/PreferencesPlus.h"

#include <csignal>

#include <gtest/gtest.h>
#include <unistd.h>

#include "platform/device/DataFolder.h"
#include "platform/device/Preferences.h"

namespace Tavrinomek::Core {
namespace {

TEST(PreferencesPlus, ListsAreItemsThatEachEndWithABar) {
    PreferencesPlus::SetArray("numbers", std::vector<int64_t>{3, 1, 3});
    EXPECT_EQ(Preferences::Instance().GetText("numbers"), "3|1|3|");
    EXPECT_EQ(PreferencesPlus::GetLongList("numbers"), (std::vector<int64_t>{3, 1, 3}));
    EXPECT_EQ(PreferencesPlus::GetLongSet("numbers"), (std::set<int64_t>{1, 3}));

    Preferences::Instance().SetText("damaged", "12|x||5|99999999999");
    EXPECT_EQ(PreferencesPlus::GetIntList("damaged"), (std::vector<int32_t>{12, 0, 5, 0}));

    PreferencesPlus::SetArray("texts", std::set<std::string>{"a", "b|c"});
    PreferencesPlus::Append("texts", "d");
    PreferencesPlus::Append("texts", -4);
    EXPECT_EQ(PreferencesPlus::GetStringList("texts"), (std::vector<std::string>{"a", "b", "c", "d", "-4"}));
    EXPECT_EQ(PreferencesPlus::GetStringList("missing"), std::vector<std::string>());
}

TEST(PreferencesPlus, LongNumbersAreDecimalText) {
    PreferencesPlus::SetLong("long", INT64_MIN);
    EXPECT_EQ(PreferencesPlus::GetLong("long", 7), INT64_MIN);
    EXPECT_EQ(PreferencesPlus::GetLong("missing", 7), 7);
    Preferences::Instance().SetText("long", "abc");
    EXPECT_EQ(PreferencesPlus::GetLong("long", 7), 0);
}

TEST(PreferencesPlus, AValueSurvivesAKillRightAfterItWasSet) {
    const auto folder = std::filesystem::path(testing::TempDir()) / fmt::format("killed-{}", getpid());
    const auto setAndDie = [&] {
        DataFolder::Use(folder);
        PreferencesPlus::SetLong("coins", 12345678900);
        raise(SIGKILL);
    };
    EXPECT_EXIT(setAndDie(), testing::KilledBySignal(SIGKILL), "");
    DataFolder::Use(folder);
    EXPECT_EQ(PreferencesPlus::GetLong("coins", 0), 12345678900);
    std::filesystem::remove_all(folder);
}

}  // namespace
}  // namespace Tavrinomek::Core
