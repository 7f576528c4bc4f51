#include "app/audio/AudioSystem.h"

#include <gtest/gtest.h>

#include "app/audio/AudioNode.h"
#include "app/audio/AudioStream.h"
#include "base/FrameLoop.h"
#include "base/Log.h"
#include "base/Random.h"
#include "platform/audio/Mixer.h"
#include "platform/scene/Resources.h"
#include "platform/scene/SceneFile.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Scenes.h"

namespace Tavrinomek::Core {
namespace {

// The recordings "Tile1" (0.3 s) and "Score1" (1.3 s) stand for any others.
struct AudioSystemTest : testing::Test {
    LogCapture Log;

    static void Define(ResourceKind kind, const std::string& name, const std::string& content) {
        Resources::Instance().Define(kind, name, content);
    }

    static void UseManager(const std::string& content) {
        Define(ResourceKind::Library, "AudioRegister", R"({"Music": "", "AudioManagers": ["Test"]})");
        Define(ResourceKind::Widget, "Test", "<AudioManager>" + content + "</AudioManager>");
    }

    static std::vector<AudioNode*> Nodes() { return AudioSystem::Instance().Object().FindAllInChildren<AudioNode>(); }

    // Which nodes sound, as in "x-x".
    static std::string Sounding() {
        std::string sounding;
        for (const auto* node : Nodes()) sounding += node->Source().IsPlaying() ? 'x' : '-';
        return sounding;
    }

