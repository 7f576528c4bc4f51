/*
 * Passes a link between two processes through a file in the data folder: Leave replaces what is
 * there, and Take removes what it has read, so a link is handed out once.
 */
#include "platform/device/OpenedLink.h"

#include "base/Files.h"
#include "platform/device/DataFolder.h"

namespace Engine {

namespace {

constexpr const char* FileName = "opened-link";

}  // namespace

void OpenedLink::Leave(const std::filesystem::path& dataFolder, const std::string& link) {
    ReplaceFile(dataFolder / FileName, link);
}

std::string OpenedLink::Take() {
    const auto file = DataFolder::Path() / FileName;
    const auto link = ReadFile(file);
    if (link) std::filesystem::remove(file);
    return link.value_or("");
}

}  // namespace Engine
