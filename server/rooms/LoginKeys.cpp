#include "server/rooms/LoginKeys.h"

#include <openssl/evp.h>

namespace Tavrinomek::Common {

namespace {

std::string Digest(const std::string& key) {
    std::string digest(EVP_MAX_MD_SIZE, '\0');
    unsigned size = 0;
    if (!EVP_Digest(key.data(), key.size(), reinterpret_cast<uint8_t*>(digest.data()), &size, EVP_sha256(), nullptr))
        throw std::runtime_error("no digest");
    digest.resize(size);
    return digest;
}

}  // namespace

bool LoginKeys::Accept(const std::string& userId, const std::string& key) {
    const auto digest = Digest(key);
    for (const auto* bound : {&_recent, &_older}) {
        const auto found = bound->find(userId);
        if (found != bound->end() && found->second != digest) return false;
    }
    if (_recent.size() >= MostIdsOfAge) _older = std::exchange(_recent, {});
    _recent[userId] = digest;
    return true;
}

}  // namespace Tavrinomek::Common
