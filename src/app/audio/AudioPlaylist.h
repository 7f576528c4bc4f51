// A list of background music, kept in assets/libraries.
#pragma once

#include <string>
#include <vector>

#include "platform/scene/Fields.h"

namespace Tavrinomek::Core {

// Two tracks are the same when they play the same clip.
struct AudioTrack {
    std::string Name;
    std::string Genre;
    std::string Artist;
    std::string Clip;  // its name in assets/sounds

    bool operator==(const AudioTrack& other) const { return Clip == other.Clip; }
};
BOOST_DESCRIBE_STRUCT(AudioTrack, (), (Name, Genre, Artist, Clip))

struct AudioPlaylist {
    std::string Name;
    std::vector<AudioTrack> Tracks;
};
BOOST_DESCRIBE_STRUCT(AudioPlaylist, (), (Name, Tracks))

}  // namespace Tavrinomek::Core
