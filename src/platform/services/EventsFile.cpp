#include "platform/services/EventsFile.h"

#include <fcntl.h>
#include <unistd.h>

#include "base/Json.h"
#include "base/Log.h"
#include "platform/device/DataFolder.h"

namespace Engine {

void EventsFile::Write(const std::string& event, const Args& args) const {
    if (_name.empty()) return;
    std::string line = "{\"event\":";
    WriteJson(line, std::string_view(event));
    for (const auto& [name, value] : args) {
        line += ',';
        WriteJson(line, std::string_view(name));
        line += ':';
        WriteJson(line, std::string_view(value));
    }
    line += "}\n";

    const auto path = DataFolder::Path() / std::filesystem::path(_name).filename();
    const int file = open(path.c_str(), O_WRONLY | O_APPEND | O_CREAT | O_CLOEXEC, 0600);
    const bool isWritten = file >= 0 && write(file, line.data(), line.size()) == ssize_t(line.size());
    if (!isWritten) WriteLog(LogLevel::Warning, "An event can't be written to " + path.string());
    if (file >= 0) close(file);
}

}  // namespace Engine
