/*
 * Checks clips, sources and the mixer against SDL, with game time driven by FrameLoop instead of
 * real waiting. The SoundTest cases run twice, once with SDL's dummy driver and once with a driver
 * name that yields no device, and what a source reports must be the same in both. The driver is
 * chosen through an environment variable, which the fixture sets before it makes its source. The
 * later tests take the device away and bring it back while the source keeps its own state.
 */
#include <cstdlib>

#include <SDL.h>
#include <gtest/gtest.h>

#include "base/FrameLoop.h"
#include "base/Log.h"
#include "platform/audio/AudioSource.h"
#include "platform/audio/Mixer.h"
#include "platform/scene/Resources.h"
#include "platform/scene/Scenes.h"

namespace Engine {
namespace {

TEST(AudioClip, LengthIsKnownWithoutADevice) {
    EXPECT_NEAR(AudioClip::Named("Score1").Length(), 1.3, 0.001);
    EXPECT_NEAR(AudioClip::Named("Music/Evening").Length(), 197.77, 0.01);
    EXPECT_EQ(AudioClip::Named("Score1"), AudioClip::Named("Score1"));
    EXPECT_NE(AudioClip::Named("Score1"), AudioClip::Named("Win"));

    LogCapture log;
    // The text opens like an Ogg page but holds no sound, so the clip is none, just like a name
    // that was never defined.
    Resources::Instance().Define(ResourceKind::Sound, "Broken", "OggS but nothing else");
    EXPECT_TRUE(AudioClip::Named("Broken").IsNone());
    EXPECT_TRUE(AudioClip::Named("Missing").IsNone());
    EXPECT_EQ(AudioClip().Length(), 0);
}

// Everything holds with a device that swallows the sound, and without any device.
struct SoundTest : testing::TestWithParam<const char*> {
    // Members are set before the constructor's body runs, so this still reads the old value. It is
    // a copy because setenv may invalidate the pointer from getenv; empty means the variable is
    // removed again at the end.
    const std::string Before = std::getenv("SDL_AUDIODRIVER") ? std::getenv("SDL_AUDIODRIVER") : "";
    LogCapture Log;
    AudioSource* Source = nullptr;

    SoundTest() {
        setenv("SDL_AUDIODRIVER", GetParam(), true);
        Source = &Scenes::Instance().CreateRoot("Voice").AddComponent<AudioSource>();
    }
    ~SoundTest() { Before.empty() ? unsetenv("SDL_AUDIODRIVER") : setenv("SDL_AUDIODRIVER", Before.c_str(), true); }

