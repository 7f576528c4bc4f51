// The tables that the game keeps on this device.
//
// What they hold can be had again from elsewhere, so no state of the file stops the game: a damaged one is replaced by
// an empty one, and where nothing can be written, the tables live on in memory until the game ends.
#pragma once

#include "storage/database/SqlDatabase.h"

namespace Tavrinomek::Common {

class Database : public SqlDatabase {
public:
    explicit Database(std::filesystem::path file);

    // The function may be called twice.
    void InTransaction(const std::function<void()>& write) override;

private:
    void Open();
    void ContinueInMemory(const std::exception& reason);

    std::filesystem::path _file;
    bool _isInMemory = false;
};

}  // namespace Tavrinomek::Common
