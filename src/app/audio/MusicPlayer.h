// The music in the background: plays the tracks of a playlist one after another, round and round, and lets each one
// rise out of the silence.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "app/audio/AudioPlaylist.h"
#include "platform/audio/AudioSource.h"

namespace Tavrinomek::Core {

class MusicPlayer : public Component, public AfterUpdateHandler {
public:
    // Throws when the playlist holds a clip twice, and changes nothing then.
    void SetPlaylist(const AudioPlaylist& playlist);

    void Play() { Play(_crescendoDuration); }
    void Play(float fadeInSeconds);
    void Resume();                  // unless it was stopped for good
    void Stop(bool allowAutoPlay);  // with auto-play, the next playlist starts by itself
    void PlayNext();

    void SetMusicEnabled(bool isEnabled);  // switched on again, it goes on with the next track
    void Mute(bool isMuted);               // runs on unheard

    bool IsPlaying() const { return _playing; }
    bool IsPlayingAllowed() const { return _playingAllowed; }
    const std::optional<AudioTrack>& CurrentTrack() const { return _currentTrack; }
    const AudioSource& Source() const { return *_source; }

    const std::vector<AudioTrack>& Tracks() const { return _tracks; }

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnAfterUpdate() override;

private:
    void InvalidatePlaylist();
    void InvalidateVolume(float fadeInSeconds);
    Routine FadeIn(float seconds);
    std::optional<AudioTrack> FindNextTrack() const;
    void StartNextTrack();

    std::string _playlist;  // its name in assets/libraries, for as long as no other one is set
    float _defaultVolume = 0.5f;
    float _crescendoDuration = 0.15f;
    bool _playOnAwake = false;

    Handle<AudioSource> _source;
    std::vector<AudioTrack> _tracks;
    std::optional<AudioTrack> _currentTrack;
    bool _hasPlaylist = false;
    bool _playing = false;         // it is meant to be heard
    bool _playingAllowed = false;  // somebody has asked for it, and nobody has ended it since
    RoutineHandle _volumeWave;

    BOOST_DESCRIBE_CLASS(MusicPlayer, (Component), (), (),
                         (_playlist, _defaultVolume, _crescendoDuration, _playOnAwake))
};

}  // namespace Tavrinomek::Core
