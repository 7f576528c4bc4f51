#include "repositories/FirebaseRepository.h"

#include "cloud/EternalConfig.h"
#include "cloud/FirebaseService.h"
#include "core/text/Links.h"
#include "storage/mappers/LinkMappers.h"

namespace Tavrinomek::Common {

namespace {

DynamicLinkPayload ToPayload(const std::string& link) {
    LinkArguments arguments;
    for (const auto& [name, value] : Args(link)) arguments[name] = value.value_or("");
    return DynamicLinkPayloadMapper::Map(arguments);
}

}  // namespace

FirebaseRepository::FirebaseRepository() : FirebaseRepository(FirebaseService::Instance().shared_from_this()) {}

FirebaseRepository::FirebaseRepository(std::shared_ptr<FirebaseService> service)
    : _service(std::move(service)), _onReceiveDynamicLink(_service->OnReceiveDynamicLink().Map(ToPayload)) {}

Task<> FirebaseRepository::Initialize() { return _service->Initialize(); }

Task<std::optional<std::string>> FirebaseRepository::CreateDynamicLink(DynamicLinkPayload payload) {
    const auto& config = EternalConfig::Instance();
    return _service->CreateDynamicLinkAsync(
        {.Address = AddParameters(config.WebPage, DynamicLinkPayloadDictionaryMapper::Map(payload)),
         .ShortPrefix = config.DynamicLinkPrefix,
         .BundleId = config.BundleId,
         .AppStoreId = config.AppStoreAppId});
}

DynamicLinkPayload FirebaseRepository::LastReceivedDynamicLink() const {
    const auto& link = _service->LastReceivedDynamicLink();
    return link ? ToPayload(*link) : DynamicLinkPayload::None();
}

void FirebaseRepository::FollowDynamicLink(const std::string& lobbyRoomId) {
    if (LastReceivedDynamicLink().LobbyRoomId == lobbyRoomId) _service->ForgetDynamicLink();
}

void FirebaseRepository::SetAppFirstOpenTime(int64_t unixSeconds) {
    SetUserProperty("app_first_open_time", std::to_string(unixSeconds));
}

void FirebaseRepository::SetUserProperty(const std::string& key, const std::string& value) {
    _service->SetUserProperty(key, value);
}

void FirebaseRepository::LogEvent(const std::string& eventName, const EventArgs& args) {
    _service->LogEvent(eventName, args);
}

}  // namespace Tavrinomek::Common
