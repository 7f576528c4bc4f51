/*
 * Makes an HMAC-SHA256 of the purpose, keyed with the secret, and writes it as hex.
 */
#include "app/device/DerivedSecret.h"

#include <fmt/ranges.h>
#include <openssl/hmac.h>

namespace Tavrinomek::Core {

std::string DeriveSecret(const std::string& secret, const std::string& purpose) {
    std::array<uint8_t, EVP_MAX_MD_SIZE> code;
    unsigned size = 0;
    const auto* bytes = reinterpret_cast<const uint8_t*>(purpose.data());
    if (!HMAC(EVP_sha256(), secret.data(), int(secret.size()), bytes, purpose.size(), code.data(), &size))
        throw std::runtime_error("nothing can be derived from the secret");
    // The buffer fits any digest; only the 32 bytes reported in size become text, 64 digits.
    return fmt::format("{:02x}", fmt::join(code.begin(), code.begin() + size, ""));
}

}  // namespace Tavrinomek::Core
