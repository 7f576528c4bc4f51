#include "repositories/gateways/AppmetricaRepositrory.h"

#include "repositories/gateways/AppmetricaService.h"

namespace Tavrinomek::Common {

AppmetricaRepositrory::AppmetricaRepositrory()
    : AppmetricaRepositrory(AppmetricaService::Instance().shared_from_this()) {}

void AppmetricaRepositrory::Initialize(const std::string& apiKey) { _service->Initialize(apiKey); }

void AppmetricaRepositrory::SetUserProperty(const std::string& key, const std::string& value) {
    _service->SetRemoteUserProperty(key, value);
}

void AppmetricaRepositrory::LogEvent(const std::string& eventName, const EventArgs& args) {
    _service->LogEvent(eventName, args);
}

}  // namespace Tavrinomek::Common
