#include "app/audio/AudioStream.h"

#include "app/audio/AudioNode.h"
#include "core/Collections.h"

namespace Tavrinomek::Core {

ENGINE_COMPONENT(GenericAudioStream)
ENGINE_COMPONENT(AudioManager)

std::vector<AudioNode*> GenericAudioStream::Sources() const { return Object().FindAllInChildren<AudioNode>(); }

void GenericAudioStream::Play() {
    const auto sources = Sources();
    if (_playMode == PlayMode::Random) {
        if (auto* source = GetRandomElement(sources)) source->Play();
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
