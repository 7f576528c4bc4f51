#include "server/Folder.h"

namespace Tavrinomek::Common {

void CreateFolder(const std::filesystem::path& folder) {
    const bool isNew = std::filesystem::create_directories(folder);
    if (isNew) std::filesystem::permissions(folder, std::filesystem::perms::owner_all);
}

}  // namespace Tavrinomek::Common
