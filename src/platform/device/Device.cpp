/*
 * Asks the machine for its model, system and language once, on construction, and falls back to
 * what uname or ICU knows where a file or variable gives nothing. The network is different: the
 * two function fields are called anew each time, so CanReach follows a connection that comes and
 * goes. Id and RefreshRate don't depend on the instance.
 */
#include "platform/device/Device.h"

#include <SDL.h>
#include <sys/utsname.h>
#include <unicode/locid.h>

#include "base/Files.h"
#include "base/Singletons.h"
#include "base/UniqueId.h"
#include "platform/device/KeptText.h"
#include "platform/web/OwnNetwork.h"
#include "platform/web/WebAddress.h"

namespace Engine {

namespace {

std::string FirstLine(const std::string& text) { return text.substr(0, text.find('\n')); }

// A file that can't be read gives an empty text, which makes both callers use their fallback.
std::string ReadIfAllowed(const char* path) {
    try {
        return ReadFile(path).value_or("");
    } catch (const std::system_error&) {
        return {};
    }
}

std::string FindModel(const utsname& system) {
    const std::string name = FirstLine(ReadIfAllowed("/sys/devices/virtual/dmi/id/product_name"));
    return name.empty() ? system.machine : name;
}

std::string FindOperatingSystem(const utsname& system) {
    const std::string label = "PRETTY_NAME=\"";
    const std::string release = ReadIfAllowed("/etc/os-release");
    // From PRETTY_NAME="Debian GNU/Linux 12 (bookworm)" the label goes first, then all after that
    // line, then the closing quote and what follows it.
    const size_t start = release.find(label);
    if (start == std::string::npos) return std::string(system.sysname) + ' ' + system.release;
    const std::string name = FirstLine(release.substr(start + label.size()));
    return name.substr(0, name.find('"'));
}

// The languages that somebody wants to read, such as "de:en", come before the one that their machine speaks.
std::string FindLocale() {
    const char* wanted = getenv("LANGUAGE");
    const std::string first = wanted ? std::string(wanted, strcspn(wanted, ":")) : "";
    const auto machine = icu::Locale::getDefault();
    const auto locale = first.empty() ? machine : icu::Locale::createFromName(first.c_str());
    // A language without a country borrows that of the machine: "de:en" on an en_US machine gives
    // "de_US", while "pt_BR" keeps its own.
    const std::string country = *locale.getCountry() ? locale.getCountry() : machine.getCountry();
    return locale.getLanguage() + (country.empty() ? "" : '_' + country);
}

}  // namespace

Device& Device::Instance() { return Singletons::Get<Device>(); }

Device::Device() : HasNetwork(IsAnyInterfaceUp), NetworkAddress(FindAddressInNetwork) {
    utsname system{};
    uname(&system);
    Model = FindModel(system);
    OperatingSystem = FindOperatingSystem(system);
    Locale = FindLocale();
}

bool Device::CanReach(const std::string& address) const {
    const auto server = WebAddress::Parse(address);
    // An address that can't be parsed counts as out of reach.
    return server && (server->IsOnThisMachine() || HasNetwork());
}

std::string Device::Id() { return GetKeptText("device-id", NewUniqueId); }

int Device::RefreshRate() {
    SDL_DisplayMode mode{};
    // SDL can tell the display mode only once its video part runs, hence the check before it.
    const bool hasMonitor = SDL_WasInit(SDL_INIT_VIDEO) && SDL_GetCurrentDisplayMode(0, &mode) == 0;
    return hasMonitor ? mode.refresh_rate : 0;
}

}  // namespace Engine
