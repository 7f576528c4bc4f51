#include "game/rooms/MessageText.h"

#include <cerrno>

#include <liblzf/lzf.h>

namespace Tavrinomek::Common {

namespace {

constexpr size_t LongestText = 256 * 1024;  // all moves of a long game, which a friend repeats after an outage

}  // namespace

std::string CompressText(std::string_view text) {
    if (text.empty()) return {};  // the library takes "nothing" for "no room"
    // Enough for texts that only grow by being compressed.
    std::string bytes(text.size() + text.size() / 16 + 16, '\0');
    bytes.resize(lzf_compress(text.data(), unsigned(text.size()), bytes.data(), unsigned(bytes.size())));
    return bytes;
}

std::string DecompressText(std::string_view bytes) {
    if (bytes.empty()) return {};
    std::string text;
    for (size_t size = bytes.size() * 2; text.size() < LongestText; size *= 2) {
        text.resize(std::min(size, LongestText));
        errno = 0;
        const size_t length = lzf_decompress(bytes.data(), unsigned(bytes.size()), text.data(), unsigned(text.size()));
        if (length > 0) return text.substr(0, length);
        if (errno != E2BIG) return {};
    }
    return {};
}

}  // namespace Tavrinomek::Common
