// The sound device, as audio sources use it. Where there is none, everything plays in silence.
#pragma once

#include <atomic>
#include <map>

#include "base/Task.h"
#include "platform/audio/AudioClip.h"

struct Mix_Chunk;
struct _Mix_Music;
union SDL_Event;

namespace Engine {

class AudioSource;

class Mixer {
public:
    static Mixer& Instance();
    Mixer();
    ~Mixer();

    bool HasDevice() const { return _hasDevice; }

    // Adds a sound to those of its source. Long clips are decoded while they sound; there is room for one of them.
    void Play(const AudioSource& source, const AudioClip& clip, float volume, bool loops);

    // Of all sounds of the source.
    void SetVolume(const AudioSource& source, float volume);  // 0 to 1
    void Stop(const AudioSource& source);

    // While the player doesn't see the game, they don't hear it either.
    void SetSilent(bool isSilent);

private:
    static constexpr int ChannelCount = 32;

    void Open();  // now, or as soon as there is a device
    bool OpenDevice();
    void Close();
    static Task<> CloseWhileSilent();
    static int NoticeLoss(void*, SDL_Event* event);  // on any thread
    void OnLoss();
    void Search();
    static Task<> OpenSoon(CancellationToken token);
    bool PlayShort(const AudioSource& source, const AudioClip& clip, float volume, int repeats);
    bool PlayLong();
    void StopLong();
    static void Finish(void* mixer, uint8_t* stream, int length);  // on the device's thread

    bool _hasDevice = false;
    CancellationSource _search;  // for a device
    std::atomic<bool> _isSilent = false;
    float _heard = 1;  // fades to 0 when silent; belongs to the device's thread

    const AudioSource* _channels[ChannelCount] = {};  // who played there last
    std::map<std::string, Mix_Chunk*> _decoded;

    struct Long {
        const AudioSource* Source = nullptr;
        AudioClip Clip;  // its file is read as long as it plays
        float Volume = 0;
        bool Loops = false;
        double Start = 0;  // on the clock
    };
    Long _long;
    _Mix_Music* _music = nullptr;
};

}  // namespace Engine
