// Keeps one player from logging in as another: the first login of a user id binds its key.
#pragma once

#include "server/Budgets.h"
#include "storage/database/Table.h"

namespace Tavrinomek::Common {

class LoginKeys {
public:
    using DigestOfKey = std::string;

    // They are kept in the folder; without one, until the server ends.
    explicit LoginKeys(const std::filesystem::path& folder);

    // Whether the key is the one of that id, or its first. Of the new ids from an address in the network only so many
    // are remembered; the others can play, too. Nor does it keep anybody out when the file fails.
    bool Accept(const std::string& userId, const DigestOfKey& key, const std::string& address);

private:
    struct KeyRow {
        int64_t LastUse = 0;  // uses are counted on; an id has one row, however often it comes
        std::string UserId;
        DigestOfKey Key;
        BOOST_DESCRIBE_CLASS(KeyRow, (), (LastUse, UserId, Key), (), ())
    };

    void Open();
    void Connect(const std::string& file);
    std::optional<DigestOfKey> FindKey(const std::string& userId);
    void Remember(const std::string& userId, const DigestOfKey& key);
    void ForgetOldest();

    const std::string _file;
    SqlDatabase _database;
    Table<KeyRow> _keys{_database, "KEYS", {"LAST_USE INTEGER PRIMARY KEY", "USER_ID TEXT UNIQUE", "KEY TEXT"}};
    int64_t _count = 0;  // of ids that are remembered
    Budgets _newIds;
};

}  // namespace Tavrinomek::Common
