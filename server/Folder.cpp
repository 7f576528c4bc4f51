#include "server/Folder.h"

#include <ctime>

#include <fmt/format.h>

namespace Tavrinomek::Common {

namespace fs = std::filesystem;

void CreateFolder(const fs::path& folder) {
    const bool isNew = fs::create_directories(folder);
    if (isNew) fs::permissions(folder, fs::perms::owner_all);
}

fs::path NameAside(const fs::path& file) { return fmt::format("{}.damaged-{}", file.string(), std::time(nullptr)); }

void MoveDatabase(const fs::path& file, const fs::path& to) {
    for (const char* ending : {"", "-wal", "-shm"}) {
        std::error_code ignored;
        fs::rename(file.string() + ending, to.string() + ending, ignored);
    }
}

}  // namespace Tavrinomek::Common
