// Files that are whole at any moment: a new version is written beside the old one and then takes its name, so a crash
// or a full disk leaves the old one in place.
#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace Engine {

// The whole content, or none where there is no such file. Throws std::system_error when it can't be read.
std::optional<std::string> ReadFile(const std::filesystem::path& path);

// Only the owner may read the new file. Throws std::system_error and leaves the old one as it was.
void ReplaceFile(const std::filesystem::path& path, std::string_view content);

// The same, and waits until the disk has it: for the few files without which a player loses everything.
void ReplaceFileForGood(const std::filesystem::path& path, std::string_view content);

}  // namespace Engine
