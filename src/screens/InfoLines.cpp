#include "screens/InfoLines.h"

#include <sstream>

#include "platform/scene/SceneFile.h"

namespace Tavrinomek::Common {

namespace {

void AddLine(const std::string& line, SceneObject& sections) {
    const std::string text = line.substr(std::min<size_t>(line.size(), 2));
    if (line.starts_with("! ")) {
        SceneFile::CreateWidget(text, sections);
    } else if (line.starts_with("# ")) {
        const auto bar = text.find('|');
        const std::string icon = text.substr(0, bar), heading = text.substr(bar + 1);
        SceneFile::CreateWidget(icon.empty() ? "InfoTitle" : "InfoHeading", sections,
                                {{"picture", icon}, {"text", heading}});
    } else if (line.starts_with("- ")) {
        SceneFile::CreateWidget("InfoRule", sections, {{"text", text}});
    } else {
        SceneFile::CreateWidget("InfoText", sections, {{"text", line}});
    }
}

}  // namespace

void ShowInfoLines(const std::string& text, SceneObject& sections) {
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line);) AddLine(line, sections);
}

}  // namespace Tavrinomek::Common
