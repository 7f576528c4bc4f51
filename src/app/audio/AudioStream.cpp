#include "app/audio/AudioStream.h"

#include "app/audio/AudioNode.h"
#include "base/Clock.h"
#include "core/Collections.h"

namespace Tavrinomek::Core {

ENGINE_COMPONENT(GenericAudioStream)
ENGINE_COMPONENT(AudioManager)

std::vector<AudioNode*> GenericAudioStream::Sources() const { return Object().FindAllInChildren<AudioNode>(); }

void GenericAudioStream::Play() {
    constexpr double together = 0.04;
    const double now = Clock::Instance().RealSinceStart();
    if (now - _started < together) return;
    _started = now;

    auto sources = Sources();
    if (_playMode == PlayMode::Random) {
        if (sources.size() > 1) std::erase(sources, _latest);
        _latest = GetRandomElement(sources);
        if (_latest) _latest->Play();
    } else {
        for (auto* source : sources) source->Play();
    }
}

void GenericAudioStream::Stop() {
    for (auto* source : Sources()) source->Stop();
}

void GenericAudioStream::SetMuted(bool isMuted) {
    for (auto* source : Sources()) source->SetMuted(isMuted);
}

void GenericAudioStream::SetPlayable(bool isPlayable) {
    for (auto* source : Sources()) source->SetPlayable(isPlayable);
}

std::vector<AudioStream*> AudioManager::Streams() const { return Object().FindAllInChildren<AudioStream>(); }

}  // namespace Tavrinomek::Core
