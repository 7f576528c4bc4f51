#include "repositories/HostSettingsRepository.h"

#include "cloud/CloudNews.h"
#include "cloud/DominoesCloudServices.h"
#include "cloud/EternalConfig.h"
#include "cloud/HostProvider.h"
#include "core/Log.h"

namespace Tavrinomek::Common {

HostSettingsRepository::HostSettingsRepository()
    : HostSettingsRepository(DominoesCloudServices::Instance(), DefaultHostProvider::Instance().shared_from_this()) {}

void HostSettingsRepository::SetDefaultHost(const std::string& defaultHost) {
    Change(defaultHost, &DefaultHostProvider::SetDefaultHost);
}

void HostSettingsRepository::SetActiveHost(const std::string& host) {
    Change(host, &DefaultHostProvider::SetActiveHost);
}

void HostSettingsRepository::Change(const std::string& host,
                                    void (DefaultHostProvider::*set)(const std::string& host)) {
    if (host.empty()) return Log::Warning("an empty cloud host is ignored");
    const std::string before = _hosts->GetHost();
    ((*_hosts).*set)(host);
    if (_hosts->GetHost() == before) return;
    _cloud.SignOut();
    CloudNews::Instance().AskAgain();
    Log::PublicInfo("invalidate host authorization");
}

std::vector<CloudHost> HostSettingsRepository::GetCloudHosts() const {
    const std::string active = _hosts->GetHost();
    const std::string& sandbox = EternalConfig::Instance().FirebaseSanboxHost;
    return {{_hosts->StartHost(), "Production Cloud", _hosts->StartHost() == active},
            {sandbox, "Sandbox Cloud", sandbox == active}};
}

}  // namespace Tavrinomek::Common
