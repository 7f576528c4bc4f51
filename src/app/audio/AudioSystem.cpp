/*
 * Builds the audio object on first use, fills it from the register and then hands each request on
 * to what was built. OnCreate puts the music player and the audio managers below this object and
 * enters their streams in the map by id, so later calls only look things up. Both switches feed
 * one listener.
 */
#include "app/audio/AudioSystem.h"

#include "app/audio/AudioStream.h"
#include "app/audio/MusicPlayer.h"
#include "base/EnumName.h"
#include "base/Singletons.h"
#include "core/Libraries.h"
#include "core/Log.h"
#include "platform/audio/AudioSource.h"
#include "platform/scene/SceneFile.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Scenes.h"

namespace Tavrinomek::Core {

AudioRegister AudioRegister::Instance() { return ReadLibrary<AudioRegister>("AudioRegister"); }

AudioSystem& AudioSystem::Instance() {
    // The handle is filled once the component stands. The listener goes on the same object because
    // SwitchListener looks for it there.
    auto& instance = Singletons::Get<Handle<AudioSystem>>();
    if (!instance) {
        auto& object = Scenes::Instance().CreateRoot("AudioSystem");
        object.AddComponent<AudioListener>();
        instance = object.AddComponent<AudioSystem>();
    }
    return *instance;
}

void AudioSystem::OnCreate() {
    const auto audioRegister = AudioRegister::Instance();
    // Without a name the handle stays empty, which is why the music calls below ask for it first.
    if (!audioRegister.Music.empty())
        _musicPlayer = SceneFile::CreateWidget(audioRegister.Music, Object()).Find<MusicPlayer>();
    for (const auto& widget : audioRegister.AudioManagers) AddAudioManager(widget);
}

void AudioSystem::AddAudioManager(const std::string& widget) {
    const auto* manager = SceneFile::CreateWidget(widget, Object()).Find<AudioManager>();
    if (!manager) return Log::Warning(widget + " has no component AudioManager!");
    for (auto* stream : manager->Streams()) Register(*stream);
}

void AudioSystem::Register(AudioStream& stream) {
    // emplace keeps the first entry: of two streams with one id, only the earlier is played or
    // switched here.
    const bool isNew = _streams.emplace(stream.Id(), &stream).second;
    if (!isNew) Log::Warning("duplicated audio stream id " + EnumName(stream.Id()));
}

void AudioSystem::Play(AudioId id) {
    const auto found = _streams.find(id);
    if (found == _streams.end()) return Log::Warning(EnumName(id) + " not registered!");
    found->second->Play();
}

void AudioSystem::StartMusic() {
    if (_musicPlayer) _musicPlayer->Play();
}

void AudioSystem::SetStreamsEnabled(bool isEnabled) {
    for (const auto& [id, stream] : _streams) stream->SetPlayable(isEnabled);
    _areStreamsOn = isEnabled;
    SwitchListener();
}

void AudioSystem::SetMusicEnabled(bool isEnabled) {
    if (_musicPlayer) _musicPlayer->SetMusicEnabled(isEnabled);
    _isMusicOn = isEnabled;
    SwitchListener();
}

// With effects off and music on, false || true leaves the listener on.
void AudioSystem::SwitchListener() { Object().Find<AudioListener>()->SetEnabled(_areStreamsOn || _isMusicOn); }

void AudioSystem::Mute(bool isMuted) {
    if (_musicPlayer) _musicPlayer->Mute(isMuted);
}

}  // namespace Tavrinomek::Core
