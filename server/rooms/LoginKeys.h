// Keeps one player from logging in as another: the first login of a user id binds its key.
#pragma once

#include <string>
#include <unordered_map>

namespace Tavrinomek::Common {

class LoginKeys {
public:
    using DigestOfKey = std::string;

    // Whether the key is the one of that id, or its first.
    bool Accept(const std::string& userId, const DigestOfKey& key);

private:
    // Whoever wants to fill the memory with ids only pushes out those that haven't been used for longest.
    static constexpr size_t MostIdsOfAge = 50'000;
    std::unordered_map<std::string, DigestOfKey> _recent;
    std::unordered_map<std::string, DigestOfKey> _older;
};

}  // namespace Tavrinomek::Common
