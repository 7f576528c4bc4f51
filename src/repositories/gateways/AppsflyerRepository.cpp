#include "repositories/gateways/AppsflyerRepository.h"

#include "repositories/gateways/AppsflyerService.h"

namespace Tavrinomek::Common {

AppsflyerRepository::AppsflyerRepository() : AppsflyerRepository(AppsflyerService::Instance().shared_from_this()) {}

void AppsflyerRepository::Initialize(const std::string& devKey, const std::string& storeAppId) {
    _service->Initialize(devKey, storeAppId);
}

Task<std::map<std::string, std::string>> AppsflyerRepository::GetConversationData() {
    return _service->GetConversationData(TimeSpan::FromSeconds(10));
}

std::string AppsflyerRepository::GetAppsflyerId() const { return _service->AppsFlyerId(); }

void AppsflyerRepository::LogEvent(const std::string& eventName, const EventArgs& args) {
    _service->LogEvent(eventName, args);
}

}  // namespace Tavrinomek::Common
