// A sound of assets/sounds (OGG Vorbis). Copies share it.
#pragma once

#include <memory>
#include <string>

#include "platform/scene/Fields.h"

namespace Engine {

class AudioClip {
public:
    AudioClip() = default;  // none

    // A missing or broken one is logged and is none.
    static AudioClip Named(const std::string& name);

    bool IsNone() const { return !_recording; }
    const std::string& Name() const;
    float Length() const;  // in seconds

    bool operator==(const AudioClip&) const = default;

private:
    friend class Mixer;
    struct Recording {
        std::string Name;
        std::string File;  // its whole content
        float Length;
    };
    std::shared_ptr<const Recording> _recording;
};

template <>
struct FieldOf<AudioClip> : PlainField<AudioClip> {  // by its name
    static void Read(std::string_view text, AudioClip& value, const Elements&);
};

}  // namespace Engine
