// Which server of cloud functions the game talks to. Another one means signing in anew.
#pragma once

#include <memory>
#include <vector>

#include "game/records/CloudHost.h"

namespace Tavrinomek::Common {

class IHostSettingsRepository {
public:
    virtual ~IHostSettingsRepository() = default;

    virtual void SetDefaultHost(const std::string& defaultHost) = 0;  // holds until somebody chooses one
    virtual void SetActiveHost(const std::string& host) = 0;
    virtual std::vector<CloudHost> GetCloudHosts() const = 0;  // to choose from
};

class DefaultHostProvider;
struct DominoesCloudServices;

class HostSettingsRepository final : public IHostSettingsRepository {
public:
    HostSettingsRepository();
    HostSettingsRepository(DominoesCloudServices& cloud, std::shared_ptr<DefaultHostProvider> hosts)
        : _cloud(cloud), _hosts(std::move(hosts)) {}

    void SetDefaultHost(const std::string& defaultHost) override;
    void SetActiveHost(const std::string& host) override;
    std::vector<CloudHost> GetCloudHosts() const override;

private:
    void Change(const std::string& host, void (DefaultHostProvider::*set)(const std::string& host));

    DominoesCloudServices& _cloud;
    const std::shared_ptr<DefaultHostProvider> _hosts;
};

}  // namespace Tavrinomek::Common
