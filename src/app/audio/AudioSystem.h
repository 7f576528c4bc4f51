// Everything that the player hears goes through here: effects by their id, and the music in the background. It plays
// what the library AudioRegister names.
//
//     AudioSystem::Instance().Play(AudioId::DiceSfx);
#pragma once

#include <map>
#include <string>
#include <vector>

#include "app/audio/AudioId.h"
#include "platform/scene/Component.h"

namespace Tavrinomek::Core {

class AudioStream;
class MusicPlayer;

// The widgets that hold the music player and the audio managers.
struct AudioRegister {
    std::string Music;  // none when empty
    std::vector<std::string> AudioManagers;

    static AudioRegister Instance();
};
BOOST_DESCRIBE_STRUCT(AudioRegister, (), (Music, AudioManagers))

class AudioSystem : public Component {
public:
    static AudioSystem& Instance();

    void Play(AudioId id);
    void StartMusic();

    // The player's two switches.
    void SetStreamsEnabled(bool isEnabled);
    void SetMusicEnabled(bool isEnabled);

    void Mute(bool isMuted);  // the music, which runs on unheard

protected:
    void OnCreate() override;

private:
    void AddAudioManager(const std::string& widget);
    void Register(AudioStream& stream);
    void SwitchListener();  // off when both switches are

    Handle<MusicPlayer> _musicPlayer;
    std::map<AudioId, AudioStream*> _streams;  // below this object, as long as it lives
    bool _areStreamsOn = true;
    bool _isMusicOn = true;

    BOOST_DESCRIBE_CLASS(AudioSystem, (Component), (), (), ())
};

}  // namespace Tavrinomek::Core
