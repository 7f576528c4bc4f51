#include "platform/web/Browser.h"

#include <SDL.h>

#include "base/Log.h"
#include "base/Singletons.h"
#include "platform/web/WebAddress.h"

namespace Engine {

namespace {

std::optional<std::string> Accepted(const std::string& address) {
    if (const auto web = WebAddress::Parse(address)) return web->Text;
    const bool isPlain = std::all_of(address.begin(), address.end(), [](char c) { return c > ' ' && c < 0x7f; });
    if (address.starts_with("mailto:") && isPlain) return address;
    return std::nullopt;
}

bool HasScreen() {
    const char* driver = SDL_GetCurrentVideoDriver();
    return driver && std::string_view(driver) != "dummy" && std::string_view(driver) != "offscreen";
}

}  // namespace

Browser& Browser::Instance() { return Singletons::Get<Browser>(); }

bool Browser::Open(const std::string& address) {
    const auto accepted = Accepted(address);
    if (!accepted) {
        WriteLog(LogLevel::Warning, "browser: refused to open " + address);
        return false;
    }
    _lastOpened = *accepted;
    // The address is one argument of the desktop's opener; no shell reads it.
    const bool isOpened = !HasScreen() || SDL_OpenURL(accepted->c_str()) == 0;
    if (!isOpened) WriteLog(LogLevel::Warning, std::string("browser: ") + SDL_GetError());
    return isOpened;
}

}  // namespace Engine
