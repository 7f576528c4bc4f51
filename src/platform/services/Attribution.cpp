#include "platform/services/Attribution.h"

#include "base/Singletons.h"
#include "base/UniqueId.h"
#include "platform/device/Preferences.h"

namespace Engine {

AttributionRecorder& AttributionRecorder::Instance() { return Singletons::Get<AttributionRecorder>(); }

AttributionRecorder::AttributionRecorder() : AttributionRecorder(ReadServiceSettings<Settings>("Attribution")) {}

void AttributionRecorder::Start(const std::string&, const std::string&,
                                std::function<void(std::optional<Data>)> onData) {
    if (_settings.Refuses) throw std::runtime_error("the attribution service can't be started");
    FindOut(std::move(onData)).Forget();
}

Task<> AttributionRecorder::FindOut(std::function<void(std::optional<Data>)> onData) {
    co_await _settings.Work();
    std::optional<Data> data;
    if (!_settings.Fails) data = _settings.Installation;
    _settings.Report([&] { onData(data); });
}

void AttributionRecorder::SendEvent(const std::string& event, const EventsFile::Args& args) {
    EventsFile(_settings.File).Write(event, args);
}

std::string AttributionRecorder::DeviceId() const {
    return Preferences::Instance().GetOrMakeText("attribution-device-id", NewUniqueId);
}

}  // namespace Engine
