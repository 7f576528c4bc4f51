#include "app/audio/AudioNode.h"

#include "base/Clock.h"
#include "platform/scene/SceneObject.h"

namespace Tavrinomek::Core {

ENGINE_COMPONENT(AudioNode)

void AudioNode::OnCreate() {
    _source = Object().AddComponent<AudioSource>([this](AudioSource& source) {
        source.SetClip(_clip);
        source.SetVolume(_volume);
    });
}

bool AudioNode::CanPlay() const { return !_clip.IsNone() && _source->IsEnabled(); }

void AudioNode::Play() {
    if (CanPlay()) StartRoutine(PlayAfterDelay());
}

void AudioNode::PlayOneShot() {
    if (CanPlay()) StartRoutine(PlayOneShotAfterDelay());
}

void AudioNode::Stop() { _source->Stop(); }
void AudioNode::SetMuted(bool isMuted) { _source->SetMuted(isMuted); }
void AudioNode::SetPlayable(bool isPlayable) { _source->SetEnabled(isPlayable); }

Routine AudioNode::PlayAfterDelay() {
    if (_delay > 0) co_await Wait::Seconds(_delay);
    if (_dynamicVolumeControll) {
        _dynamicVolumeCoroutine.Stop();
        _dynamicVolumeCoroutine = StartRoutine(FollowDynamicVolume());
    }
    if (_clipDuration > 0) {
        _controllDurationCoroutine.Stop();
        _controllDurationCoroutine = StartRoutine(StopAfterDuration());
        if (_clipDuration > _clip.Length()) _source->SetLooping(true);
    }
    _source->Play();
}

Routine AudioNode::PlayOneShotAfterDelay() {
    if (_delay > 0) co_await Wait::Seconds(_delay);
    _source->PlayOneShot(_clip);
}

Routine AudioNode::FollowDynamicVolume() {
    const float duration = _dynamicVolume.LastTime();
    float elapsed = 0;
    do {
        _source->SetVolume(_dynamicVolume.Evaluate(elapsed) * _volume);
        co_await Wait::Frame();
        elapsed += Clock::Instance().DeltaTime();
    } while (elapsed < duration);
}

Routine AudioNode::StopAfterDuration() {
    co_await Wait::Seconds(_clipDuration);
    _source->Stop();
}

}  // namespace Tavrinomek::Core
