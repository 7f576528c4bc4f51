#include "app/audio/MusicPlayer.h"

#include <gtest/gtest.h>

#include "app/audio/AudioSystem.h"
#include "base/FrameLoop.h"
#include "base/Log.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Scenes.h"

namespace Tavrinomek::Core {
namespace {

// Tracks of 1.3, 2.6 and 3.0 s.
const AudioPlaylist Three = {"Three",
                             {{"", "", "", "Score1"}, {"", "", "", "RoundWin"}, {"", "", "", "RouletteResult"}}};
const AudioPlaylist None = {"None", {}};

struct MusicPlayerTest : testing::Test {
    MusicPlayer& Player = Scenes::Instance().CreateRoot("Music").AddComponent<MusicPlayer>();

    std::string Heard() const { return Player.Source().IsPlaying() ? Player.Source().Clip().Name() : ""; }
    static void Pass(double seconds) { FrameLoop::Instance().RunFor(seconds); }
};

TEST_F(MusicPlayerTest, TracksFollowOneAnotherAndEachRisesOutOfTheSilence) {
    Player.SetPlaylist(Three);
    EXPECT_FALSE(Player.IsPlaying());
    Player.Play();
    EXPECT_EQ(Heard(), "");
    for (const char* track : {"Score1", "RoundWin", "RouletteResult", "Score1"}) {
        Pass(0.1);
        EXPECT_EQ(Heard(), track);
        EXPECT_GT(Player.Source().Volume(), 0.1f);
        EXPECT_LT(Player.Source().Volume(), 0.45f);
        Pass(0.1);
        EXPECT_EQ(Player.Source().Volume(), 0.5f);
        Pass(Player.Source().Clip().Length() - 0.19);
    }
}

TEST_F(MusicPlayerTest, AnEmptyPlaylistPausesTheMusicUntilThereAreTracks) {
    Player.SetPlaylist(Three);
    Player.Play();
    Pass(0.1);
    Player.SetPlaylist(None);
    EXPECT_EQ(Heard(), "");
    EXPECT_FALSE(Player.IsPlaying());
    EXPECT_TRUE(Player.IsPlayingAllowed());
    Player.SetPlaylist(Three);
    Pass(0.1);
    EXPECT_EQ(Heard(), "Score1");
}

TEST_F(MusicPlayerTest, OnceStoppedOnlyPlayBringsItBack) {
    Player.SetPlaylist(Three);
    Player.Play();
    Pass(0.1);
    Player.Stop(false);
    Player.Resume();
    Player.PlayNext();
    Player.SetPlaylist(Three);
    Pass(0.1);
    EXPECT_EQ(Heard(), "");
    EXPECT_FALSE(Player.CurrentTrack());
    Player.Play();
    Pass(0.1);
    EXPECT_EQ(Heard(), "Score1");
    Player.PlayNext();
    EXPECT_EQ(Heard(), "RoundWin");
}

TEST_F(MusicPlayerTest, SwitchedOnAgainItGoesOnWithTheNextTrack) {
    Player.SetPlaylist(Three);
    Player.Play();
    Pass(0.1);
    Player.Mute(true);
    Pass(0.5);
    EXPECT_EQ(Heard(), "Score1") << "muted music runs on";
    Player.Mute(false);

    Player.SetMusicEnabled(false);
    Pass(10);
    EXPECT_EQ(Heard(), "");
    Player.SetMusicEnabled(true);
    Pass(0.1);
    EXPECT_EQ(Heard(), "RoundWin");
}

TEST_F(MusicPlayerTest, APlaylistWithAClipTwiceIsRefusedWhole) {
    Player.SetPlaylist(Three);
    AudioPlaylist doubled = Three;
    doubled.Tracks.push_back(Three.Tracks.front());
    EXPECT_THROW(Player.SetPlaylist(doubled), std::invalid_argument);
    EXPECT_EQ(Player.Tracks(), Three.Tracks);
}

TEST_F(MusicPlayerTest, ATrackThatCannotBeReadIsNamedOnceAndLeftOut) {
    const LogCapture log;
    Player.SetPlaylist({"Torn", {{"", "", "", "Nowhere"}}});
    Player.Play();
    const auto lines = log.Lines().size();
    EXPECT_TRUE(log.Contains("Nowhere"));
    Pass(1);
    EXPECT_EQ(log.Lines().size(), lines);
    EXPECT_FALSE(Player.IsPlaying());
}

TEST_F(MusicPlayerTest, TheGameHasMusicOfItsOwn) {
    LogCapture log;
    AudioSystem::Instance().StartMusic();
    const auto* music = AudioSystem::Instance().Object().FindInChildren<MusicPlayer>();
    ASSERT_TRUE(music);
    std::set<std::string> heard;
    for (int i = 0; i < 20; ++i) {
        Pass(10);
        EXPECT_TRUE(music->Source().IsPlaying());
        heard.insert(music->Source().Clip().Name());
    }
    EXPECT_GE(heard.size(), 2u);
    AudioSystem::Instance().SetMusicEnabled(false);
    Pass(0.1);
    EXPECT_FALSE(music->Source().IsPlaying());
    EXPECT_TRUE(log.Lines().empty());
}

}  // namespace
}  // namespace Tavrinomek::Core
