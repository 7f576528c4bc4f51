#include "platform/audio/Mixer.h"

#include <span>

#include <SDL.h>
#include <SDL_mixer.h>

#include "base/Clock.h"
#include "base/FrameLoop.h"
#include "base/Log.h"
#include "base/Singletons.h"

namespace Engine {

namespace {

constexpr int SamplesPerSecond = 44100;
constexpr int SamplesAhead = 512;  // 12 ms: short enough for a tile to click when it lands
constexpr float LongSeconds = 15;
// A sound cut off in the middle would crack.
constexpr int FadeMilliseconds = 80;
constexpr int LongFadeMilliseconds = 300;
constexpr double LongestSearchPause = 60;

int DeviceVolume(float volume) { return int(std::lround(std::clamp(volume, 0.0f, 1.0f) * MIX_MAX_VOLUME)); }

SDL_RWops* ReadFrom(const std::string& file) { return SDL_RWFromConstMem(file.data(), int(file.size())); }

// Several sounds at once may be louder than a device can play. What rises above -3 dB is bent, so that nothing passes
// -1 dB; cut off, it would crackle.
float Bend(float sample) {
    constexpr float loud = 0.7f;
    constexpr float room = 0.19f;
    const float above = std::abs(sample) - loud;
    return above > 0 ? std::copysign(loud + room * std::tanh(above / room), sample) : sample;
}

void LogFailure(const char* what) {
    WriteLog(LogLevel::Warning, std::string("sound: ") + what + ": " + SDL_GetError());
}

// Each end of the sound is also one of SDL's events. One too many, and the window hears nothing any more.
void LeaveSoundService() {
    if (SDL_WasInit(SDL_INIT_AUDIO)) SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

}  // namespace

Mixer& Mixer::Instance() { return Singletons::Get<Mixer>(); }

Mixer::Mixer() { Open(); }

Mixer::~Mixer() {
    const bool isFading = _hasDevice && _isSilent;
    if (isFading) SDL_Delay(FadeMilliseconds + 2 * 1000 * SamplesAhead / SamplesPerSecond);
    Close();
    for (const auto& [name, chunk] : _decoded) Mix_FreeChunk(chunk);
    Mix_Quit();
    LeaveSoundService();  // may take half a second
}

void Mixer::Open() {
    if (OpenDevice()) return;
    LogFailure("there is no device, the game plays in silence");
    Search();
}

bool Mixer::OpenDevice() {
    const bool isReady = SDL_WasInit(SDL_INIT_AUDIO) || SDL_InitSubSystem(SDL_INIT_AUDIO) == 0;
    _hasDevice = isReady && Mix_OpenAudio(SamplesPerSecond, AUDIO_F32SYS, 2, SamplesAhead) == 0;
    if (!_hasDevice) {
        LeaveSoundService();  // the next time, another one may be there
        return false;
    }
    Mix_AllocateChannels(ChannelCount);
    Mix_SetPostMix(&Finish, this);
    SDL_AddEventWatch(&NoticeLoss, nullptr);
    if (_long.Source) PlayLong();
    return true;
}

void Mixer::Close() {
    if (!std::exchange(_hasDevice, false)) return;
    SDL_DelEventWatch(&NoticeLoss, nullptr);
    Mix_HaltChannel(-1);
    std::ranges::fill(_channels, nullptr);
    StopLong();
    Mix_SetPostMix(nullptr, nullptr);  // it would be called as soon as somebody opens a device again
    Mix_CloseAudio();
}

int Mixer::NoticeLoss(void*, SDL_Event* event) {
    const bool isOpenOne = event->type == SDL_AUDIODEVICEREMOVED && event->adevice.which != 0;
    if (isOpenOne)
        FrameLoop::Instance().Post([] {
            if (const auto mixer = Singletons::Find<Mixer>()) mixer->OnLoss();
        });
    return 0;
}

void Mixer::OnLoss() {
    WriteLog(LogLevel::Warning, "sound: the device is gone");
    Close();
    if (!_isSilent) Search();
}

// It was unplugged, or the system's sound service starts later than the game, or anew.
void Mixer::Search() {
    _search.Cancel();
    _search = {};
    OpenSoon(_search.Token()).Forget();
}

Task<> Mixer::OpenSoon(CancellationToken token) {
    for (double pause = 1;; pause = std::min(2 * pause, LongestSearchPause)) {
        co_await Delay(pause, token);
        const auto mixer = Singletons::Find<Mixer>();
        if (!mixer || mixer->OpenDevice()) co_return;
    }
}

void Mixer::SetSilent(bool isSilent) {
    _isSilent = isSilent;
    _search.Cancel();
    if (isSilent)
        CloseWhileSilent().Forget();
    else if (!_hasDevice)
        Open();
}

// An open device costs more than everything else that a hidden game does. One that was opened only just now would hold
// up the frames until it plays.
Task<> Mixer::CloseWhileSilent() {
    co_await Delay(3);
    const auto mixer = Singletons::Find<Mixer>();
    if (mixer && mixer->_isSilent) mixer->Close();
}

void Mixer::Play(const AudioSource& source, const AudioClip& clip, float volume, bool loops) {
    const bool isLong = clip.Length() >= LongSeconds;
    if (isLong) {
        StopLong();
        _long = {&source, clip, volume, loops, Clock::Instance().RealSinceStart()};
    }
    if (!_hasDevice) return;
    const bool sounds = isLong ? PlayLong() : PlayShort(source, clip, volume, loops ? -1 : 0);
    if (!sounds) LogFailure(clip.Name().c_str());
}

bool Mixer::PlayShort(const AudioSource& source, const AudioClip& clip, float volume, int repeats) {
    const int channel = Mix_GroupAvailable(-1);
    if (channel < 0) return true;  // in such a noise nobody misses one sound more
    auto& chunk = _decoded[clip.Name()];
    if (!chunk) chunk = Mix_LoadWAV_RW(ReadFrom(clip._recording->File), true);
    if (!chunk) return false;
    _channels[channel] = &source;
    Mix_Volume(channel, DeviceVolume(volume));
    return Mix_PlayChannel(channel, chunk, repeats) >= 0;
}

// It goes on where it would be if it had sounded all the time.
bool Mixer::PlayLong() {
    const double passed = Clock::Instance().RealSinceStart() - _long.Start;
    const double length = _long.Clip.Length();
    if (passed >= length && !_long.Loops) return true;
    _music = Mix_LoadMUS_RW(ReadFrom(_long.Clip._recording->File), true);
    if (!_music) return false;
    Mix_VolumeMusic(DeviceVolume(_long.Volume));
    return Mix_FadeInMusicPos(_music, _long.Loops ? -1 : 0, 0, std::fmod(passed, length)) == 0;
}

void Mixer::StopLong() {
    if (!_music) return;
    Mix_HaltMusic();  // else freeing it would wait until it has faded out
    Mix_FreeMusic(std::exchange(_music, nullptr));
}

void Mixer::SetVolume(const AudioSource& source, float volume) {
    for (int channel = 0; channel < ChannelCount; ++channel)
        if (_channels[channel] == &source) Mix_Volume(channel, DeviceVolume(volume));
    if (_long.Source != &source) return;
    _long.Volume = volume;
    Mix_VolumeMusic(DeviceVolume(volume));
}

void Mixer::Stop(const AudioSource& source) {
    for (int channel = 0; channel < ChannelCount; ++channel) {
        if (_channels[channel] != &source) continue;
        Mix_FadeOutChannel(channel, FadeMilliseconds);
        _channels[channel] = nullptr;
    }
    if (_long.Source != &source) return;
    Mix_FadeOutMusic(LongFadeMilliseconds);
    _long.Source = nullptr;
}

void Mixer::Finish(void* mixer, uint8_t* stream, int length) {
    constexpr int channels = 2;
    constexpr float step = 1000.0f / (FadeMilliseconds * SamplesPerSecond * channels);
    auto& self = *static_cast<Mixer*>(mixer);
    const float target = self._isSilent ? 0 : 1;
    for (float& sample : std::span(reinterpret_cast<float*>(stream), size_t(length) / sizeof(float))) {
        self._heard += std::clamp(target - self._heard, -step, step);
        sample = Bend(sample) * self._heard;
    }
}

}  // namespace Engine
