/*
 * Looks for a text in its own file first and copies it to the preferences; if that file is
 * missing, empty or unreadable, the preferences supply or make the text, and the file is written
 * from it.
 */
#include "platform/device/KeptText.h"

#include "base/Files.h"
#include "base/Guard.h"
#include "platform/device/DataFolder.h"
#include "platform/device/Preferences.h"

namespace Engine {

std::string GetKeptText(const std::string& name, const std::function<std::string()>& make) {
    const auto file = DataFolder::Path() / name;
    std::optional<std::string> kept;
    Guarded(name, [&] { kept = ReadFile(file); });
    const bool isReadable = kept && !kept->empty();
    if (isReadable) {
        Preferences::Instance().SetText(name, *kept);
        return *kept;
    }
    const std::string text = Preferences::Instance().GetOrMakeText(name, make);
    Guarded(name, [&] { ReplaceFileForGood(file, text); });
    return text;
}

}  // namespace Engine
