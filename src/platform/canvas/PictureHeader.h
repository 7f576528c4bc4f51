// Looks at pictures from outside before anybody decodes them: a few bytes may unfold into gigabytes or keep a decoder
// busy for minutes.
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Engine {

struct PictureSize {
    int Width;
    int Height;
};

// Of a PNG or JPEG file; none for anything else.
std::optional<PictureSize> ReadPictureSize(std::string_view file);

// The same picture as a decoder may have it; none when it is no PNG or JPEG file or has more points to a side.
std::optional<std::string> MakeHarmless(std::string_view file, int largestSide);

}  // namespace Engine
