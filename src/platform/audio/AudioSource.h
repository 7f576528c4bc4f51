// A scene object's voice: plays one clip at a time, and any number of short ones on top of it. Silent while switched
// off.
#pragma once

#include "platform/audio/AudioClip.h"

namespace Engine {

class AudioSource : public Component {
public:
    const AudioClip& Clip() const { return _clip; }
    void SetClip(AudioClip clip) { _clip = std::move(clip); }  // heard from the next Play on

    void Play();  // from its beginning
    void PlayOneShot(const AudioClip& clip);
    void Stop();

    // Whether the clip is at its turn; it takes its time also when it is muted or there is no sound device.
    bool IsPlaying() const;

    float Volume() const { return _volume; }
    void SetVolume(float volume);  // 0 to 1
    void SetMuted(bool isMuted);
    void SetLooping(bool isLooping) { _loop = isLooping; }  // counts from the next Play on

protected:
    void OnDisable() override { Stop(); }

private:
    float HeardVolume() const { return _mute ? 0 : _volume; }
    void UpdateVolume() const;

    AudioClip _clip;
    float _volume = 1;
    bool _mute = false;
    bool _loop = false;
    double _end = 0;  // on the clock, of the clip that was started last

    BOOST_DESCRIBE_CLASS(AudioSource, (Component), (), (), (_clip, _volume, _mute, _loop))
};

// The ear of the game. While it is switched off or the application rests in the background, it hears nothing.
class AudioListener : public Component {
protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnApplicationPause(bool isPaused) override;

private:
    BOOST_DESCRIBE_CLASS(AudioListener, (Component), (), (), ())
};

}  // namespace Engine