    static void Pass(double seconds) { FrameLoop::Instance().RunFor(seconds); }
};

// The driver's name becomes the end of each test's name.
INSTANTIATE_TEST_SUITE_P(, SoundTest, testing::Values("dummy", "none"),
                         [](const auto& info) { return std::string(info.param); });

TEST_P(SoundTest, AClipSoundsForItsLength) {
    Source->SetClip(AudioClip::Named("Score1"));
    EXPECT_FALSE(Source->IsPlaying());
    Source->Play();
    // The device is asked for after Play, and a missing one is reported in the log but not as an
    // error.
    EXPECT_EQ(Mixer::Instance().HasDevice(), std::string(GetParam()) == "dummy");
    EXPECT_EQ(Log.Contains("there is no device"), std::string(GetParam()) == "none");
    // The clip lasts 1.3 seconds: it still sounds at 1.2 and is over at 1.4.
    Pass(1.2);
    EXPECT_TRUE(Source->IsPlaying());
    Pass(0.2);
    EXPECT_FALSE(Source->IsPlaying());
    EXPECT_EQ(Log.Count(LogLevel::Error), 0);
}

TEST_P(SoundTest, LoopsStopsAndFallsSilentWhenSwitchedOff) {
    Source->SetLooping(true);
    for (const char* clip : {"Score1", "Music/Evening"}) {
        Source->SetClip(AudioClip::Named(clip));
        Source->Play();
        // Score1 has to start over many times in 100 seconds, while the music of 197.77 is still
        // in its first pass.
        Pass(100);
        EXPECT_TRUE(Source->IsPlaying());
        Source->SetMuted(true);
        EXPECT_TRUE(Source->IsPlaying()) << "a muted sound goes on";
        Source->Stop();
        EXPECT_FALSE(Source->IsPlaying());

        Source->Play();
        Source->SetEnabled(false);
        EXPECT_FALSE(Source->IsPlaying());
        // Play does nothing on a disabled source, and it is not remembered either: enabling it
        // again starts no sound.
        Source->Play();
        EXPECT_FALSE(Source->IsPlaying());
        Source->SetEnabled(true);
        EXPECT_FALSE(Source->IsPlaying());
    }
}

TEST_P(SoundTest, ManyShortSoundsOnTopLeaveTheClipAlone) {
    Source->SetClip(AudioClip::Named("Score1"));
    Source->Play();
    // The short sounds neither push the clip out nor count for IsPlaying, which still ends with
    // the clip after 1.3 seconds.
    for (int i = 0; i < 100; ++i) Source->PlayOneShot(AudioClip::Named("Tile1"));
    Source->PlayOneShot(AudioClip());
    Pass(1.2);
    EXPECT_TRUE(Source->IsPlaying());
    Pass(0.2);
    EXPECT_FALSE(Source->IsPlaying());
}

TEST_P(SoundTest, TheDeviceIsGivenBackWhileNobodyListensAndOpenedAgainWhenItWasLost) {
    auto& mixer = Mixer::Instance();
    const bool isThere = std::string(GetParam()) == "dummy";
    Source->SetClip(AudioClip::Named("Music/Evening"));
    Source->Play();
    mixer.SetSilent(true);
    // Silence has to last a while before the device is closed; 3.1 seconds are enough.
    Pass(3.1);
    EXPECT_FALSE(mixer.HasDevice());
    // These calls arrive while no device is open and must be harmless.
    Source->SetVolume(0.5f);
    Source->PlayOneShot(AudioClip::Named("Win"));
    mixer.SetSilent(false);
    EXPECT_EQ(mixer.HasDevice(), isThere);

    SDL_Event loss{};
    loss.type = SDL_AUDIODEVICEREMOVED;
    // SDL_OpenAudioDevice gives out ids from 2 upwards, so this names the first device opened with
    // it.
    loss.adevice.which = 2;
    SDL_PushEvent(&loss);
    Pass(0.1);
    EXPECT_FALSE(mixer.HasDevice());
    // The mixer does not reopen the device at once; within a further second it has tried again.
    Pass(1);
    EXPECT_EQ(mixer.HasDevice(), isThere);
    EXPECT_TRUE(Source->IsPlaying());
}

TEST_P(SoundTest, ComesWithADeviceThatWasMissing) {
    const auto setDriver = [](const char* driver) { setenv("SDL_AUDIODRIVER", driver, true); };
    setDriver("none");
    // SDL counts the users of a subsystem. Failed attempts to open audio must not give up this
    // hold on events.
    SDL_InitSubSystem(SDL_INIT_EVENTS);  // as the window does
    auto& mixer = Mixer::Instance();
    const auto comesAfter = [&](int minutes) {
        // Each frame stands for a whole minute, so even 200 minutes of failed attempts take just
        // 200 frames.
        for (; minutes > 0; --minutes) FrameLoop::Instance().RunFrame(60);
        EXPECT_FALSE(mixer.HasDevice());
        EXPECT_TRUE(SDL_WasInit(SDL_INIT_EVENTS)) << "the window hears nothing any more";
        setDriver(GetParam());
        FrameLoop::Instance().RunFrame(60);
        return mixer.HasDevice();
    };
    const bool isThere = std::string(GetParam()) == "dummy";
    EXPECT_EQ(comesAfter(1), isThere) << "at the start";

    mixer.SetSilent(true);
    Pass(4);
    // SDL reads the driver's name when audio is initialised. While audio stays up, the change to
    // none would have no effect.
    if (isThere) SDL_QuitSubSystem(SDL_INIT_AUDIO);
    setDriver("none");
    mixer.SetSilent(false);
    EXPECT_EQ(comesAfter(200), isThere) << "when the window came back";
    SDL_QuitSubSystem(SDL_INIT_EVENTS);
}

TEST_P(SoundTest, SourcesMayVanishWhileTheySound) {
    Source->SetClip(AudioClip::Named("Music/Evening"));
    Source->Play();
    Source->PlayOneShot(AudioClip::Named("Win"));
    // The source goes with its object while both its clip and a short sound are playing, so Source
    // must not be used from here on.
    Source->Object().Destroy();
    Pass(0.1);
    auto& next = Scenes::Instance().CreateRoot("Next").AddComponent<AudioSource>();
    next.SetClip(AudioClip::Named("Win"));
    next.Play();  // and sounds on while everything ends
}

}  // namespace
}  // namespace Engine
