// How large a picture is, read from the head of its file: a few bytes from the network may unfold into gigabytes, which
// nobody should find out by unfolding them.
#pragma once

#include <optional>
#include <string_view>

namespace Engine {

struct PictureSize {
    int Width;
    int Height;
};

// Of a PNG or JPEG file; none for anything else.
std::optional<PictureSize> ReadPictureSize(std::string_view file);

}  // namespace Engine