    static void Pass(double seconds) { FrameLoop::Instance().RunFor(seconds); }
};

TEST_F(AudioSystemTest, EveryEffectOfTheGameSounds) {
    for (int id = int(AudioId::DiceSfx); id <= int(AudioId::OnLoseSfx); ++id) {
        AudioSystem::Instance().Play(AudioId(id));
        EXPECT_EQ(std::ranges::count(Sounding(), 'x'), 1) << id;
        Pass(5);
        EXPECT_EQ(std::ranges::count(Sounding(), 'x'), 0) << id;
    }
    EXPECT_TRUE(Log.Lines().empty()) << Log.Lines().front().Text;
}

TEST_F(AudioSystemTest, WhatIsNotRegisteredIsNamedInTheLog) {
    AudioSystem::Instance().Play(AudioId::None);
    EXPECT_TRUE(Log.Contains("None not registered!"));
}

TEST_F(AudioSystemTest, TheFirstStreamOfAnIdCountsAndWhatIsNoManagerIsSkipped) {
    Define(ResourceKind::Library, "AudioRegister", R"({"AudioManagers": ["Wrong", "One", "Two"]})");
    Define(ResourceKind::Widget, "Wrong", "<AudioNode/>");
    for (const char* name : {"One", "Two"})
        Define(
            ResourceKind::Widget, name,
            R"(<AudioManager><GenericAudioStream audioId="OnWinSfx"><AudioNode clip="Score1"/></GenericAudioStream></AudioManager>)");
    AudioSystem::Instance().Play(AudioId::OnWinSfx);
    EXPECT_EQ(Sounding(), "-x-");
    EXPECT_TRUE(Log.Contains("Wrong has no component AudioManager!"));
    EXPECT_TRUE(Log.Contains("duplicated audio stream id OnWinSfx"));
    AudioSystem::Instance().StartMusic();  // there is none
}

TEST_F(AudioSystemTest, StreamsPlayAllTheirRecordingsOrAnotherOneEachTime) {
    UseManager(R"(<GenericAudioStream audioId="DiceSfx">
                      <AudioNode clip="Tile1"/> <AudioNode clip="Tile1" delay="0.2"/> <AudioNode/>
                  </GenericAudioStream>
                  <GenericAudioStream audioId="RoundWin" playMode="Random">
                      <AudioNode clip="Tile1"/> <AudioNode clip="Tile1"/> <AudioNode clip="Tile1"/>
                  </GenericAudioStream>)");
    AudioSystem::Instance().Play(AudioId::DiceSfx);
    EXPECT_EQ(Sounding(), "x-----");
    Pass(0.25);
    EXPECT_EQ(Sounding(), "xx----");
    Pass(1);

    std::set<std::string> heard;
    std::string latest;
    for (int i = 0; i < 30; ++i) {
        for (int together = 0; together < 3; ++together) AudioSystem::Instance().Play(AudioId::RoundWin);
        EXPECT_NE(Sounding(), latest) << "the same one again";
        latest = Sounding();
        heard.insert(latest);
        Pass(1);
    }
    EXPECT_EQ(heard, (std::set<std::string>{"---x--", "----x-", "-----x"}));
}

TEST_F(AudioSystemTest, ASoundLastsAsLongAsItIsTold) {
    UseManager(R"(<GenericAudioStream audioId="DiceSfx">
                      <AudioNode clip="Score1" clipDuration="3"/> <AudioNode clip="Score1" clipDuration="0.5"/>
                  </GenericAudioStream>)");
    for (int i = 0; i < 2; ++i) {
        AudioSystem::Instance().Play(AudioId::DiceSfx);
        Pass(0.4);
        EXPECT_EQ(Sounding(), "xx");
        Pass(0.2);
        EXPECT_EQ(Sounding(), "x-");
        Pass(2.3);
        EXPECT_EQ(Sounding(), "x-");
        Pass(0.2);
        EXPECT_EQ(Sounding(), "--");
    }
}

TEST_F(AudioSystemTest, TheVolumeFollowsItsCurve) {
    UseManager(R"(<GenericAudioStream audioId="DiceSfx">
                      <AudioNode clip="Score1" volume="0.5" dynamicVolumeControll="true" dynamicVolume="0 0 1, 1 1 1"/>
                  </GenericAudioStream>)");
    AudioSystem::Instance().Play(AudioId::DiceSfx);
    EXPECT_EQ(Nodes().front()->Source().Volume(), 0);
    Pass(0.5);
    EXPECT_NEAR(Nodes().front()->Source().Volume(), 0.25f, 0.01f);
    Pass(1);
    EXPECT_NEAR(Nodes().front()->Source().Volume(), 0.5f, 0.01f);
}

TEST_F(AudioSystemTest, EffectsObeyTheirSwitch) {
    auto& audio = AudioSystem::Instance();
    audio.Play(AudioId::OnWinSfx);
    audio.SetStreamsEnabled(false);
    EXPECT_EQ(Sounding().find('x'), std::string::npos);
    audio.Play(AudioId::OnWinSfx);
    EXPECT_EQ(Sounding().find('x'), std::string::npos);
    audio.SetStreamsEnabled(true);
    Pass(0.1);
    audio.Play(AudioId::OnWinSfx);
    EXPECT_NE(Sounding().find('x'), std::string::npos);
}

TEST_F(AudioSystemTest, WhoeverWantsNeitherEffectsNorMusicNeedsNoSoundDevice) {
    auto& audio = AudioSystem::Instance();
    audio.Play(AudioId::OnWinSfx);
    audio.SetMusicEnabled(false);
    Pass(3.1);
    EXPECT_TRUE(Mixer::Instance().HasDevice());
    audio.SetStreamsEnabled(false);
    Pass(3.1);
    EXPECT_FALSE(Mixer::Instance().HasDevice());
    Scenes::Instance().NotifyPause(true);
    Scenes::Instance().NotifyPause(false);
    EXPECT_FALSE(Mixer::Instance().HasDevice());
    audio.SetMusicEnabled(true);
    EXPECT_TRUE(Mixer::Instance().HasDevice());
}

TEST_F(AudioSystemTest, OutlivesScenesAndComesBackAfterItsEnd) {
    auto& first = AudioSystem::Instance();
    EXPECT_EQ(&AudioSystem::Instance(), &first);
    first.Object().Destroy();
    Pass(0.1);
    AudioSystem::Instance().Play(AudioId::DiceSfx);
    EXPECT_EQ(std::ranges::count(Sounding(), 'x'), 1);
}

}  // namespace
}  // namespace Tavrinomek::Core
