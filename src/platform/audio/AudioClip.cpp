#include "platform/audio/AudioClip.h"

#include <bit>

#include "base/Log.h"
#include "platform/scene/Resources.h"

namespace Engine {

namespace {

static_assert(std::endian::native == std::endian::little, "OGG files hold their numbers in this order");

template <class T>
T NumberAt(std::string_view file, size_t position) {
    T number = 0;
    if (position + sizeof number <= file.size()) std::memcpy(&number, file.data() + position, sizeof number);
    return number;
}

// The last page of an OGG file tells how many samples there are, the first one how many make a second. So the length is
// known without a sound device and without decoding anything.
float LengthOf(std::string_view file) {
    const size_t header = file.find("\x01vorbis");
    const size_t lastPage = file.rfind("OggS");
    if (header == std::string_view::npos || lastPage == std::string_view::npos) return 0;
    const auto samplesPerSecond = NumberAt<uint32_t>(file, header + 12);
    const auto samples = NumberAt<int64_t>(file, lastPage + 6);
    return samplesPerSecond > 0 ? float(double(samples) / samplesPerSecond) : 0;
}

}  // namespace

AudioClip AudioClip::Named(const std::string& name) {
    auto& resources = Resources::Instance();
    AudioClip clip;
    clip._recording = resources.Cached<Recording>(name, [&]() -> std::shared_ptr<const Recording> {
        std::string file = resources.Read(ResourceKind::Sound, name);
        const float length = LengthOf(file);
        if (length > 0) return std::make_shared<Recording>(Recording{name, std::move(file), length});
        WriteLog(LogLevel::Error, "the sound \"" + name + "\" can't be read");
        return nullptr;
    });
    return clip;
}

const std::string& AudioClip::Name() const {
    static const auto& none = *new std::string;
    return _recording ? _recording->Name : none;
}

float AudioClip::Length() const { return _recording ? _recording->Length : 0; }

void FieldOf<AudioClip>::Read(std::string_view text, AudioClip& value, const Elements&) {
    const std::string name(text);
    if (name.empty()) return;
    if (!Resources::Instance().Has(ResourceKind::Sound, name)) throw FieldError("there is no sound \"" + name + "\"");
    value = AudioClip::Named(name);
}

}  // namespace Engine
