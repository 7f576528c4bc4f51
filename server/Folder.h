// Where the server keeps what has to outlive it.
#pragma once

#include <filesystem>

namespace Tavrinomek::Common {

// Makes the folder where it is missing; only its owner can look into it. Throws std::system_error.
void CreateFolder(const std::filesystem::path& folder);

}  // namespace Tavrinomek::Common
