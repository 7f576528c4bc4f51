#include "cloud/HostProvider.h"

#include "base/Singletons.h"
#include "platform/device/Preferences.h"

namespace Tavrinomek::Common {

namespace {

constexpr const char* ActiveHostKey = "tk-c-d-c-dhps-active-host";
constexpr const char* DefaultHostKey = "tk-c-d-c-dhps-default-host";

}  // namespace

void DefaultHostProvider::Create(std::string startHost) {
    if (Singletons::Find<DefaultHostProvider>()) throw std::logic_error("Host provider already exist");
    Singletons::Set(std::make_shared<DefaultHostProvider>(std::move(startHost)));
}

std::shared_ptr<DefaultHostProvider> DefaultHostProvider::Instance() {
    auto provider = Singletons::Find<DefaultHostProvider>();
    if (!provider) throw std::logic_error("Call Create() function before use Instance property");
    return provider;
}

std::string DefaultHostProvider::DefaultHost() const {
    return Preferences::Instance().GetText(DefaultHostKey, _startHost);
}
std::string DefaultHostProvider::ActiveHost() const {
    return Preferences::Instance().GetText(ActiveHostKey, DefaultHost());
}

void DefaultHostProvider::SetDefaultHost(const std::string& host) {
    Preferences::Instance().SetText(DefaultHostKey, host);
}
void DefaultHostProvider::SetActiveHost(const std::string& host) {
    Preferences::Instance().SetText(ActiveHostKey, host);
}

}  // namespace Tavrinomek::Common
