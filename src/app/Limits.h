// Whatever the game loads because others want it to has a limit in number, size and time.
#pragma once

#include <cstddef>

namespace Tavrinomek::Core {

// Of pictures from the web.
struct PictureLimits {
    static constexpr int Downloads = 4;   // at a time
    static constexpr int Decodings = 16;  // likewise
    static constexpr size_t Bytes = 1 << 20;
    static constexpr double Seconds = 10;
    static constexpr float Side = 400;  // in memory; no avatar is shown larger
    static constexpr size_t InMemory = 60;
    static constexpr size_t FilesKept = 1'000;
    static constexpr size_t BytesKept = 50 << 20;
};

}  // namespace Tavrinomek::Core
