// One recording of a sound effect, and how it is played: how loud, how late, how long.
#pragma once

#include "platform/audio/AudioSource.h"
#include "platform/canvas/Curve.h"

namespace Tavrinomek::Core {

class AudioNode : public Component {
public:
    void Play();
    void PlayOneShot();  // on top of what sounds already, simply as it was recorded
    void Stop();
    void SetMuted(bool isMuted);
    void SetPlayable(bool isPlayable);

    const AudioSource& Source() const { return *_source; }

protected:
    void OnCreate() override;

private:
    bool CanPlay() const;
    Routine PlayAfterDelay();
    Routine PlayOneShotAfterDelay();
    Routine FollowDynamicVolume();
    Routine StopAfterDuration();

    AudioClip _clip;
    float _volume = 1;
    float _delay = 0;                     // seconds before it starts
    float _clipDuration = 0;              // when given, it sounds for exactly so many seconds
    bool _dynamicVolumeControll = false;  // shapes the volume with the curve
    Curve _dynamicVolume;                 // seconds to a share of the volume

    Handle<AudioSource> _source;
    RoutineHandle _dynamicVolumeCoroutine;
    RoutineHandle _controllDurationCoroutine;

    BOOST_DESCRIBE_CLASS(AudioNode, (Component), (), (),
                         (_clip, _volume, _delay, _clipDuration, _dynamicVolumeControll, _dynamicVolume))
};

}  // namespace Tavrinomek::Core
