#include "server/Digest.h"

#include <array>

#include <fmt/ranges.h>
#include <openssl/evp.h>

namespace Tavrinomek::Common {

std::string DigestOf(const std::string& secret) {
    std::array<uint8_t, EVP_MAX_MD_SIZE> digest;
    unsigned size = 0;
    if (!EVP_Digest(secret.data(), secret.size(), digest.data(), &size, EVP_sha256(), nullptr))
        throw std::runtime_error("no digest");
    return fmt::format("{:02x}", fmt::join(digest.begin(), digest.begin() + size, ""));
}

}  // namespace Tavrinomek::Common
