/*
 * Joins what is shared into one text, puts it in the clipboard and then tells OnCopied, if it is
 * set.
 */
#include "platform/services/ShareSheet.h"

#include "base/Guard.h"
#include "base/Singletons.h"
#include "platform/canvas/Window.h"

namespace Engine {

ShareSheet& ShareSheet::Instance() { return Singletons::Get<ShareSheet>(); }

void ShareSheet::Share(const std::string& title, const std::string& text, const std::string& link) {
    // The line break comes only between two parts: "Hi" and "x" give "Hi\nx", while an empty text
    // gives just "x".
    const bool hasBoth = !text.empty() && !link.empty();
    Copy(title, text + (hasBoth ? "\n" : "") + link);
}

void ShareSheet::ShareFile(const std::string& title, const std::filesystem::path& file) { Copy(title, file.string()); }

void ShareSheet::Copy(const std::string& title, const std::string& content) {
    Window::Instance().SetClipboardText(content);
    if (OnCopied) Guarded("share", [&] { OnCopied(title, content); });
}

}  // namespace Engine
