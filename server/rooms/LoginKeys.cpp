#include "server/rooms/LoginKeys.h"

namespace Tavrinomek::Common {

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
