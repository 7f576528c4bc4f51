/*
 * Plays a playlist as a small state machine that is driven once a frame. Play only notes the wish
 * and starts the fade; OnAfterUpdate sees that the source is silent or no track is chosen, and
 * starts the next one. _playing says that tracks should follow one another, while _playingAllowed
 * outlasts an empty playlist.
 */
#include "app/audio/MusicPlayer.h"

#include "base/Clock.h"
#include "core/Libraries.h"
#include "platform/scene/SceneObject.h"

namespace Tavrinomek::Core {

ENGINE_COMPONENT(MusicPlayer)

void MusicPlayer::OnCreate() {
    if (!Object().Parent()) Object().KeepAcrossScenes();
    // Silent from the start, so that nothing is heard before a fade raises it.
    _source = Object().AddComponent<AudioSource>([](AudioSource& source) { source.SetVolume(0); });
}

void MusicPlayer::OnEnable() {
    if (_playOnAwake) Play();
}

void MusicPlayer::OnAfterUpdate() {
    const bool needsTrack = !_source->IsPlaying() || !_currentTrack;
    if (_playing && _source->IsEnabled() && needsTrack) StartNextTrack();
}

void MusicPlayer::SetPlaylist(const AudioPlaylist& playlist) {
    std::set<std::string> clips;
    // Checked before _tracks is touched. FindNextTrack looks a track up by equality: in A, B, A, C
    // with equal entries it would go from the second A to B again and never reach C.
    for (const auto& track : playlist.Tracks)
        if (!clips.insert(track.Clip).second) throw std::invalid_argument("twice in the playlist: " + track.Clip);
    _tracks = playlist.Tracks;
    // One without a sound would end at once, in every frame anew.
    std::erase_if(_tracks, [](const AudioTrack& track) { return AudioClip::Named(track.Clip).IsNone(); });
    // Must be set before InvalidatePlaylist, whose call to Play would otherwise load the named
    // playlist over this one.
    _hasPlaylist = true;
    InvalidatePlaylist();
}

void MusicPlayer::InvalidatePlaylist() {
    const bool isHeard = _playing || _source->IsPlaying();
    if (isHeard && _tracks.empty()) Stop(true);
    if (!_playing && _playingAllowed && !_tracks.empty()) Play();
}

void MusicPlayer::Play(float fadeInSeconds) {
    if (!_hasPlaylist && !_playlist.empty()) SetPlaylist(ReadLibrary<AudioPlaylist>(_playlist));
    // With no tracks the permission is still noted, so a later playlist starts by itself.
    _playing = !_tracks.empty();
    _playingAllowed = true;
    if (_playing) InvalidateVolume(fadeInSeconds);
}

void MusicPlayer::Resume() {
    if (_playingAllowed) Play();
}

void MusicPlayer::Stop(bool allowAutoPlay) {
    _playing = false;
    // Permission can be lost here but not won back: Stop(true) after Stop(false) leaves it off.
    _playingAllowed = _playingAllowed && allowAutoPlay;
    _source->Stop();
    _currentTrack.reset();
}

void MusicPlayer::PlayNext() {
    if (_playingAllowed && _source->IsEnabled()) StartNextTrack();
}

void MusicPlayer::SetMusicEnabled(bool isEnabled) { _source->SetEnabled(isEnabled); }
void MusicPlayer::Mute(bool isMuted) { _source->SetMuted(isMuted); }

std::optional<AudioTrack> MusicPlayer::FindNextTrack() const {
    if (_tracks.empty()) return std::nullopt;
    if (!_currentTrack) return _tracks.front();
    const auto current = std::find(_tracks.begin(), _tracks.end(), *_currentTrack);
    const bool hasFollower = current != _tracks.end() && std::next(current) != _tracks.end();
    // In A, B, C, C follows B and A follows C; a track that is no longer in the list also leads to
    // A.
    return hasFollower ? *std::next(current) : _tracks.front();
}

void MusicPlayer::StartNextTrack() {
    const auto next = FindNextTrack();
    if (!next || !_playing) return;
    constexpr float usualFadeIn = 0.15f;
    if (!_volumeWave.IsRunning()) InvalidateVolume(usualFadeIn);
    _currentTrack = next;
    _source->SetClip(AudioClip::Named(next->Clip));
    _source->Play();
}

void MusicPlayer::InvalidateVolume(float fadeInSeconds) {
    // Two fades at once would both write the volume.
    _volumeWave.Stop();
    _source->SetVolume(0);
    _volumeWave = StartRoutine(FadeIn(fadeInSeconds));
}

Routine MusicPlayer::FadeIn(float seconds) {
    float elapsed = 0;
    float progress = 0;
    while (progress < 1) {
        co_await Wait::Frame();
        elapsed += Clock::Instance().DeltaTime();
        // With 0.15 seconds, 0.06 elapsed give 0.4, and a default volume of 0.5 makes that 0.2. A
        // duration of zero is not divided by.
        progress = seconds > 0 ? Clamp01(elapsed / seconds) : 1;
        _source->SetVolume(_defaultVolume * progress);
    }
}

}  // namespace Tavrinomek::Core
