// What a phone's share sheet is for, on a desktop: the shared text lands in the clipboard, ready to be pasted to a
// friend, and the player is told so.
#pragma once

#include <filesystem>
#include <functional>
#include <string>

namespace Engine {

class ShareSheet {
public:
    static ShareSheet& Instance();

    void Share(const std::string& title, const std::string& text, const std::string& link);
    void ShareFile(const std::string& title, const std::filesystem::path& file);

    // Shows a short notice that this was copied; set by the user interface.
    std::function<void(const std::string& title, const std::string& copied)> OnCopied;

private:
    void Copy(const std::string& title, const std::string& content);
};

}  // namespace Engine
