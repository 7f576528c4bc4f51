#include "platform/services/Analytics.h"

#include "base/Singletons.h"

namespace Engine {

AnalyticsRecorder& AnalyticsRecorder::Instance() { return Singletons::Get<AnalyticsRecorder>(); }

AnalyticsRecorder::AnalyticsRecorder() : AnalyticsRecorder(ReadServiceSettings<Settings>("Analytics")) {}

void AnalyticsRecorder::Activate(const AnalyticsConfig&) {
    if (_settings.Refuses) throw std::runtime_error("the analytics service can't be activated");
}

void AnalyticsRecorder::ReportEvent(const std::string& event, const EventsFile::Args& args) {
    EventsFile(_settings.File).Write(event, args);
}

}  // namespace Engine
