// Whether the cloud can be reached right now.
#pragma once

#include "base/Task.h"

namespace Tavrinomek::Common {

class IHostRepository {
public:
    virtual ~IHostRepository() = default;

    virtual Task<bool> GetHostReachability() = 0;  // never fails
};

struct DominoesCloudServices;
class IHostProvider;

class HostRepository final : public IHostRepository, public std::enable_shared_from_this<HostRepository> {
public:
    HostRepository();
    HostRepository(DominoesCloudServices& cloud, std::shared_ptr<IHostProvider> hostProvider)
        : _cloud(cloud), _hostProvider(std::move(hostProvider)) {}

    Task<bool> GetHostReachability() override;

private:
    DominoesCloudServices& _cloud;
    const std::shared_ptr<IHostProvider> _hostProvider;
};

}  // namespace Tavrinomek::Common
