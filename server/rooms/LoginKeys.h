// Keeps one player from logging in as another: the first login of a user id binds its key.
#pragma once

#include "storage/database/Database.h"

namespace Tavrinomek::Common {

class LoginKeys {
public:
    using DigestOfKey = std::string;

    // They are kept in the folder; without one, until the server ends.
    explicit LoginKeys(const std::filesystem::path& folder);

    // Whether the key is the one of that id, or its first.
    bool Accept(const std::string& userId, const DigestOfKey& key);

private:
    Database _database;
};

}  // namespace Tavrinomek::Common
