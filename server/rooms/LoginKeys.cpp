#include "server/rooms/LoginKeys.h"

#include <openssl/evp.h>

namespace Tavrinomek::Common {

LoginKeys::DigestOfKey LoginKeys::Digest(const std::string& key) {
    std::string digest(EVP_MAX_MD_SIZE, '\0');
    unsigned size = 0;
    if (!EVP_Digest(key.data(), key.size(), reinterpret_cast<uint8_t*>(digest.data()), &size, EVP_sha256(), nullptr))
        throw std::runtime_error("no digest");
    digest.resize(size);
    return digest;
}

bool LoginKeys::Accept(const std::string& userId, const DigestOfKey& key) {
    for (const auto* bound : {&_recent, &_older}) {
        const auto found = bound->find(userId);
        if (found != bound->end() && found->second != key) return false;
    }
    if (_recent.size() >= MostIdsOfAge) _older = std::exchange(_recent, {});
    _recent[userId] = key;
    return true;
}

}  // namespace Tavrinomek::Common
