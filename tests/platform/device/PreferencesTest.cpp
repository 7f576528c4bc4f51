/*
 * Preferences are written to a real file, and a restart of the game is played by clearing the
 * singletons and opening the same folder again. What is read after that comes from the disk and
 * not from memory. The tests cover values and their types, steps that belong together, access
 * rights, damaged files and failed writes, and then the rules for the data folder itself.
 */
#include "platform/device/Preferences.h"

#include <fstream>

#include <gtest/gtest.h>
#include <unistd.h>

#include "base/Files.h"
#include "base/Log.h"
#include "base/Singletons.h"
#include "platform/device/DataFolder.h"
#include "platform/device/Device.h"

namespace Engine {
namespace {

namespace fs = std::filesystem;

// A folder that outlives the singletons, as the player's own does.
struct PreferencesTest : testing::Test {
    // The process number keeps test programs that run at the same time out of each other's folder.
    const fs::path Folder = fs::path(testing::TempDir()) / fmt::format("preferences-{}", getpid());
    const fs::path File = Folder / "preferences.json";

    PreferencesTest() { Restart(); }
    ~PreferencesTest() { fs::remove_all(Folder); }

    // The folder must be named before anything asks for preferences; otherwise they would go to a
    // temporary folder and nothing would outlive the restart.
    void Restart() {
        Singletons::Clear();
        DataFolder::Use(Folder);
    }
    static Preferences& Stored() { return Preferences::Instance(); }
};

TEST_F(PreferencesTest, ValuesOutliveTheProcess) {
    // C3 begins a letter of two bytes and the second is missing. Such text is still saved, with
    // the replacement character in place of the broken letter.
    const std::string cutInsideALetter = "M\xC3";
    Stored().SetText("name", "Zoë \"Z\"\n🁫");
    Stored().SetText("cut", cutInsideALetter);
    Stored().SetInt("least", std::numeric_limits<int32_t>::min());
    Stored().SetFloat("volume", 0.1f);
    // A float without a fraction must come back as a float, although it looks like an integer.
    Stored().SetFloat("whole", 5);
    Stored().SetInt("gone", 1);
    Stored().Delete("gone");
    Restart();
    EXPECT_EQ(Stored().GetText("name"), "Zoë \"Z\"\n🁫");
    EXPECT_EQ(Stored().GetText("cut"), "M\uFFFD");
    EXPECT_EQ(Stored().GetInt("least"), std::numeric_limits<int32_t>::min());
    EXPECT_EQ(Stored().GetFloat("volume"), 0.1f);
    EXPECT_EQ(Stored().GetFloat("whole"), 5);
    EXPECT_FALSE(Stored().Has("gone"));
}

TEST_F(PreferencesTest, AKeyHasOneValueOfOneType) {
    Stored().SetText("key", "7");
    // Asking for another type gives the default and doesn't convert the text "7". Setting the key
    // as another type removes the former value.
    EXPECT_EQ(Stored().GetInt("key", 3), 3);
    Stored().SetInt("key", 7);
    EXPECT_EQ(Stored().GetText("key", "none"), "none");
    EXPECT_EQ(Stored().GetInt("key", 3), 7);
}

TEST_F(PreferencesTest, WhatBelongsTogetherIsNeverInTheFileByHalf) {
    Stored().SetText("save", "a game");
    const auto before = ReadFile(File);
    Stored().InOneStep([&] {
        Stored().SetText("result", "won");
        Stored().Delete("save");
        // Inside the step the file still has its old content. Were each change written by itself,
        // a crash between the two could leave both the result and the saved game.
        EXPECT_EQ(ReadFile(File), before);
    });
    Restart();
    EXPECT_EQ(Stored().GetText("result"), "won");
    EXPECT_FALSE(Stored().Has("save"));
}

TEST_F(PreferencesTest, OnlyTheOwnerMayReadThem) {
    Stored().SetText("token", "secret");
    EXPECT_EQ(fs::status(File).permissions(), fs::perms::owner_read | fs::perms::owner_write);
    EXPECT_EQ(fs::status(Folder).permissions(), fs::perms::owner_all);
}

TEST_F(PreferencesTest, ADamagedFileIsKeptAside) {
    // An empty file, one cut off in the middle, and one that is valid JSON but has text where a
    // number belongs.
    for (const std::string damaged : {"", "{\"Texts\":{\"a\":", "{\"Integers\":{\"a\":\"text\"}}"}) {
        std::ofstream(File) << damaged;
        Restart();
        // The file is read at the first use of Stored and not by Restart, so the capture is in
        // place in time to hear the message.
        LogCapture log;
        EXPECT_FALSE(Stored().Has("a"));
        EXPECT_TRUE(log.Contains("preferences.json.damaged")) << damaged;
        Stored().SetInt("a", 1);
        EXPECT_EQ(ReadFile(File.string() + ".damaged"), damaged);
        Restart();
        EXPECT_EQ(Stored().GetInt("a"), 1);
    }
}

TEST_F(PreferencesTest, TheIdOfTheDeviceSurvivesEitherDamagedFile) {
    const std::string id = Device::Id();
    // The id is kept in two places, and either restores it. The rounds build on each other: when
    // device-id is emptied, preferences.json must have got the id back after its own damage.
    for (const fs::path& damaged : {File, Folder / "device-id"}) {
        std::ofstream(damaged) << "";
        Restart();
        const LogCapture log;
        EXPECT_EQ(Device::Id(), id) << damaged;
    }
}

TEST_F(PreferencesTest, AFailedWriteLeavesTheOldFileAndTheNewValue) {
    Stored().SetInt("a", 1);
    // With the folder gone the write fails. The value 2 lives on in memory, but after a restart
    // only the 1 in the old file is left.
    fs::rename(Folder, Folder.string() + ".away");
    {
        LogCapture log;
        Stored().SetInt("a", 2);
        EXPECT_EQ(log.Count(LogLevel::Error), 1);
    }
    EXPECT_EQ(Stored().GetInt("a"), 2);
    fs::rename(Folder.string() + ".away", Folder);
    Restart();
    EXPECT_EQ(Stored().GetInt("a"), 1);
}

TEST(DataFolder, AProgramThatNamesNoneGetsOneThatVanishes) {
    const fs::path folder = DataFolder::Path();
    Preferences::Instance().SetInt("a", 1);
    EXPECT_TRUE(fs::exists(folder / "preferences.json"));
    Singletons::Clear();
    EXPECT_FALSE(fs::exists(folder));
    EXPECT_ANY_THROW(DataFolder::UseThatOfUser()) << "a test reached the player's files";
}

TEST(DataFolder, AFolderServesOneGameAtATime) {
    const fs::path folder = fs::path(testing::TempDir()) / fmt::format("one-game-{}", getpid());
    // Appending an empty name adds the slash. Path drops it again, so the same folder has one
    // spelling.
    DataFolder::Use(folder / "");  // as somebody may type it, with a slash at the end
    EXPECT_EQ(DataFolder::Path(), folder);
    EXPECT_EQ(fs::status(folder).permissions(), fs::perms::owner_all);
    // The first owner still holds the folder, so a second one throws. Clearing the singletons lets
    // go of it.
    EXPECT_THROW(DataFolder{folder}, std::runtime_error);
    Singletons::Clear();
    EXPECT_NO_THROW(DataFolder{folder});
    fs::remove_all(folder);
}

TEST(DataFolder, AFolderThatIsThereKeepsItsAccessRights) {
    const fs::path shared = fs::path(testing::TempDir()) / fmt::format("shared-{}", getpid());
    fs::create_directory(shared);
    const auto before = fs::status(shared).permissions();
    // Only a folder that Use creates is closed to others; one that exists may be shared on
    // purpose.
    DataFolder::Use(shared);
    EXPECT_EQ(DataFolder::Path(), shared);
    EXPECT_EQ(fs::status(shared).permissions(), before);
    fs::remove_all(shared);
}

}  // namespace
}  // namespace Engine
