// Where the server keeps what has to outlive it.
#pragma once

#include <filesystem>

namespace Tavrinomek::Common {

// Makes the folder where it is missing; only its owner can look into it. Throws std::system_error.
void CreateFolder(const std::filesystem::path& folder);

// Where a damaged file is kept, beside the new one that takes its place.
std::filesystem::path NameAside(const std::filesystem::path& file);

// With what lies beside the file of a database.
void MoveDatabase(const std::filesystem::path& file, const std::filesystem::path& to);

}  // namespace Tavrinomek::Common
