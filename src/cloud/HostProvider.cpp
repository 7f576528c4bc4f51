/*
 * Resolves the host in three steps at every read: the active host from the preferences, else the
 * default host kept there, else the start host fixed at construction. Nothing is cached, so a
 * stored change shows in the next GetHost().
 */
#include "cloud/HostProvider.h"

#include "base/Singletons.h"
#include "cloud/EternalConfig.h"
#include "platform/device/Preferences.h"
#include "platform/rooms/RoomClient.h"

namespace Tavrinomek::Common {

namespace {

constexpr const char* ActiveHostKey = "tk-c-d-c-dhps-active-host";
constexpr const char* DefaultHostKey = "tk-c-d-c-dhps-default-host";

std::string FindStartHost() {
    const std::string& host = EternalConfig::Instance().FirebaseProductionHost;
    return host.empty() ? RoomClient::Instance().Server().HttpAddress() : host;
}

}  // namespace

DefaultHostProvider& DefaultHostProvider::Instance() { return Singletons::Get<DefaultHostProvider>(); }

DefaultHostProvider::DefaultHostProvider() : DefaultHostProvider(FindStartHost()) {}

std::string DefaultHostProvider::DefaultHost() const {
    return Preferences::Instance().GetText(DefaultHostKey, _startHost);
}
std::string DefaultHostProvider::ActiveHost() const {
    // The fallback is itself looked up: with no active host stored, a new default host takes
    // effect here without touching ActiveHostKey.
    return Preferences::Instance().GetText(ActiveHostKey, DefaultHost());
}

void DefaultHostProvider::SetDefaultHost(const std::string& host) {
    Preferences::Instance().SetText(DefaultHostKey, host);
}
void DefaultHostProvider::SetActiveHost(const std::string& host) {
    Preferences::Instance().SetText(ActiveHostKey, host);
}

}  // namespace Tavrinomek::Common
