#include "platform/audio/AudioSource.h"

#include "base/Clock.h"
#include "base/Singletons.h"
#include "platform/audio/Mixer.h"

namespace Engine {

ENGINE_COMPONENT(AudioSource)
ENGINE_COMPONENT(AudioListener)

void AudioSource::Play() {
    Stop();
    if (!IsOn() || _clip.IsNone()) return;
    _end = _loop ? std::numeric_limits<double>::infinity() : Clock::Instance().RealSinceStart() + _clip.Length();
    Mixer::Instance().Play(*this, _clip, HeardVolume(), _loop);
}

void AudioSource::PlayOneShot(const AudioClip& clip) {
    if (IsOn() && !clip.IsNone()) Mixer::Instance().Play(*this, clip, HeardVolume(), false);
}

void AudioSource::Stop() {
    _end = 0;
    // At the end of the game the device may be gone before the last scene.
    if (const auto mixer = Singletons::Find<Mixer>()) mixer->Stop(*this);
}

bool AudioSource::IsPlaying() const { return Clock::Instance().RealSinceStart() < _end; }

void AudioSource::SetVolume(float volume) {
    _volume = volume;
    UpdateVolume();
}

void AudioSource::SetMuted(bool isMuted) {
    _mute = isMuted;
    UpdateVolume();
}

void AudioSource::UpdateVolume() const {
    if (const auto mixer = Singletons::Find<Mixer>()) mixer->SetVolume(*this, HeardVolume());
}

void AudioListener::OnEnable() {
    if (const auto mixer = Singletons::Find<Mixer>()) mixer->SetSilent(false);
}

void AudioListener::OnDisable() {
    if (const auto mixer = Singletons::Find<Mixer>()) mixer->SetSilent(true);
}

void AudioListener::OnApplicationPause(bool isPaused) { Mixer::Instance().SetSilent(isPaused || !IsOn()); }

}  // namespace Engine
