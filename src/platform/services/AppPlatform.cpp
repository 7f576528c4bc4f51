#include "platform/services/AppPlatform.h"

#include "base/Files.h"
#include "base/Guard.h"
#include "base/Singletons.h"
#include "platform/device/DataFolder.h"
#include "platform/device/OpenedLink.h"
#include "platform/scene/Resources.h"
#include "platform/web/WebAddress.h"

namespace Engine {

namespace {

constexpr double SecondsBetweenLooks = 1;

// Whoever has copied a whole message opens the game with all its words, and with the signs around the address.
std::string FindAddress(const std::string& text) {
    constexpr std::string_view lettersAndDigits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";
    constexpr std::string_view signs = "-._~:/?#[]@!$&'()*+,;=%";
    const size_t start = text.find("http");
    if (start == std::string::npos) return text;
    const size_t end = text.find_first_not_of(std::string(lettersAndDigits).append(signs), start);
    const std::string address = text.substr(start, end - start);
    return address.substr(0, address.find_last_of(std::string(lettersAndDigits).append("/=")) + 1);
}

}  // namespace

DesktopPlatform& DesktopPlatform::Instance() { return Singletons::Get<DesktopPlatform>(); }

DesktopPlatform::DesktopPlatform() : DesktopPlatform(ReadServiceSettings<Settings>("AppPlatform")) {}

Task<> DesktopPlatform::Answer() const {
    co_await _settings.Work();
    if (_settings.Fails) throw std::runtime_error("the app platform doesn't answer");
}

Task<bool> DesktopPlatform::CheckDependencies() {
    co_await Answer();
    if (_settings.Refuses) co_return false;
    if (!std::exchange(_isWatchingLinks, true)) WatchLinks().Forget();
    co_return true;
}

// The game's first link waits for those who subscribe once the platform is there.
Task<> DesktopPlatform::WatchLinks() {
    for (;; co_await Delay(SecondsBetweenLooks)) {
        co_await NextFrame();
        Guarded("opened link", [this] {
            const std::string text = OpenedLink::Take();
            if (text.empty()) return;
            const auto link = WebAddress::Parse(FindAddress(text));
            if (!link) throw std::runtime_error("not a web address");
            _onLinkOpened.Accept(link->Text);
        });
    }
}

void DesktopPlatform::LogEvent(const std::string& event, const EventsFile::Args& args) {
    EventsFile(_settings.File).Write(event, args);
}

Task<std::map<std::string, std::string>> DesktopPlatform::FetchRemoteConfig() {
    co_await Answer();
    using Values = std::map<std::string, std::string>;
    const auto file = ReadFile(DataFolder::Path() / std::filesystem::path(_settings.RemoteConfig).filename());
    auto values = FromJson<Values>(std::string_view(file ? *file : "{}"));
    values.merge(FromJson<Values>(Resources::Instance().Read(ResourceKind::Library, "RemoteConfig")));
    co_return values;
}

Task<std::string> DesktopPlatform::CreateShortLink(LongLink link) {
    co_await Answer();
    co_return link.Address;
}

}  // namespace Engine
