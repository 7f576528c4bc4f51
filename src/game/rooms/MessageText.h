// Texts as they travel between players: compressed, as one raw LZF stream.
#pragma once

#include <string>
#include <string_view>

namespace Tavrinomek::Common {

std::string CompressText(std::string_view text);

// An empty text for bytes that are no such stream, or that would be longer than 256 KiB.
std::string DecompressText(std::string_view bytes);

}  // namespace Tavrinomek::Common
