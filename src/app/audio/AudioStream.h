// What sounds for one AudioId.
#pragma once

#include <vector>

#include "app/audio/AudioId.h"
#include "platform/scene/Fields.h"

namespace Tavrinomek::Core {

class AudioNode;

class AudioStream : public Component {
public:
    AudioId Id() const { return _audioId; }

    virtual void Play() = 0;
    virtual void Stop() = 0;
    virtual void SetMuted(bool isMuted) = 0;
    virtual void SetPlayable(bool isPlayable) = 0;

private:
    AudioId _audioId = AudioId::None;

    BOOST_DESCRIBE_CLASS(AudioStream, (Component), (), (), (_audioId))
};

enum class PlayMode {
    Sync = 0,   // all recordings together
    Random = 1  // one of them, never twice in a row, so that a sound heard often doesn't tire
};
BOOST_DESCRIBE_ENUM(PlayMode, Sync, Random)

// Plays the audio nodes that stand below it. What happens together is heard as one: the same sound on top of itself
// would only be louder.
class GenericAudioStream : public AudioStream {
public:
    void Play() override;
    void Stop() override;
    void SetMuted(bool isMuted) override;
    void SetPlayable(bool isPlayable) override;

private:
    std::vector<AudioNode*> Sources() const;

    PlayMode _playMode = PlayMode::Sync;

    double _started = -1;          // on the clock
    AudioNode* _latest = nullptr;  // of those that play by chance

    BOOST_DESCRIBE_CLASS(GenericAudioStream, (AudioStream), (), (), (_playMode))
};

// A set of streams that belong together: those that stand below it.
class AudioManager : public Component {
public:
    std::vector<AudioStream*> Streams() const;

private:
    BOOST_DESCRIBE_CLASS(AudioManager, (Component), (), (), ())
};

}  // namespace Tavrinomek::Core
