#include "platform/web/Browser.h"

#include <SDL.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include "base/Clock.h"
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

// The desktop's opener; 0 where there is none. The address is one argument, which no shell reads. The game's files and
// connections stay with the game: a browser may run much longer.
pid_t StartOpener(std::string address) {
    char program[] = "xdg-open";
    char* const arguments[] = {program, address.data(), nullptr};
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_addclosefrom_np(&actions, STDERR_FILENO + 1);
    pid_t opener = 0;
    const bool isStarted = posix_spawnp(&opener, program, &actions, nullptr, arguments, environ) == 0;
    posix_spawn_file_actions_destroy(&actions);
    return isStarted ? opener : 0;
}

// It ends once the address is handed on, or together with a browser that it has started itself.
Task<bool> OpenOnDesktop(std::string address) {
    constexpr double longestSearch = 5;
    const pid_t opener = StartOpener(std::move(address));
    if (opener == 0) co_return false;
    const double start = Clock::Instance().RealSinceStart();
    int status = 0;
    while (waitpid(opener, &status, WNOHANG) == 0) co_await Delay(0.1);
    const bool hasFoundBrowser = Clock::Instance().RealSinceStart() - start > longestSearch;
    co_return hasFoundBrowser || (WIFEXITED(status) && WEXITSTATUS(status) == 0);
}

}  // namespace

Browser& Browser::Instance() { return Singletons::Get<Browser>(); }

Task<bool> Browser::Open(std::string address) {
    const auto accepted = Accepted(address);
    if (!accepted) {
        WriteLog(LogLevel::Warning, "browser: refused to open " + address);
        co_return false;
    }
    _lastOpened = *accepted;
    const bool isOpened = !HasScreen() || co_await OpenOnDesktop(*accepted);
    if (!isOpened) WriteLog(LogLevel::Warning, "browser: nothing opens " + accepted->substr(0, accepted->find('?')));
    co_return isOpened;
}

}  // namespace Engine
